// Phones must come to the same digits as everybody else.
import './CarPhysicsSimulation.test';
