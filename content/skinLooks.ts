/** What each row of the table "skin" looks like: its skeleton, its pictures and its item are all drawn from this. */
import type { Camp, Look } from '#content/ui/kit/figures'
import { drawFigure } from '#content/ui/kit/figures'

export const skinLooks: Record<number, { camp: Camp; look: Look }> = {
  1001: { camp: 'hero', look: { element: 'metal' } },
  1002: { camp: 'hero', look: { element: 'wood' } },
  1003: { camp: 'hero', look: { element: 'water' } },
  1004: { camp: 'hero', look: { element: 'fire' } },
  1005: { camp: 'hero', look: { element: 'earth' } },
  2001: { camp: 'ghost', look: { element: 'fire' } },
  1101: { camp: 'hero', look: { element: 'metal', robe: '#C8322A' } },
  1103: { camp: 'hero', look: { element: 'water', robe: '#DCE6F8' } },
  2101: { camp: 'ghost', look: { element: 'wood' } },
}

/** The square around a head and its shoulders, in the figure's units: its side and its top. */
const BUSTS = { hero: { side: 204, top: -276 }, ghost: { side: 196, top: -304 } }
const BELOW_THE_BUST = ['shadow', 'pole', 'lamp', 'wisp', 'footL', 'footR', 'tail']

/** Head and shoulders of a skin, filling a square of that size. */
export function drawBust(skinId: number, size: number): string {
  const { camp, look } = skinLooks[skinId]
  const { side, top } = BUSTS[camp]
  const figure = drawFigure(camp, { ...look, without: BELOW_THE_BUST, turns: { armF: 38, sleeveF: 38 } })
  return `<g transform="scale(${size / side}) translate(${side / 2} ${-top})">${figure}</g>`
}
