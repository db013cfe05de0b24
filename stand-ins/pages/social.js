// The social network's script for web pages.
const root = new URL('.', document.currentScript.src);
/**
 * In milliseconds.
 */
const LOOK_INTERVAL = 300;

/**
 * Failures also arrive through `answer`, as an object with an `error`.
 */
async function ask(path, answer, method = 'GET') {
  try {
    answer(await (await fetch(new URL(path, root), { method })).json());
  } catch (error) {
    answer({ error: { message: String(error) } });
  }
}

/** Calls back when the window is closed, by the page or by the user. */
function openWindow(path, closed) {
  const page = open(new URL(path, root), 'vennar', 'popup, width=460, height=720');
  // Messages from other windows are ignored.
  const listen = ({ source }) => source === page && page.close();
  addEventListener('message', listen);
  const timer = setInterval(() => {
    // If the browser refused to open the window, `page` is null and counts as closed at the first
    // look.
    if (page && !page.closed) return;
    clearInterval(timer);
    removeEventListener('message', listen);
    closed();
  }, LOOK_INTERVAL);
}

globalThis.socialNetwork = {
  init() {},
  getLoginStatus: (answer) => ask('status', answer),
  // The status is asked whether the user logged in or just closed the window.
  login: (answer) => openWindow('login', () => ask('status', answer)),
  api: (query, answer) => ask(`graph/${query}`, answer),
  logout: (answer) => ask('logout', answer, 'POST'),
  ui: ({ link, picture, caption }) =>
    openWindow(`post?${new URLSearchParams({ link, picture, caption })}`, () => {}),
};
