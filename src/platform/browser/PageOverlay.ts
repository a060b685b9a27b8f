import { LaidOver } from '#platform/browser/LaidOver'
import type { PageText } from '#platform/browser/PageText'
import { PageVideo } from '#platform/browser/PageVideo'
import type { OverlayPort, PageField, VideoEvent, VideoField } from '#platform/ports'

/** Web pages may do what pages do, except lead the game's own page away. */
const WEB_PAGE = 'allow-scripts allow-same-origin allow-forms allow-popups'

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
    this.element.addEventListener('load', () => this.borrowFonts())
    shown.add(this)
  }

  /** Texts only: web pages bring their own. */
  borrowFonts(): void {
    const { srcdoc, contentDocument } = this.element
    if (srcdoc && contentDocument) this.text.lendTo(contentDocument)
  }

  override remove(): void {
    this.shown.delete(this)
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
