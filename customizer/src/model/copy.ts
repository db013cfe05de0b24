/** A picture that opens the desktop page, with what it says. */
export interface SplashSlide {
  /**
   * Number or text, so a strict comparison has to use the same kind: 1 and '1' do not match. The
   * slide given below uses text.
   */
  id: string | number;
  /**
   * The list of slides below is cast to SplashSlide[], and a cast lets a slide pass that lacks a
   * required field such as this one. Check a new slide by hand against these fields.
   */
  title: string;
  subtitle: string;
  backgroundImage: string;
  /**
   * The one slide below leaves this out, so whoever shows slides must cope with undefined. The
   * cast of the list keeps the field known to the type although no slide there sets it.
   */
  titleImage?: string;
  imageIcon: string;
}

/** What the app says when something is shared. Texts that end in a blank are followed by a link. */
const shareCopy = {
  facebook: {
    customizer: {
      title: 'TALVINO CUSTOMIZER',
      description:
        'This is where dreams are made. Build your own custom Talvino from the ground up in dynamic 3-D. Then take it anywhere in the world with Google Streetview. ',
    },
    garage: {
      title: 'TALVINO DREAM GARAGE',
      description:
        'This is the garage of a serious collector. Every custom Vosk Talvino you build gets its own bay. Admire them. Tweak them. Share them to gain friends (and enemies). ',
    },
    gif: {
      title: 'GIF FACEBOOK',
      description:
        'The Talvino GIF Machine is churning out custom Talvino GIFs faster than you can say "Graphics Interchange Format". But don’t actually say that. Nobody says that. ',
    },
    streetview: {
      title: 'TALVINO, ANYWHERE',
      description:
        'The Talvino Customizer lets you take your dream car anywhere Google Streetview goes. Paris. Brazil. New York. Your driveway. (Where dream cars belong.) ',
    },
  },
  twitter: {
    customizer:
      'The #TalvinoCustomizer is where dreams are made. Behold my custom #Talvino, then make your own at ',
    garage:
      'The #TalvinoCustomizer lets you store each of your cars in an incredible state-of-the-art garage. Check it: ',
    gif: 'I made my custom #Talvino into a GIF. And it’s glorious. Make yours in the Talvino GIF Machine: ',
    streetview:
      'My #Talvino is showing up all over the world in Google Streetview. Where’s yours? #talvinoanywhere ',
  },
  tumblr: {
    customizer: 'Behold my custom Talvino. Now start your imaginations and make your own at ',
    garage:
      'In my dreams, I have a state-of-the-art hangar-inspired garage filled with one amazing custom Talvino after another. Create your own dream garage: ',
    gif: 'Customized a Talvino and then made it into a GIF. As you do. Make your own in the Talvino GIF Machine: ',
    streetview:
      'Put a custom Talvino anywhere in the world that Google Streetview has been. Bonus points for the weird spots. Check it: ',
  },
  pinterest: {
    customizer:
      'Pinners, start your imaginations and create the Talvino of your dreams. This online tool gives you complete control – from the color to the decals to the rims. ',
    garage: 'Imagine a garage filled with one gorgeous Talvino after another. Now make it happen at ',
    gif: 'The Talvino GIF Machine: Make your custom Talvino come to life. ',
    streetview: 'Take your custom Talvino anywhere in the world with Google Streetview. ',
  },
  email: {
    customizer: {
      subject: 'My custom Talvino',
      body: 'You can build your own custom Vosk Talvino from the ground up. (And take it anywhere in the world with Google Streetview.) Here’s my dream Talvino: ',
    },
    garage: {
      subject: 'Check out the new addition to my garage',
      body: 'Well, it’s not my actual garage, but it does hold every dream car I’ve created in the Talvino Customizer. See the garage for yourself: ',
    },
    gif: {
      subject: 'Got you a GIF',
      body: 'I made my custom Talvino into a GIF. And it’s glorious.',
    },
    streetview: {
      subject: 'Take your Talvino anywhere in the world',
      body: 'The Talvino Customizer lets you take your dream car anywhere Google Streetview goes. Paris. Brazil. New York. Your driveway. Where will your Talvino go? ',
    },
  },
};

/** The desktop site opens with this, and its page for a lost password is the same with a side bar. */
const splash = {
  /** Cars customised before the server began to count. */
  count: '7,348,721',
  countCopy: 'talvinos customized so far.',
  slides: [
    {
      id: 'build',
      title: 'TALVINO CUSTOMIZER',
      subtitle: 'This is where dreams are made.',
      backgroundImage: '',
      imageIcon: '',
    },
  ] as SplashSlide[],
  sidebar: {
    blurb: 'Enter your email address and we will send you a link to reset your password.',
    field: 'EMAIL ADDRESS',
    sent: 'A reset password email has been sent to your inbox',
  },
};

/**
 * splash and passwordReset are one object under two names, so a change made through either shows
 * in both; a text for only one of the pages needs a copy of splash first. In shareCopy the network
 * comes first and the shared thing second, as in shareCopy.twitter.gif. What is found there
 * differs by network: facebook has a title and a description, email a subject and a body, and the
 * others a single text.
 */
export const copy = { shareCopy, splash, passwordReset: splash };
