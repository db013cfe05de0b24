import { createElement, openSheet } from './sheet';

export interface LoginStatus {
  /** "unknown" until a user logs in, "not_authorized" when the app may not know who it is. */
  status?: string;
  /** Missing without a login. */
  authResponse?: { userID: string; accessToken: string };
}

/** What the social network offers apps. */
export interface SocialPlugin {
  getLoginStatus(success: (status: LoginStatus) => void, failure: (error: Error) => void): void;
  login(
    permissions: readonly string[],
    success: (status: LoginStatus) => void,
    failure: (error: Error) => void,
  ): void;
  api<Answer>(
    query: string,
    permissions: readonly string[],
    success: (answer?: Answer) => void,
    failure: (error: Error) => void,
  ): void;
  logout(success: () => void): void;
  /** Only phones have one. */
  showDialog?(
    options: { method: 'feed'; picture: string; link: string; caption: string },
    success: () => void,
    failure: (error: Error) => void,
  ): void;
}

const NETWORK = '/social/';

async function ask<Answer>(path: string, method = 'GET'): Promise<Answer> {
  const response = await fetch(NETWORK + path, { method });
  if (!response.ok) throw new Error(`The social network refuses: ${response.status}.`);
  return response.json();
}

const getStatus = () => ask<LoginStatus>('status');

/** Opens one of the network's own pages over the app. It says itself when it is done; a tap beside it leaves it. */
function openPage(path: string, title: string): Promise<void> {
  const frame = createElement('iframe', { src: NETWORK + path, title });
  const dialog = createElement('dialog', { className: 'sheet page' }, frame);
  dialog.addEventListener('click', ({ target }) => {
    if (target === dialog) dialog.close();
  });
  const listen = ({ source, data }: MessageEvent) => {
    if (source === frame.contentWindow) dialog.close(String(data));
  };
  window.addEventListener('message', listen);
  return new Promise((resolve, reject) => {
    openSheet(dialog, (answer) => {
      window.removeEventListener('message', listen);
      if (answer === 'done') resolve();
      else reject(new Error('The user does not want to.'));
    });
  });
}

async function logIn(): Promise<LoginStatus> {
  const known = await getStatus();
  if (known.authResponse) return known;
  await openPage('login', 'Log in');
  return getStatus();
}

/** However often it is asked for: one dialog at a time. */
let login: Promise<LoginStatus> | undefined;

export const socialPlugin: SocialPlugin = {
  getLoginStatus(success, failure) {
    getStatus().then(success, failure);
  },
  login(_permissions, success, failure) {
    login ??= logIn().finally(() => {
      login = undefined;
    });
    login.then(success, failure);
  },
  api(query, _permissions, success, failure) {
    ask<Parameters<typeof success>[0]>(`graph/${query}`).then(success, failure);
  },
  logout(success) {
    ask('logout', 'POST').then(success, (error) => console.error(error));
  },
  showDialog({ picture, link, caption }, success, failure) {
    openPage(`post?${new URLSearchParams({ picture, link, caption })}`, 'New post').then(success, failure);
  },
};
