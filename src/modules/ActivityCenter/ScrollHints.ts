import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'

/** A hint appears when more than `MARGIN` of the list is out of sight, and is fully visible after `FADE_DISTANCE` more. */
const FADE_DISTANCE = 48
const MARGIN = 16
const HEIGHT = 24
const STEP = 96

/** Arrows at both ends of a list. They show that there are more rows, and scroll to them. */
export class ScrollHints {
  constructor(
    private readonly list: FuiList,
    private readonly top: FuiObject,
    private readonly bottom: FuiObject,
  ) {
    const pane = list.scrollPane!
    list.on(FuiEvents.SCROLL, () => this.update())
    top.onClick(() => pane.scrollUp(STEP / pane.scrollStep, true))
    bottom.onClick(() => pane.scrollDown(STEP / pane.scrollStep, true))
  }

  update(): void {
    const { contentHeight, viewHeight, posY } = this.list.scrollPane!
    const scrolls = contentHeight > viewHeight
    show(this.top, scrolls ? posY : 0)
    show(this.bottom, scrolls ? contentHeight - viewHeight - posY : 0)
  }
}

function show(hint: FuiObject, outOfSight: number): void {
  const strength = Math.min(Math.max((outOfSight - MARGIN) / FADE_DISTANCE, 0), 1)
  hint.height = HEIGHT * (1 + strength)
  hint.alpha = strength
  hint.touchable = strength > 0.5
}
