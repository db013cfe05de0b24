import type { SampleCar } from '@talvino/stand-ins/app-server/seed';

export const sampleCars: SampleCar[] = [];
