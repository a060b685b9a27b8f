/** The five elements as the gym's screens show them. */
import type { Box, Place } from '../kit/index'
import { drawing, ELEMENTS, face, theme } from '../kit/index'
import { lettering } from '../kit/lettering'
import { disc } from '../kit/svg'

/** The elements' numbers. */
export const FIVE = [1, 2, 3, 4, 5]

/** For buttons that only tell something: a touch makes no sound. */
export const TOLD = { as: 'button', options: { sound: '' } } as const

/** Round, with the element's character. */
export function elementBadge(element: number, size: number, place: Place = {}): Box {
  const { name, light, main } = ELEMENTS[element - 1]
  const r = size / 2
  const drawn = disc(r, r, r, `${light} > ${main}`, { line: theme.night[0], width: 2 }) + lettering(name, size * 0.6, r, size * 0.72, '#24140C')
  return face(drawing(size, size, drawn, { name: `element.${element}.${size}` }), place)
}
