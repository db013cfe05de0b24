export class CarPaintEditor {
  constructor(_c: unknown) {}
}
