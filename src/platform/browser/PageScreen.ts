import type { ScreenPort } from '#platform/ports'
import type { Size } from '#platform/util/geometry'
import { Rect } from '#platform/util/geometry'

/** The most canvas pixels per page pixel on phones. Their displays may have 3 or 4, but nobody sees the difference. */
const MAX_PHONE_RATIO = 2

/** The canvas fills its place in the page, with as many pixels as the display has there. */
export class PageScreen implements ScreenPort {
  /** The longest side that the device can draw, in canvas pixels. Light and shadows are drawn into pictures of the canvas's size. */
  longestSide = Number.POSITIVE_INFINITY
  private readonly edges = document.createElement('div')

  constructor(
    private readonly canvasElement: HTMLCanvasElement,
    private readonly isMobile: boolean,
  ) {
    // Browsers report notches and rounded corners to style sheets only.
    this.edges.style.cssText =
      'position:fixed;visibility:hidden;padding:env(safe-area-inset-top) env(safe-area-inset-right) env(safe-area-inset-bottom) env(safe-area-inset-left)'
    document.body.append(this.edges)
  }

  /** Canvas pixels per page pixel. */
  get ratio(): number {
    const { clientWidth, clientHeight } = this.canvasElement
    const density = window.devicePixelRatio || 1
    return Math.min(density, this.isMobile ? MAX_PHONE_RATIO : density, this.longestSide / Math.max(1, clientWidth, clientHeight))
  }

  canvas(): Size {
    const { clientWidth, clientHeight } = this.canvasElement
    return { width: Math.max(1, Math.round(clientWidth * this.ratio)), height: Math.max(1, Math.round(clientHeight * this.ratio)) }
  }

  safeArea(): Rect {
    const { width, height } = this.canvas()
    const style = getComputedStyle(this.edges)
    const [top, right, bottom, left] = [style.paddingTop, style.paddingRight, style.paddingBottom, style.paddingLeft].map(
      (edge) => Number.parseFloat(edge) * this.ratio || 0,
    )
    return new Rect(left, top, width - left - right, height - top - bottom)
  }

  onResize(fn: () => void): void {
    let last = this.canvas()
    const look = () => {
      const size = this.canvas()
      if (size.width === last.width && size.height === last.height) return
      last = size
      fn()
    }
    new ResizeObserver(look).observe(this.canvasElement)
    window.addEventListener('resize', look)
    // On a monitor with another density the page keeps its size, and not every browser reports the change.
    let density = window.devicePixelRatio
    const watchDensity = () => {
      requestAnimationFrame(watchDensity)
      if (density === window.devicePixelRatio) return
      density = window.devicePixelRatio
      look()
    }
    watchDensity()
  }

  onVisibility(fn: (shown: boolean) => void): void {
    document.addEventListener('visibilitychange', () => fn(document.visibilityState === 'visible'))
  }
}
