import { ALMOST_OPAQUE, LaidOver } from '#platform/browser/LaidOver'
import type { PageText } from '#platform/browser/PageText'
import { PageVideo } from '#platform/browser/PageVideo'
import type { OverlayPort, PageField, VideoEvent, VideoField } from '#platform/ports'

/** Web pages may do everything except replace the game's page. */
const WEB_PAGE = 'allow-scripts allow-same-origin allow-forms allow-popups'
/** A frame inherits none of this from the page, which says why it is needed. */
const TEXT_HEAD = '<meta name="darkreader-lock"><style>html { color-scheme: only light; forced-color-adjust: none; touch-action: pan-x pan-y }</style>'

export class PageOverlay implements OverlayPort {
  private readonly frames = new Set<Frame>()

  constructor(
    private readonly canvas: HTMLCanvasElement,
    private readonly text: PageText,
  ) {
    text.onFonts(() => {
      for (const frame of this.frames) frame.borrowFonts()
    })
  }

  video(on: (event: VideoEvent) => void): VideoField {
    return new PageVideo(this.canvas, on)
  }

  page(): PageField {
    return new Frame(this.canvas, this.text, this.frames)
  }
}

class Frame extends LaidOver<HTMLIFrameElement> implements PageField {
  constructor(
    canvas: HTMLCanvasElement,
    private readonly text: PageText,
    private readonly shown: Set<Frame>,
  ) {
    super(canvas, document.createElement('iframe'))
    this.element.addEventListener('load', () => {
      this.applyStyles()
      this.borrowFonts()
    })
    shown.add(this)
  }

  /** For texts only; web pages load their own fonts. */
  borrowFonts(): void {
    const { srcdoc, contentDocument } = this.element
    if (srcdoc && contentDocument) this.text.lendTo(contentDocument)
  }

  /** Those that stand in a text are ignored where the page's policy forbids them, unless a script sets them. */
  private applyStyles(): void {
    const { srcdoc, contentDocument: text, contentWindow: frame } = this.element
    if (!srcdoc || !text || !frame) return
    const { CSSStyleSheet } = frame as unknown as typeof globalThis
    text.adoptedStyleSheets = [...text.querySelectorAll('style')].map(({ media, textContent }) => {
      const sheet = new CSSStyleSheet({ media })
      sheet.replaceSync(textContent)
      return sheet
    })
    for (const one of text.querySelectorAll<HTMLElement>('[style]')) one.style.cssText = one.getAttribute('style') ?? ''
  }

  override remove(): void {
    this.shown.delete(this)
    super.remove()
  }

  open(url: string): void {
    Object.assign(this.element.style, { background: 'white', filter: ALMOST_OPAQUE })
    this.element.setAttribute('sandbox', WEB_PAGE)
    this.element.removeAttribute('srcdoc')
    this.element.src = url
  }

  /** Shows HTML from a server, whose scripts don't run. It has our origin only because that is needed to give it fonts. */
  show(html: string): void {
    Object.assign(this.element.style, { background: 'none', filter: '' })
    this.element.setAttribute('sandbox', 'allow-same-origin')
    this.element.srcdoc = TEXT_HEAD + html
  }
}
