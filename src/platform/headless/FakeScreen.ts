import type { ScreenPort } from '#platform/ports'
import type { Size } from '#platform/util/geometry'
import { Rect } from '#platform/util/geometry'

export class FakeScreen implements ScreenPort {
  private _resize: (() => void) | null = null
  private _visibility: ((shown: boolean) => void) | null = null

  constructor(private _size: Size) {}

  canvas(): Size {
    return { ...this._size }
  }

  safeArea(): Rect {
    return new Rect(0, 0, this._size.width, this._size.height)
  }

  onResize(fn: () => void): void {
    this._resize = fn
  }

  onVisibility(fn: (shown: boolean) => void): void {
    this._visibility = fn
  }

  resize(width: number, height: number): void {
    this._size = { width, height }
    this._resize?.()
  }

  show(shown: boolean): void {
    this._visibility?.(shown)
  }
}
