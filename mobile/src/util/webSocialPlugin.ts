/*
 * Passes the social plugin's calls on to the network's own web script. Creating the plugin starts
 * the load, and the returned methods share one variable that stays undefined until the script has
 * come. Before that, a status request fails, and a login or a query is answered at once with
 * nothing in it.
 */
import { settings } from '@talvino/customizer/settings';
import type { WebSdk } from '@talvino/customizer/sharing/WebSdk';
import { deployment } from '@talvino/deployment/services';
import type { SocialPlugin } from '@talvino/host/socialPlugin';
import { loadScript } from './loadScript';

/** Takes the place of the phone's plugin where there is none. */
export function createWebSocialPlugin(): SocialPlugin {
  let sdk: WebSdk | undefined;
  void loadScript(deployment.socialNetwork.script).then(() => {
    sdk = globalThis.socialNetwork;
    // A failed load ends like a good one, so the global may be missing here; then nothing is
    // started.
    sdk?.init({ appId: settings.FACEBOOK_ID, xfbml: true, version: 'v2.5' });
  });
  return {
    getLoginStatus(success, failure) {
      if (sdk) sdk.getLoginStatus(success);
      else failure(new Error("The network's script is not loaded."));
    },
    login(permissions, success) {
      if (sdk) sdk.login(success, { scope: permissions.join(',') });
      else success({});
    },
    api<Answer>(query: string, _permissions: readonly string[], success: (answer?: Answer) => void) {
      if (sdk) sdk.api(query, (answer) => success(answer as Answer | undefined));
      else success();
    },
    logout(success) {
      sdk?.logout(success);
    },
  };
}
