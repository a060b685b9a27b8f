/** What each row of the table "skin" looks like: its skeleton, its pictures and its item are all drawn from this. */
import { ContentError } from '#content/ui/kit/ContentError'
import type { Look } from '#content/ui/kit/figures'
import { drawFigure, isLight } from '#content/ui/kit/figures'
import { box } from '#content/ui/kit/svg'
import { costumes } from './cast/costumes'
import { ghosts } from './cast/ghosts'
import { humans } from './cast/humans'

/** The first skin of each role is the role as it is known. */
const known = [
  ...Object.entries(humans).map(([role, look]): [number, Look] => [Number(role) * 100 + 1, { camp: 'hero', ...look }]),
  ...Object.entries(ghosts).map(([role, look]): [number, Look] => [Number(role) * 100 + 1, { camp: 'ghost', ...look }]),
]

function dressed(look: Look, costume: Partial<Look>): Look {
  return { ...look, ...costume, parts: { ...look.parts, ...costume.parts }, over: { ...look.over, ...costume.over } }
}

const firstLooks: Record<number, Look> = Object.fromEntries(known)
const others = Object.entries(costumes).map(([skin, costume]) => [skin, dressed(lookIn(firstLooks, Math.floor(Number(skin) / 100) * 100 + 1), costume)])

export const skinLooks: Record<number, Look> = { ...firstLooks, ...Object.fromEntries(others) }

export const lookOf = (skinId: number): Look => lookIn(skinLooks, skinId)

function lookIn(looks: Record<number, Look>, skinId: number): Look {
  const look = looks[skinId]
  if (!look) throw new ContentError(`content/cast/: skin "${skinId}" has no look`)
  return look
}

/** A lantern without a name: a statue, an empty seat. */
export const anybody: Look = { camp: 'hero', paper: ['#FFE9D2', '#D9A878', '#6B4A32'], cloth: ['#DCC596', '#98A4C8', '#2A335F'] }

/** The square around a head and its shoulders, in the figure's units: its side and its top. */
const BUSTS = { hero: { side: 224, top: -296 }, ghost: { side: 218, top: -318 } }
const BELOW_THE_BUST = ['shadow', 'pole', 'lamp', 'wisp', 'footL', 'footR', 'tail']

/** Head and shoulders of a skin, filling a square of that size. `hasGround`: else light around the head is left out, because it would end at the square's edges. */
export function drawBust(skinId: number, size: number, hasGround = false): string {
  return bustOf(hasGround ? lookOf(skinId) : withoutHalo(lookOf(skinId)), size)
}

export function bustOf(look: Look, size: number): string {
  const { side, top } = BUSTS[look.camp]
  const figure = drawFigure(look, { without: BELOW_THE_BUST, turns: { armF: 38, sleeveF: 38 } })
  return `<g transform="scale(${size / side}) translate(${side / 2} ${-top})">${figure}</g>`
}

function withoutHalo(look: Look): Look {
  const head = look.under?.head?.filter((shape) => !isLight(shape))
  return head ? { ...look, under: { ...look.under, head } } : look
}

/** The same on a ground of its own. */
export function drawPortrait(skinId: number, size: number): string {
  const { camp, paper } = lookOf(skinId)
  return box(0, 0, size, size, 0, camp === 'ghost' ? '#353E62 > #1A2142' : paper[2]) + drawBust(skinId, size, true)
}
