/** Removes the splash picture, which the HTML page shows until the first screen is ready. */
export function hideSplash() {
  sessionStorage.removeItem('updateReload');
  for (const splash of document.querySelectorAll('.app-loading, .app-reload')) splash.remove();
  // `npm run bench` measures the time until this mark, as in the games.
  requestAnimationFrame(() => setTimeout(() => performance.mark('started')));
}
