import type { ScreenPort } from '#platform/ports'
import type { Size } from '#platform/util/geometry'
import { Rect } from '#platform/util/geometry'

export class FakeScreen implements ScreenPort {
  private resizeListener: (() => void) | null = null
  private visibility: ((shown: boolean) => void) | null = null

  constructor(private size: Size) {}

  canvas(): Size {
    return { ...this.size }
  }

  safeArea(): Rect {
    return new Rect(0, 0, this.size.width, this.size.height)
  }

  onResize(fn: () => void): void {
    this.resizeListener = fn
  }

  onVisibility(fn: (shown: boolean) => void): void {
    this.visibility = fn
  }

  resize(width: number, height: number): void {
    this.size = { width, height }
    this.resizeListener?.()
  }

  show(shown: boolean): void {
    this.visibility?.(shown)
  }
}
