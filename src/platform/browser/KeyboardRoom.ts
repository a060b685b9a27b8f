/**
 * Some phones take the room for their keyboard from the page. The game keeps its height until they give it back,
 * and the field is moved into sight.
 */
export class KeyboardRoom {
  private _field: HTMLElement | null = null
  /** The page's size without the keyboard, noted when a field opens. */
  private _full: { width: number; height: number } | null = null

  constructor() {
    window.addEventListener('resize', () => this._follow())
  }

  hold(field: HTMLElement): void {
    this._field = field
    if (this._full) return
    const { clientWidth, clientHeight } = document.documentElement
    this._full = { width: clientWidth, height: clientHeight }
    document.body.style.height = `${clientHeight}px`
  }

  letGo(): void {
    this._field = null
    this._follow()
  }

  private _follow(): void {
    if (!this._full) return
    const { clientWidth, clientHeight } = document.documentElement
    const isTurned = clientWidth !== this._full.width
    if (isTurned || (!this._field && clientHeight >= this._full.height)) {
      this._full = null
      document.body.style.height = ''
      window.scrollTo(0, 0)
    } else {
      this._field?.scrollIntoView({ block: 'nearest' })
    }
  }
}
