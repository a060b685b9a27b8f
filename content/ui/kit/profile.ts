/** What the player's card, the profile and the title screens have in common. */

import { dotPlace } from './cells'
import { holder } from './parts'
import { drawing, face } from './pictures'
import { disc, path } from './svg'
import type { Box, Place, WordStyle } from './types'
import { text } from './words'

const stroke = { line: '#FFFFFF', width: 2.2 }
const SEXES = [
  drawing(28, 28, disc(14, 14, 14, '#4E9DE6') + disc(12, 16, 6, 'none', stroke) + path('M15.5 12.5L20.5 7.5M16 7.5H20.5V12', 'none', stroke)),
  drawing(28, 28, disc(14, 14, 14, '#EC5C96') + disc(14, 11, 6, 'none', stroke) + path('M14 16V24M10.5 20.5H17.5', 'none', stroke)),
]

/** For pages 1 and 2 of that controller; page 0 is for players who have not said. */
export function sexSigns(controller: string, place: Place = {}): Box[] {
  return SEXES.map((sign, i) => face(sign, { ...place, show: { ...place.show, [controller]: i + 1 } }))
}

/** A title's level, in marks of three kinds. */
export function levelMarks(name: string, style: WordStyle): Box {
  return text(name, '', { font: 'ui://commui/TitleMarksFnt', size: 28, color: '#FFFFFF', h: 38, align: 'center', ...style })
}

export const TITLE_PLATE = { w: 200, h: 48 }

/** Two holders, one above the other: a title's name and the plate behind it. */
export function titlePlate(name: string, ground: string, place: Place): Box[] {
  return [ground, name].map((child) => holder(child, TITLE_PLATE.w, TITLE_PLATE.h, place))
}

/** Takes a red dot on the icon of a tab at the side. */
export function sideTabDot(name = 'redDotBox'): Box {
  return dotPlace(37, 6, name)
}

/** Takes a red dot behind the words of a top tab that wide. */
export function topTabDot(width: number): Box {
  return dotPlace(width - 32, -1)
}
