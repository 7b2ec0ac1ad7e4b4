// The kit's own element would look for the drawings of its icons, which nobody serves to unit tests. Several test files
// may share one page.
if (!customElements.get('ion-icon')) customElements.define('ion-icon', class extends HTMLElement {});
