/*
 * Sets the size that the tab pages share, and builds their bare frame and the sign with words that
 * shows while `state` is 0.
 */
import type { Box, Part } from '../kit/index'
import { bare, group, icon, text } from '../kit/index'

export const PAGE = { w: 1036, h: 592 }

export function tabPage(details: Part, ...boxes: Box[]): Box {
  return bare(PAGE.w, PAGE.h, details, ...boxes)
}

/** What a page says while it has nothing to list. */
export function nothingYet(sign: string, words: string, y: number): Box {
  return group(
    '',
    { y, show: { state: 0 } },
    icon(sign, 96, 'off', { x: (PAGE.w - 96) / 2, alpha: 0.5 }),
    text('', words, { color: 'dim', y: 116, w: PAGE.w, align: 'center' }),
  )
}
