import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import type { ScrollData } from '#platform/ui/format'

/** Its events are raised on the owner. */
export class FuiScrollPane {
  posX = 0
  posY = 0
  /** 0 to 1. */
  percY = 0
  readonly viewWidth: number = 0
  readonly viewHeight: number = 0
  readonly contentWidth: number = 0
  readonly contentHeight: number = 0
  readonly atLeft: boolean = true
  readonly atRight: boolean = true
  readonly atTop: boolean = true
  readonly atBottom: boolean = true
  scrollStep = 25
  touchEnabled = true
  wheelEnabled = true
  inertia = true
  bounceBack = true
  snapToItem = false
  pageMode = false
  pageIndex = 0
  pageController: FuiController | null = null
  _spotOffset?: number
  _boundsMin?: number
  _boundsMax?: number
  _norm?: number
  _maxSensitive?: number

  constructor(
    readonly owner: FuiComponent,
    _data: ScrollData,
  ) {}

  get direction(): 'horizontal' | 'vertical' | 'both' {
    return 'vertical'
  }

  scrollToTop(_animated = false): void {}
  scrollToBottom(_animated = false): void {}
  scrollToLeft(_animated = false): void {}
  scrollToRight(_animated = false): void {}
  scrollUp(_steps = 1, _animated = false): void {}
  scrollDown(_steps = 1, _animated = false): void {}
  scrollLeft(_steps = 1, _animated = false): void {}
  scrollRight(_steps = 1, _animated = false): void {}

  /** Ends drag, glide and snap where they stand. */
  stop(): void {}

  /** The owner's size or margins have changed. */
  fuiViewChanged(): void {}

  /** Size of what scrolls, from the owner's layout. */
  fuiSetContentSize(_width: number, _height: number): void {}

  dispose(): void {}
}
