/** What each row of the table "skin" looks like: its skeleton, its pictures and its item are all drawn from this. */
import type { Camp, Element, Look } from '#content/ui/kit/figures'
import { drawFigure } from '#content/ui/kit/figures'

const hero = (element: Element, robe?: string) => ({ camp: 'hero' as const, look: { element, robe } })
const ghost = (element: Element, robe?: string) => ({ camp: 'ghost' as const, look: { element, robe } })

/** A lantern has the colour of its role; roles that play alike differ in their clothes. */
export const skinLooks: Record<number, { camp: Camp; look: Look }> = {
  10101: hero('metal'),
  10102: hero('metal', '#C8322A'),
  10201: hero('wood'),
  10301: hero('water'),
  10302: hero('water', '#DCE6F8'),
  10401: hero('fire'),
  10501: hero('earth'),
  10502: hero('earth', '#B9873C'),
  10504: hero('earth', '#2E8C86'),
  10601: hero('metal', '#9CC4E4'),
  10801: hero('wood', '#7A5230'),
  10803: hero('wood', '#E9EEF2'),
  10901: hero('water', '#C9772E'),
  11001: hero('fire', '#E0568C'),
  11101: hero('earth', '#4C7A46'),
  11102: hero('earth', '#E7A3BC'),
  11201: hero('metal', '#56628D'),
  11501: hero('water', '#8E6BC8'),
  11901: hero('metal'),
  30101: ghost('fire'),
  30102: ghost('wood'),
  30201: ghost('water', '#3E9AA6'),
  30801: ghost('metal', '#2B2F4A'),
  30802: ghost('metal', '#A8323A'),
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
