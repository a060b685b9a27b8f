/** Helpers for the texts and positions of notices. */

import { GlobalValue } from '#common/GlobalValue'
import { xCentredAt } from '#framework/ui/centred'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { TextValue } from '#platform/ui/text/Tagged'

export type Placing = (view: FuiObject) => void

/** `texts`: by the paths of their fields. */
export function setTexts(view: FuiComponent, texts: Record<string, TextValue>): void {
  for (const [path, text] of Object.entries(texts)) view.getChildByPath(path).text = text
}

/** In the middle of the screen's width; a negative `y` counts from its lower edge. A view with an anchor of its own is placed by that. */
export function centredAt(y: number): Placing {
  return (view) => {
    const { width, height } = GlobalValue.getScreenSize()
    view.setPosition(Math.trunc(xCentredAt(width / 2, view)), y < 0 ? height + y : y)
  }
}

export function leftAt(y: number): Placing {
  return (view) => view.setPosition(GlobalValue.screenPaddingWidth, y)
}

export function rightAt(y: number, gap = 0): Placing {
  return (view) => view.setPosition(GlobalValue.getScreenSize().width - GlobalValue.screenPaddingWidth - view.width - gap, y)
}

export function fitScreen(view: FuiObject): void {
  const { width, height } = GlobalValue.getScreenSize()
  view.setSize(width, height)
}

export function signed(value: number): string {
  return value > 0 ? `+${value}` : String(value)
}
