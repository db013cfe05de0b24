/*
 * Serves one fixed page of terms, built from the shared page frame and the bar with the maker's
 * name. Nothing in it depends on the request, so a change of the wording is a change of the
 * template alone.
 */
import { type Answer, Router } from '../http/Router';
import { html } from './html';
import { bar, page } from './page';

/** The maker's terms, which a new user is asked to agree to. */
const termsPage = (): Answer =>
  page({
    title: 'Terms and Conditions',
    mark: 'talvino',
    look: 'talvino account',
    body: html`${bar('Talvino', 'talvino')}<main>
      <h1>Terms and Conditions</h1>
      <h2>The app</h2>
      <p>With the Talvino Customizer you customize a Talvino, take pictures and films of it, race it and share it. Cars, parts and prices are samples. No order comes of them.</p>
      <h2>What you send us</h2>
      <p>When you make an account we keep your name, your email address, your cars and your races. Your password is kept in a form that nobody can read.</p>
      <p>Cars that you show in the community can be seen by everybody, with your name. You can hide or delete each of them at any time.</p>
      <h2>Where you are</h2>
      <p>If you allow it, we use your position to find dealers near you and street views around you.</p>
      <h2>What it costs</h2>
      <p>The app is free. Your phone company may charge you for the data that it loads.</p>
    </main>`,
    note: html`What the maker's site would say.`,
  });

/**
 * The function itself is handed over, not its result, so no page is built while the module loads.
 * The path is relative to wherever this router is mounted.
 */
export const termsRoutes = new Router({ 'GET /': termsPage });
