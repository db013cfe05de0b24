import { fileURLToPath } from 'node:url';
import { chromium } from 'playwright';
import { createServer } from 'vite';
import { CHROMIUM_ARGS, requireChromium } from './chromium.mjs';

/** A page as large as a phone's, which tells what its script has taken so far. */
export async function openBenchPage() {
  const browser = await chromium.launch({ executablePath: requireChromium(), args: CHROMIUM_ARGS });
  const page = await browser.newPage({ viewport: { width: 667, height: 375 }, hasTouch: true });
  // However slow the machine is.
  page.setDefaultTimeout(0);
  const devTools = await page.context().newCDPSession(page);
  // Time in which the script really runs: other programs, and waiting for the drawing, do not count.
  await devTools.send('Performance.enable', { timeDomain: 'threadTicks' });
  const readMetric = async (name: string): Promise<number> => {
    const { metrics } = await devTools.send('Performance.getMetrics');
    return metrics.find((metric) => metric.name === name)!.value;
  };
  return {
    page,
    devTools,
    readMetric,
    millisecondsOfScript: async () => 1000 * (await readMetric('ThreadTime')),
    close: () => browser.close(),
  };
}

/** The same with nothing on the page, which can import any module of the sources. */
export async function openSourcePage() {
  const configFile = fileURLToPath(new URL('../vite.config.ts', import.meta.url));
  const server = await createServer({ configFile, server: { port: 0, hmr: false } });
  await server.listen();
  const bench = await openBenchPage();
  const address = `${server.resolvedUrls!.local[0]}bench`;
  await bench.page.route(address, (route) => route.fulfill({ contentType: 'text/html', body: '<body>' }));
  await bench.page.goto(address);
  return {
    ...bench,
    async close() {
      await bench.close();
      await server.close();
    },
  };
}
