import { joinApp } from '@talvino/host/insideHiddenContext';
import { __sv } from '@talvino/mobile/maps/hidden-maps';

// The analytics sink offers its functions here, too.
joinApp({ ...__sv });
