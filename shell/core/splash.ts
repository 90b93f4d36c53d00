/** The picture that the page shows by itself until the first screen is there. */
export function hideSplash() {
  sessionStorage.removeItem('updateReload');
  for (const splash of document.querySelectorAll('.app-loading, .app-reload')) splash.remove();
  // What `npm run bench` measures, as in the games.
  requestAnimationFrame(() => setTimeout(() => performance.mark('started')));
}
