import { writeFileSync } from 'node:fs';
import { createTagTable } from './createTagTable';

// After a change of the tags: npx tsx site-analytics/src/tags/write.ts
const file = new URL('../../../renderer/assets/data/analytics.json', import.meta.url);
writeFileSync(file, `${JSON.stringify(createTagTable(), null, 1)}\n`);
