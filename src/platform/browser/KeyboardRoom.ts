/** Some phones show their buttons beside the page while the keyboard is open. A page that loses more width than this has been turned. */
const MAX_BUTTONS_WIDTH = 100

/** On some phones the keyboard makes the page smaller. The game keeps its height meanwhile, and the text field is moved into view. */
export class KeyboardRoom {
  private field: HTMLElement | null = null
  /** The page's size without the keyboard, read when a field opens. */
  private full: { width: number; height: number } | null = null

  constructor() {
    window.addEventListener('resize', () => this.follow())
  }

  keepHeight(field: HTMLElement): void {
    this.field = field
    if (this.full) return
    const { clientWidth, clientHeight } = document.documentElement
    this.full = { width: clientWidth, height: clientHeight }
    document.body.style.height = `${clientHeight}px`
  }

  release(): void {
    this.field = null
    this.follow()
    window.visualViewport?.addEventListener('resize', this.moveBack, { once: true })
  }

  /** Other phones move the page up instead, and tell only their visual viewport when the keyboard has gone. */
  private readonly moveBack = () => {
    if (!this.field) window.scrollTo(0, 0)
  }

  private follow(): void {
    if (!this.full) return
    const { clientWidth, clientHeight } = document.documentElement
    const { width, height } = this.full
    // No keyboard makes a page larger, but unfolding a phone does, and folding it may make the page wider.
    const isOtherPage = clientWidth > width || clientWidth < width - MAX_BUTTONS_WIDTH || clientHeight > height
    if (isOtherPage || (!this.field && clientHeight === height)) {
      this.full = null
      document.body.style.height = ''
      window.scrollTo(0, 0)
    } else {
      this.field?.scrollIntoView({ block: 'nearest' })
    }
  }
}
