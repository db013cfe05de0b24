import type { AnalyticsObject } from '../measurement/AnalyticsObject';

const DOWNLOADS = 'exe,zip,wav,mp3,mov,mpg,avi,wmv,pdf,doc,docx,xls,xlsx,ppt,pptx'.split(',');

/** Links that count by themselves when they are followed: to files, and to other sites. What they ask for is left out. */
export function trackLinks(s: AnalyticsObject): void {
  for (const link of s.page.links) {
    link.addEventListener('click', () => {
      const [address = ''] = link.href.split(/[?#]/);
      const type = address.split('.').at(-1)!.toLowerCase();
      if (DOWNLOADS.includes(type)) s.tl(link, 'd', address);
      else if (!s.internalFilters.split(',').some((filter) => address.includes(filter)))
        s.tl(link, 'e', address);
    });
  }
}
