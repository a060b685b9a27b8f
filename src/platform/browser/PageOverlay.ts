import { LaidOver } from '#platform/browser/LaidOver'
import type { PageText } from '#platform/browser/PageText'
import { PageVideo } from '#platform/browser/PageVideo'
import type { OverlayPort, PageField, VideoEvent, VideoField } from '#platform/ports'

/** Web pages may do what pages do, except lead the game's own page away. */
const WEB_PAGE = 'allow-scripts allow-same-origin allow-forms allow-popups'

export class PageOverlay implements OverlayPort {
  private readonly _frames = new Set<Frame>()

  constructor(
    private readonly _canvas: HTMLCanvasElement,
    private readonly _text: PageText,
  ) {
    _text.onFonts(() => {
      for (const frame of this._frames) frame.borrowFonts()
    })
  }

  video(on: (event: VideoEvent) => void): VideoField {
    return new PageVideo(this._canvas, on)
  }

  page(): PageField {
    return new Frame(this._canvas, this._text, this._frames)
  }
}

class Frame extends LaidOver<HTMLIFrameElement> implements PageField {
  constructor(
    canvas: HTMLCanvasElement,
    private readonly _text: PageText,
    private readonly _shown: Set<Frame>,
  ) {
    super(canvas, document.createElement('iframe'))
    this.element.addEventListener('load', () => this.borrowFonts())
    _shown.add(this)
  }

  /** Texts only: web pages bring their own. */
  borrowFonts(): void {
    const { srcdoc, contentDocument } = this.element
    if (srcdoc && contentDocument) this._text.lendTo(contentDocument)
  }

  override remove(): void {
    this._shown.delete(this)
    super.remove()
  }

  open(url: string): void {
    this.element.style.background = 'white'
    this.element.setAttribute('sandbox', WEB_PAGE)
    this.element.removeAttribute('srcdoc')
    this.element.src = url
  }

  /** The text comes from a server: nothing in it runs. It shares our origin only so that we can hand it fonts. */
  show(html: string): void {
    this.element.style.background = 'none'
    this.element.setAttribute('sandbox', 'allow-same-origin')
    this.element.srcdoc = html
  }
}
