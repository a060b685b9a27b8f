import { ALMOST_OPAQUE, LaidOver } from '#platform/browser/LaidOver'
import type { VideoEvent, VideoField } from '#platform/ports'

/** "canplay" would come again after every jump, and on iPhones not before the film plays. */
const EVENTS: Record<string, VideoEvent> = { loadedmetadata: 'ready-to-play', click: 'clicked', ended: 'completed', error: 'failed' }

export class PageVideo extends LaidOver<HTMLVideoElement> implements VideoField {
  private _stretched = false

  constructor(canvas: HTMLCanvasElement, on: (event: VideoEvent) => void) {
    super(canvas, document.createElement('video'))
    this.element.playsInline = true
    this.element.preload = 'auto'
    this.element.style.filter = ALMOST_OPAQUE
    for (const [type, event] of Object.entries(EVENTS)) this.element.addEventListener(type, () => on(event))
  }

  get time(): number {
    return this.element.currentTime
  }

  set time(seconds: number) {
    this.element.currentTime = seconds
  }

  get playing(): boolean {
    return !this.element.paused && !this.element.ended && !this.element.error
  }

  get stretched(): boolean {
    return this._stretched
  }

  set stretched(on: boolean) {
    if (this._stretched === on) return
    this._stretched = on
    this.element.style.objectFit = on ? 'fill' : 'contain'
  }

  source(url: string | null): void {
    if (url) this.element.src = url
    else this.element.removeAttribute('src')
    this.element.load()
  }

  play(): void {
    // Rejected before the player's first touch, or when `pause` is called meanwhile. Callers check `playing`.
    this.element.play().catch(() => {})
  }

  pause(): void {
    this.element.pause()
  }

  /** An element that has only left the page goes on downloading. */
  override remove(): void {
    this.source(null)
    super.remove()
  }
}
