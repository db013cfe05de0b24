/** The phone's own folder for an app's pictures. A browser has none: the picture's data is its address. */
export const pictureFiles = {
  save: (canvas: HTMLCanvasElement, _name: string): string => canvas.toDataURL('image/png'),
};

/** Puts what a canvas shows now among the user's pictures. */
export function savePicture(canvas: HTMLCanvasElement, name: string, done: (error?: Error) => void): void {
  canvas.toBlob((picture) => {
    if (!picture) {
      done(new Error('There is no picture to save.'));
      return;
    }
    const address = URL.createObjectURL(picture);
    const link = Object.assign(document.createElement('a'), { href: address, download: name });
    link.click();
    URL.revokeObjectURL(address);
    done();
  }, 'image/png');
}
