/** The shop that prints the car on things: its address and the app's account there. */
export interface MerchandiseSettings {
  baseAddress: string;
  storePage: string;
  associateId: string;
  accountId: string;
  categoryId: string;
}

let settings: MerchandiseSettings | undefined;

/** The model brings the deployment's settings. */
export function setMerchandiseSettings(values: MerchandiseSettings): void {
  settings = values;
}

/** Where a product with this picture can be ordered. */
export function merchandiseAddress(pictureUrl: string): string {
  if (!settings) throw new Error('The merchandise shop has no settings.');
  const { baseAddress, storePage, associateId, accountId, categoryId } = settings;
  const query = Object.entries({
    rf: associateId,
    ax: 'VuvaduReror',
    sr: accountId,
    cg: categoryId,
    t__useQpc: 'false',
    ed: 'false',
    t__smart: 'false',
    continueUrl: encodeURIComponent(storePage),
    fwd: 'ProductPage',
    tc: '',
    ic: '',
    t_image0_iid: encodeURIComponent(pictureUrl),
  });
  return `${baseAddress}/api/create/at-${associateId}?${query.map((pair) => pair.join('=')).join('&')}`;
}
