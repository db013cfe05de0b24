/*
 * Builds the route table of the social network, which answers both people in a browser and the
 * apps that call it. Dialogs come as a GET that shows a page and a POST that takes its form, with
 * the shared link kept in the query of both. The session lives in the social object of the app
 * server, which reads the visitor from the incoming request and writes a login to the response.
 * Routes that need a login or a known person throw an HttpError, so the code after these checks
 * can rely on a member.
 */
import { readFile } from 'node:fs/promises';
import type { AppServer } from '../app-server/AppServer';
import type { Assets } from '../assets';
import { readForm } from '../http/body';
import { HttpError } from '../http/HttpError';
import { type Request, Router } from '../http/Router';
import { findPageFile } from '../pages/files';
import { post } from '../sharing/outbox';
import { farewell, feedPage, logInPage, postPage } from './pages';
import { type Member, members } from './SocialNetwork';

/**
 * Applied with slice, so it counts UTF-16 units: a message of 6000 loses its last 1000.
 */
const MAX_WORDS = 5000;

const toProfile = ({ socialId, email, firstName, lastName }: Member) => ({
  id: socialId,
  email,
  first_name: firstName,
  last_name: lastName,
});

/** Apps' own dialogs name it otherwise than links to the share page. */
const readLink = (query: URLSearchParams) => query.get('link') ?? query.get('href');

/** The social network: its dialogs, what apps may ask of it, and a feed to look at. */
export function socialRoutes({ social, users }: AppServer, assets: Assets): Router {
  // True for a member whose social id already belongs to a user of the app server; the login page
  // is handed this check.
  const plays = ({ socialId }: Member) => users.findBySocialId(socialId) !== undefined;

  const requireVisitor = ({ incoming }: Request): Member => {
    const visitor = social.findVisitor(incoming);
    if (!visitor) throw new HttpError(401, 'Nobody is logged in.');
    return visitor;
  };

  // Throws instead of returning undefined, so a form without a person ends in 404 before anyone is
  // logged in.
  const readMember = (id: string | undefined): Member => {
    const member = members.find(({ socialId }) => socialId === id);
    if (!member) throw new HttpError(404, 'There is no such person.');
    return member;
  };

  const composer = (author: Member, { query }: Request) =>
    postPage(author, {
      url: readLink(query),
      picture: query.get('picture') ?? undefined,
      title: query.get('caption') ?? undefined,
    });

  const showPost = (request: Request) => {
    const author = social.findVisitor(request.incoming);
    return author ? composer(author, request) : logInPage(plays);
  };
  /** Without a login that question is answered first, at the same address. */
  const answerPost = async (request: Request) => {
    const form = await readForm(request.incoming);
    const answer = form.get('answer');
    if (answer === 'login') {
      const author = readMember(form.get('person') ?? undefined);
      social.logIn(request.response, author);
      // The login travels with the response while the request still has its old headers, so the
      // chosen author is passed on directly.
      return composer(author, request);
    }
    // Any other answer, a missing one included, counts as cancelling.
    if (answer !== 'post') return farewell('cancelled');
    const { query } = request;
    // The arguments are evaluated first, so a visitor who is not logged in gets the 401 and
    // nothing reaches the outbox. A missing message stays undefined, while a missing caption
    // becomes an empty text.
    post({
      network: 'facebook',
      author: requireVisitor(request),
      message: form.get('message')?.slice(0, MAX_WORDS),
      text: query.get('caption')?.slice(0, MAX_WORDS) ?? '',
      url: readLink(query) ?? undefined,
      picture: query.get('picture') ?? undefined,
    });
    return farewell('done');
  };

  return new Router({
    'GET /': feedPage,

    'GET /sdk.js': async () => ({
      file: { type: 'text/javascript', bytes: await readFile(findPageFile('social.js')!) },
    }),

    'GET /status': ({ incoming }) => {
      const visitor = social.findVisitor(incoming);
      return visitor
        ? {
            status: 'connected',
            authResponse: { userID: visitor.socialId, accessToken: social.readToken(incoming) },
          }
        : { status: 'unknown' };
    },
    'GET /login': () => logInPage(plays),
    'POST /login': async (request) => {
      const form = await readForm(request.incoming);
      if (form.get('answer') !== 'login') return farewell('cancelled');
      social.logIn(request.response, readMember(form.get('person') ?? undefined));
      return farewell('done');
    },
    'POST /logout': ({ incoming }) => {
      social.logOut(incoming);
      return { status: 'unknown' };
    },

    'GET /post': showPost,
    'POST /post': answerPost,
    'GET /dialog/share': showPost,
    'POST /dialog/share': answerPost,

    'GET /graph/me/friends': (request) => {
      const { friends } = requireVisitor(request);
      // Friends are listed by internal id, but the profiles sent out carry the social id. The
      // order is that of members, not of the friends list.
      return { data: members.filter(({ id }) => friends.includes(id)).map(toProfile) };
    },
    'GET /graph/{id}': (request) => {
      const visitor = requireVisitor(request);
      if (request.params[0] !== visitor.socialId) throw new HttpError(403, 'That is somebody else.');
      return toProfile(visitor);
    },
    'GET /graph/{id}/picture': async ({ params, response }) => {
      const path = `assets/${readMember(params[0]).portrait}`;
      // The picture may still be in the making, so reading must wait for it.
      await assets.whenReady(path);
      // Apps draw it into their canvas.
      response.setHeader('Access-Control-Allow-Origin', '*');
      return { file: { type: 'image/jpeg', bytes: await readFile(`${assets.folder}/${path}`) } };
    },
  });
}
