/**
 * Who uses a keyboard or a screen reader arrives at the heading of the page that opens, and on the way back at what they
 * had left. Without this they would stay behind on the page that is gone. Ionic could do the same, but scrolls there.
 */
export function takeFocusAlong(): void {
  const lastFocused = new WeakMap<HTMLElement, HTMLElement>();
  let leftPage: HTMLElement | undefined;

  const onPage = (event: 'ionViewWillLeave' | 'ionViewDidEnter', act: (page: HTMLElement) => void) =>
    document.addEventListener(
      event,
      ({ target }) => {
        // Modals have these events, too, and a focus of their own
        if (target instanceof HTMLElement && target.matches('ion-router-outlet > *')) act(target);
      },
      // They do not bubble. Pages hear them later and may move the focus themselves
      { capture: true },
    );

  onPage('ionViewWillLeave', (page) => {
    const focused = document.activeElement as HTMLElement;
    leftPage = page;
    // A field would open the keyboard of the phone again
    if (page.contains(focused) && !focused.matches('input, textarea')) lastFocused.set(page, focused);
    else lastFocused.delete(page);
  });
  onPage('ionViewDidEnter', (page) => {
    const focused = document.activeElement;
    const isLost = focused === document.body || leftPage?.contains(focused);
    if (!leftPage || !isLost) return;
    // The pages of other tabs lie in there, too, but hidden
    const heading = [...page.querySelectorAll<HTMLElement>('h1, ion-title')].find((element) => element.offsetParent);
    if (heading) heading.tabIndex = -1;
    (lastFocused.get(page) ?? heading)?.focus({ preventScroll: true });
  });
}
