/** Links of the app's own scheme reach the page in its address: `#link=talvino://…`, each one once. */
export function listenForLinks(open: (url: string) => void): void {
  const take = () => {
    const link = new URLSearchParams(location.hash.slice(1)).get('link');
    if (!link?.startsWith('talvino://')) return;
    history.replaceState(history.state, '', location.pathname + location.search);
    open(link);
  };
  window.addEventListener('hashchange', take);
  take();
}
