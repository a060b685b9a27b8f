/** Marks the entry in the browser's history that a stray Back may use up. */
const SAME_PAGE = 'same page'

/** As long as `isNeeded`, a stray Back, swipe or Ctrl+W doesn't end the page at once. */
export function stayOnPage(isNeeded: () => boolean): void {
  window.addEventListener('beforeunload', (event) => {
    if (!isNeeded()) return
    event.preventDefault()
    // Chrome before version 119 asks only because of this.
    event.returnValue = true
  })
  // Phones ask nothing. There the first Back leads to the same page, if a touch has come before the entry: browsers pass over others.
  window.addEventListener('pointerup', ({ pointerType }) => {
    if (pointerType === 'touch' && history.state !== SAME_PAGE && isNeeded()) history.pushState(SAME_PAGE, '')
  })
  // The entry may be left over. Then Back leads on, as it does without one.
  window.addEventListener('popstate', () => {
    if (history.state !== SAME_PAGE && !isNeeded()) history.back()
  })
}
