export interface SharedThing {
  message?: string;
  subject?: string;
  /** Address of a picture. */
  image?: string;
  url?: string;
}

/** Hands something to the platform's share sheet; dismissing the sheet is an error to the caller. */
export function share({ message, subject, image, url }: SharedThing, done: (error?: Error) => void): void {
  if (!navigator.share) {
    done(new Error('This device cannot share.'));
    return;
  }
  navigator.share({ title: subject, text: message, url: url ?? image }).then(() => done(), done);
}
