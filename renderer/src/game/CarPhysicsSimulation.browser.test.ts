// Browsers must come to the same digits as Node: recordings are replayed on other phones.
import './CarPhysicsSimulation.test';
