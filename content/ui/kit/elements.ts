import { drawing, face } from './pictures'
import { disc } from './svg'
import { theme } from './theme'
import type { Box, Place } from './types'
import { text } from './words'

/** In the order of their numbers, in which the ghost has to eliminate them. */
export const ELEMENTS = Object.entries(theme.element).map(([sign, [light, main, deep]], i) => ({ id: i + 1, name: '金木水火土'[i], sign, light, main, deep }))
export type ElementLook = (typeof ELEMENTS)[number]

/** A disc in the element's colours, with its name. */
export function elementBadge({ name, light, main, deep }: ElementLook, size: number, place: Place = {}): Box[] {
  const ground = drawing(size, size, disc(size / 2, size / 2, size / 2, `${light} > ${main}`, { line: deep, width: 2 }))
  return [face(ground, place), text('', name, { ...place, style: 'heading', size: Math.round(size * 0.55), w: size, h: size, align: 'center', color: deep })]
}
