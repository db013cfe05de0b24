// Workers read TypeScript only after they have been told how.
import { register } from 'tsx/esm/api';

register();
await import('./help.ts');
