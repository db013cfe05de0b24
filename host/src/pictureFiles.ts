/** The phone's own folder for an app's pictures. A browser has none: the picture's data is its address. */
export const pictureFiles = {
  save: (canvas: HTMLCanvasElement, _name: string): string => canvas.toDataURL('image/png'),
};
