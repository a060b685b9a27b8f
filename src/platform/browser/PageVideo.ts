import { ALMOST_OPAQUE, LaidOver } from '#platform/browser/LaidOver'
import type { VideoEvent, VideoField } from '#platform/ports'

/** "canplay" would come again after every jump, and on iPhones not before the film plays. */
const EVENTS: Record<string, VideoEvent> = { loadedmetadata: 'ready-to-play', click: 'clicked', ended: 'completed', error: 'failed' }

/** Shown in place of the first picture while the browser waits for a tap before it plays a film. */
const TAP_TO_PLAY = `data:image/svg+xml,${encodeURIComponent(
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 16 9"><circle cx="8" cy="4.5" r="1" fill="#ffcb62"/><path d="M7.7 4l.8.5-.8.5z" fill="#4a220a"/></svg>',
)}`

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

  get volume(): number {
    return this.element.muted ? 0 : this.element.volume
  }

  /** iPhones know no volume, but can be silent. */
  set volume(volume: number) {
    if (this.volume === volume) return
    this.element.volume = volume
    this.element.muted = volume === 0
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
    this.element.poster = ''
    if (url) this.element.src = url
    else this.element.removeAttribute('src')
    this.element.load()
  }

  play(): void {
    if (this.element.error) this.loadAnew()
    // Rejected before the player's first touch, or when `pause` is called meanwhile. Callers check `playing`.
    this.element.play().catch(({ name }) => {
      if (name === 'NotAllowedError') this.element.poster = TAP_TO_PLAY
    })
  }

  pause(): void {
    this.element.pause()
  }

  /** An element that has only left the page goes on downloading. */
  override remove(): void {
    this.source(null)
    super.remove()
  }

  /** The film goes on where it broke off. */
  private loadAnew(): void {
    const { time } = this
    this.element.load()
    this.time = time
  }
}
