/*
 * Builds one part from a plate, a sign and two texts, with touches passing through its empty
 * space.
 */
import { plate } from './hud'
import { part } from './parts'
import { icon } from './pictures'
import type { Box, Place } from './types'
import { text } from './words'

export type Lesson = [sign: string, title: string, words: string]

/** A sign, a heading and a few lines, on a plate. */
export function lessonCard([sign, title, words]: Lesson, place: Place & Box): Box {
  // At w 400 both texts start at 70 and are 320 wide, leaving 10 free on the right.
  const { w, h } = place
  return part(
    '',
    { ...place, opaque: false },
    plate({ w, h }),
    icon(sign, 44, undefined, { at: 'left', x: 14 }),
    text('', title, { style: 'label', x: 70, y: 8, w: w - 80, color: 'accent' }),
    text('', words, { style: 'hint', x: 70, y: 38, w: w - 80, h: h - 42, color: 'main' }),
  )
}
