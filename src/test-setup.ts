// Replaces Ionic's `ion-icon`, which would request icon files that no unit test serves, and warn that they are missing.
// Test files may share one document, so the element may be defined already.
if (!customElements.get('ion-icon')) customElements.define('ion-icon', class extends HTMLElement {});

// Test files may also share the timers. Restore them after a test that fails before its last line, too.
afterEach(() => void vi.useRealTimers());
