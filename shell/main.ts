/*
 * Starts the app in a fixed order: first the watchers, then the Vue app with its store, the core's
 * hooks and the routes, and then the services. Mounting comes last, once `phone.start()` has
 * resolved.
 */
import '../protocol/browser/polyfills';
import { createPinia } from 'pinia';
import { createApp } from 'vue';
import { playThoughSilent } from '../protocol/browser/audible';
import App from './App.vue';
import { hooks } from './core/core';
import { watchKeyboard } from './core/keyboard';
import { startOutbox } from './core/outbox';
import { phone } from './core/phone';
import { logoutHandler, router } from './core/router';
import { startRestTimer } from './core/rest';
import { watchSight } from './core/sight';
import { watchWindow } from './core/stage';
import { useUser } from './core/stores/user';
import { watchTaps } from './core/taps';
import { Urls } from './core/urls';
import { routes } from './routes';
import './styles.css';

playThoughSilent();
watchWindow();
watchSight();
watchTaps();
watchKeyboard();

const shell = createApp(App).use(createPinia());
/**
 * Needs the Pinia installed one line above; without it there is no active store to read.
 */
const user = useUser();
// Reads the token at each call, so a later login counts.
hooks.token = () => user.token;
hooks.isOwn = Urls.isOwn;
hooks.logoutHandler = logoutHandler;
// Must precede `shell.use(router.vue)`, which starts the first navigation.
for (const route of routes) router.vue.addRoute(route);

// The app is shown after the phone's services have started, because the first records include the device's name.
startRestTimer();
startOutbox();
void phone.start().then(() => shell.use(router.vue).mount('#app'));
