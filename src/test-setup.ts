// jsdom has no IndexedDB. Installed here because test files share modules: Dexie looks for it once, when the first file
// loads it.
import 'fake-indexeddb/auto';

/** Vitest's browser environment. */
declare const jsdom: { window: Window };

// Replaces Ionic's `ion-icon`, which would request icon files that no unit test serves, and warn that they are missing.
// Test files may share one document, so the element may be defined already.
if (!customElements.get('ion-icon')) customElements.define('ion-icon', class extends HTMLElement {});

// Node 25 and newer have a `localStorage` of their own, which hides the one of jsdom.
Object.defineProperty(globalThis, 'localStorage', { value: jsdom.window.localStorage });

// Test files may also share timers and environment variables. Restore them after a test that fails before its last line, too.
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});
