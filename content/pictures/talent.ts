/** The four layers of a talent's emblem, in the colour of each level. */

import type { Picture } from '#content/ui/kit/Book'
import { sheet, sign } from '#content/ui/kit/signs'
import { disc, softDisc } from '#content/ui/kit/svg'
import { theme } from '#content/ui/kit/theme'

/** By `talentType`, from 1. */
const SIGNS = ['dash', 'candle', 'sense']
const SIZE = 88
const MIDDLE = SIZE / 2

const all: Record<string, Picture> = {}
// The level picks the colour from `theme.quality` and also ends each key, so the theme needs
// colours at 1 to 5.
for (let level = 1; level <= 5; level++) {
  const color = theme.quality[level]
  all[`circleBg${level}`] = sheet(SIZE, SIZE, disc(MIDDLE, MIDDLE, 43, 'none', { line: color, width: 3, more: 'stroke-dasharray="12 9.7"' }))
  all[`bottomBg${level}`] = sheet(SIZE, SIZE, disc(MIDDLE, MIDDLE, 35, '#1A2347') + softDisc(MIDDLE, MIDDLE, 35, 35, color, 0.7))
  all[`frame${level}`] = sheet(SIZE, SIZE, disc(MIDDLE, MIDDLE, 36, 'none', { line: color, width: 3 }))
  // Positions count from 0 but talent types from 1: "dash" at level 3 becomes `talent_1_3`. At 42
  // the sign fits inside the disc of radius 35, as its corners lie about 30 from the middle.
  for (const [i, name] of SIGNS.entries()) all[`talent_${i + 1}_${level}`] = sign(`${name}_${level}`, 42)
}

export default all
