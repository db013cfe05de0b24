import { joinApp } from '@talvino/host/insideHiddenContext';

// The maps services and the analytics sink offer their functions here.
joinApp({});
