import { LaidOver } from '#platform/browser/LaidOver'
import { PageVideo } from '#platform/browser/PageVideo'
import type { OverlayPort, PageField, VideoEvent, VideoField } from '#platform/ports'

/** Web pages may do what pages do, except lead the game's own page away. */
const WEB_PAGE = 'allow-scripts allow-same-origin allow-forms allow-popups'

export class PageOverlay implements OverlayPort {
  constructor(private readonly _canvas: HTMLCanvasElement) {}

  video(on: (event: VideoEvent) => void): VideoField {
    return new PageVideo(this._canvas, on)
  }

  page(): PageField {
    return new Frame(this._canvas)
  }
}

class Frame extends LaidOver<HTMLIFrameElement> implements PageField {
  constructor(canvas: HTMLCanvasElement) {
    super(canvas, document.createElement('iframe'))
  }

  open(url: string): void {
    this.element.style.background = 'white'
    this.element.setAttribute('sandbox', WEB_PAGE)
    this.element.removeAttribute('srcdoc')
    this.element.src = url
  }

  /** The text comes from a server: it is shown without scripts and without access to anything. */
  show(html: string): void {
    this.element.style.background = 'none'
    this.element.setAttribute('sandbox', '')
    this.element.srcdoc = html
  }
}
