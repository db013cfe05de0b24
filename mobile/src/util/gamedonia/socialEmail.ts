import { deployment } from '@talvino/deployment/services';

/** The address under which a user of the social network plays, and by which friends find them. */
export const socialEmail = (id: string): string => `fb_${id}@${deployment.gameBackend.socialMailDomain}`;
