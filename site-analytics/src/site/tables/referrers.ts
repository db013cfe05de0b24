/** Search engines by what their hosts have in common, and the keys of their addresses that tell what was searched. */
export const searchEngines: readonly { host: string; keyword: string; ranks?: string[] }[] = [
  { host: 'google.', keyword: 'q', ranks: ['resnum', 'cd'] },
  { host: 'yahoo.com', keyword: 'p' },
  { host: 'msn.com', keyword: 'q' },
  { host: 'ask.com', keyword: 'q' },
  { host: 'myway.com', keyword: 'searchfor' },
  { host: 'altavista.com', keyword: 'q' },
  { host: 'netscape.com', keyword: 'query' },
  { host: 'live.com', keyword: 'q' },
  { host: 'lycos.com', keyword: 'query' },
  { host: '.aol.', keyword: 'q' },
  { host: 'suche.aol.de', keyword: 'query' },
  { host: 'bing.com', keyword: 'q' },
  { host: 'ask.jp', keyword: 'q' },
  { host: 'ask.co', keyword: 'ask' },
  { host: 'search.mywebsearch.com', keyword: 'searchfor' },
];

/** The maker's other sites. */
export const sisterSites: readonly { domain: string; hosts: string[] }[] = [
  { domain: 'corporate.vosk.example', hosts: ['corporate.vosk.example'] },
  { domain: 'vosk-trucks.example', hosts: ['vosk-trucks.example'] },
  { domain: 'vosk-hybrids.example', hosts: ['vosk-hybrids.example'] },
  { domain: 'vosk-accessories.example', hosts: ['vosk-accessories.example'] },
  { domain: 'vosk-parts.example', hosts: ['vosk-parts.example'] },
  { domain: 'vosk-service.example', hosts: ['vosk-service.example'] },
  { domain: 'vosk-racing.example', hosts: ['vosk-racing.example'] },
  { domain: 'vosk-owners.example', hosts: ['vosk-owners.example'] },
  { domain: 'vosk-dealers.example', hosts: ['vosk-dealers.example'] },
  { domain: 'vosk-credit.example', hosts: ['vosk-credit.example'] },
  { domain: 'vosk-certified.example', hosts: ['vosk-certified.example'] },
  { domain: 'vosk-fleet.example', hosts: ['vosk-fleet.example'] },
  { domain: 'vosk-connect.example', hosts: ['vosk-connect.example'] },
  { domain: 'vosk-heritage.example', hosts: ['vosk-heritage.example'] },
  { domain: 'vosk-motors.example', hosts: ['vosk-motors.example'] },
  { domain: 'vosk-performance.example', hosts: ['vosk-performance.example'] },
  { domain: 'vosk-vans.example', hosts: ['vosk-vans.example'] },
  { domain: 'vosk-electric.example', hosts: ['vosk-electric.example'] },
  { domain: 'vosk-electrics.example', hosts: ['vosk-electrics.example'] },
  { domain: 'vosk-motorhomes.example', hosts: ['vosk-motorhomes.example'] },
  { domain: 'vosk-leasing.example', hosts: ['vosk-leasing.example'] },
];

/** Mark the campaigns of groups of dealers. */
export const tier2Markers = ['tier2', 't2_'];

/** Platforms that are reported by name. Of several that fit the last one counts. */
export const socialPlatforms: readonly (readonly [host: string, name: string])[] = [
  ['facebook.com', 'Facebook'],
  ['twitter.com', 'Twitter'],
  ['//t.co/', 'Twitter'],
  ['linkedin.com', 'LinkedIn'],
  ['youtube.com', 'YouTube'],
  ['pinterest.', 'Pinterest'],
  ['tumblr.com', 'Tumblr'],
  ['reddit.com', 'Reddit'],
  ['instagram.com', 'Instagram'],
  ['plus.google.', 'Google+'],
  ['myspace.com', 'MySpace'],
  ['flickr.com', 'Flickr'],
  ['vimeo.com', 'Vimeo'],
  ['dailymotion.com', 'Dailymotion'],
  ['digg.com', 'Digg'],
  ['delicious.com', 'Delicious'],
  ['stumbleupon.com', 'StumbleUpon'],
  ['blogspot.', 'Blogger'],
  ['wordpress.com', 'WordPress'],
  ['livejournal.com', 'LiveJournal'],
  ['foursquare.com', 'Foursquare'],
  ['yelp.', 'Yelp'],
  ['quora.com', 'Quora'],
  ['vk.com', 'VKontakte'],
  ['ok.ru', 'Odnoklassniki'],
  ['weibo.com', 'Weibo'],
  ['renren.com', 'Renren'],
  ['mixi.jp', 'Mixi'],
  ['xing.com', 'Xing'],
  ['viadeo.com', 'Viadeo'],
  ['tuenti.com', 'Tuenti'],
  ['taringa.net', 'Taringa'],
  ['orkut.com', 'Orkut'],
];

/** Networks, blogs, and sites where pictures, films and bookmarks are shared. */
export const socialSites: readonly string[] = `
  facebook.com fb.me twitter.com //t.co/ linkedin.com lnkd.in youtube.com youtu.be pinterest. pin.it
  tumblr.com reddit.com redd.it instagram.com plus.google. plus.url.google. orkut.com myspace.com
  flickr.com flic.kr vimeo.com dailymotion.com digg.com delicious.com stumbleupon.com blogspot.
  blogger.com wordpress.com typepad.com livejournal.com xanga.com hi5.com bebo.com friendster.com
  tagged.com badoo.com netlog.com skyrock.com xing.com viadeo.com vk.com vkontakte.ru ok.ru
  odnoklassniki.ru my.mail.ru renren.com kaixin001.com weibo.com t.qq.com qzone.qq.com douban.com
  youku.com tudou.com 51.com mixi.jp ameba.jp gree.jp hatena.ne.jp nicovideo.jp cyworld.com nk.pl wykop.pl
  studivz.net meinvz.net schuelervz.net wer-kennt-wen.de jappy.de lokalisten.de stayfriends.
  copainsdavant. draugiem.lv one.lt iwiw.hu taringa.net sonico.com fotolog. zorpia.com ibibo.com wretch.cc
  plurk.com identi.ca yammer.com friendfeed.com foursquare.com gowalla.com yelp. tripadvisor. meetup.com
  ning.com classmates.com myyearbook.com meetme.com blackplanet.com migente.com asmallworld.com
  cafemom.com ravelry.com deviantart.com behance.net dribbble.com 500px.com photobucket.com
  picasaweb.google. smugmug.com twitpic.com yfrog.com instagr.am imgur.com metacafe.com break.com vine.co
  ustream.tv livestream.com twitch.tv soundcloud.com last.fm reverbnation.com goodreads.com
  librarything.com shelfari.com newsvine.com slashdot.org fark.com buzzfeed.com kaboodle.com polyvore.com
  wanelo.com fancy.com quora.com answers.yahoo. stackexchange.com scribd.com slideshare.net diigo.com
  folkd.com mister-wong. meneame.net medium.com ask.fm
`
  .trim()
  .split(/\s+/);
