import { deployment } from '@talvino/deployment/services';
import { host } from '@talvino/host/host';

type Name = 'csrftoken' | 'sessionid';

const FOREVER = 'Fri, 31 Dec 9999 23:59:59 GMT';
/** The phone's container keeps no cookies; a page that has some keeps these there, too. */
const pageCookies = () => globalThis.document?.cookie ?? '';

const cookieText = (name: Name, value: string) =>
  `${name}=${value}; domain=${deployment.cookieDomain}; expires=${FOREVER}; path=/`;

/** The value of the page's cookie, or, where there are no cookies, the stored one. */
function read(name: Name): string {
  const cookies = pageCookies();
  if (!cookies) return host.storage.getItem(name) ?? '';
  const pair = cookies.split('; ').find((entry) => entry.startsWith(`${name}=`));
  return pair?.slice(name.length + 1) ?? '';
}

function write(name: Name, value: string): void {
  host.storage.setItem(name, value);
  if (!pageCookies()) return;
  const secure = location.protocol === 'https:' ? '; Secure' : '';
  // biome-ignore lint/suspicious/noDocumentCookie: must work before any other way to write one does
  document.cookie = cookieText(name, value) + secure;
}

/** What the app server knows this app by, kept from one start to the next. */
export const session = {
  token: host.storage.getItem('csrftoken') ?? '',
  id: host.storage.getItem('sessionid') ?? '',
  /** Who is logged in here; empty without a login. */
  userId: '' as number | string,
  /** Whether the server has said so in this run of the app; until then it is what the last run left. */
  isConfirmed: false,

  /** Takes over what the server answers to a greeting. */
  confirm(token?: string, id?: string): void {
    this.isConfirmed = true;
    this.set(token || this.token, id || this.id);
  },

  set(token: string, id: string): void {
    this.token = token;
    this.id = id;
    write('csrftoken', token);
    write('sessionid', id);
  },

  /** Cookies may have gone since the last run, while the storage keeps its texts. */
  restoreCookies(): void {
    if (this.token) this.set(this.token, this.id);
  },

  /** A login may have brought a new token with its cookies. */
  renewToken(): void {
    this.token = read('csrftoken') || this.token;
  },

  clear(): void {
    this.isConfirmed = false;
    this.set('', '');
  },

  /** The cookies that a phone without any has to send itself. */
  cookieHeader(): string | undefined {
    const [token, id] = [host.storage.getItem('csrftoken'), host.storage.getItem('sessionid')];
    return token && id ? `${cookieText('csrftoken', token)};${cookieText('sessionid', id)}` : undefined;
  },
};
