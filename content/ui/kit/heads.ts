/** The heads of screens and sheets: the way out, a sign and a title. */
import { markButton } from './buttons'
import { seal } from './panels'
import { holder } from './parts'
import { rule } from './pictures'
import type { Box } from './types'
import { text } from './words'

/** Of a full screen, above its `page()`. `back` names its button. */
export function screenHead(back: string, sign: string, title: string): Box[] {
  return [markButton(back, 'back', { x: 20, y: 12 }), seal(sign, 48, { x: 104, y: 24 }), text('', title, { style: 'title', x: 168, y: 23 })]
}

/** The place of the player's money in the corner of a full screen. */
export function moneyPlace(w = 528): Box {
  return holder('moneyBox', w, 64, { at: 'top-right', x: -24, y: 16 })
}

/** Of a sheet of paper, `w` wide, without the common frame that a `dialog` has. Its content begins at y 118. */
export function sheetHead(sign: string, title: string, w: number): Box[] {
  return [seal(sign, 48, { x: 36, y: 30 }), text('', title, { style: 'dialog', x: 100, y: 32 }), rule(w - 72, { x: 36, y: 94 })]
}

/** The close button of such a sheet. */
export function closeMark(name = 'btnClose'): Box {
  return markButton(name, 'close', { at: 'top-right', x: -18, y: 18 })
}
