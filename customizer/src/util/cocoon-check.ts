import { host } from '@talvino/host/host';

/** Whether the app runs inside the phone's container, with its dialogs, links and back button. */
export const cocoonCheck = (): boolean => host.isInsideHost();
