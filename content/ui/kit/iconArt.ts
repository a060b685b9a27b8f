import { createRequire } from 'node:module'
import { icons } from './icons'
import { svg } from './svg'
import { theme } from './theme'

/** A Chinese coin: the set has only western ones. */
const COIN =
  '<path fill="currentColor" fill-rule="evenodd" d="M256 16a240 240 0 1 0 0 480a240 240 0 1 0 0-480zM256 62a194 194 0 1 1 0 388a194 194 0 1 1 0-388zM256 88a168 168 0 1 0 0 336a168 168 0 1 0 0-336zM184 184h144v144h-144z"/>'

/** A list that is done in parts: the set's one is half as large as other icons, with thin lines. */
const CHECKLIST =
  '<path fill="none" stroke="currentColor" stroke-width="46" stroke-linecap="round" stroke-linejoin="round" d="M40 104l40 42l66-86M222 108H470M40 256l40 42l66-86M222 260H470M222 412H470M60 412H110"/>'
const OWN: Record<string, string> = { 'coin-square': COIN, checklist: CHECKLIST }

interface IconSet {
  icons: Record<string, { body: string }>
  aliases?: Record<string, { parent: string }>
}
let set: IconSet | undefined

/** The shapes of an icon by its meaning here or its name in the set, 512 units square; `null` for an unknown one. */
export function iconBody(id: string): string | null {
  const name = (icons as Record<string, string>)[id] ?? id
  if (OWN[name]) return OWN[name]
  set ??= createRequire(import.meta.url)('@iconify-json/game-icons/icons.json') as IconSet
  return set.icons[set.aliases?.[name]?.parent ?? name]?.body ?? null
}

/** From this size up an icon shines like brass and has a dark copy below. */
const LARGE = 30
const BRASS = `${theme.paper[0]} > ${theme.brass[1]}`

/** An icon as part of a drawing. The dagger lies across its box; standing up it is a sign of its own. */
export function drawIcon(id: string, x: number, y: number, size: number, fill: string, turn = 0): string {
  const body = iconBody(id) ?? ''
  const [from, to = from] = fill.split(' > ')
  const key = `i${fill.replace(/\W/g, '')}`
  const gradient = `<linearGradient id="${key}" gradientUnits="userSpaceOnUse" x1="0" y1="0" x2="0" y2="512"${turn ? ` gradientTransform="rotate(${-turn} 256 256)"` : ''}><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>`
  const rotate = turn ? ` rotate(${turn} 256 256)` : ''
  return `${gradient}<g transform="translate(${x} ${y}) scale(${size / 512})${rotate}">${body.replaceAll('currentColor', `url(#${key})`)}</g>`
}

export function iconWithShade(id: string, x: number, y: number, size: number, fill = BRASS, shade = 2): string {
  return drawIcon(id, x, y + shade, size, theme.night[0]).replace('<g ', '<g opacity="0.55" ') + drawIcon(id, x, y, size, fill)
}

/** The picture of an icon: small and one-coloured ones are white, to be tinted. */
export function iconPicture(id: string, size: number, color?: string): { svg: string; tinted: boolean; h: number } {
  const fill = color?.includes(' > ') ? color : undefined
  if (!fill && (color || size < LARGE)) return { svg: svg(size, size, drawIcon(id, 0, 0, size, '#FFFFFF')), tinted: true, h: size }
  return { svg: svg(size, size + 2, iconWithShade(id, 0, 0, size, fill)), tinted: false, h: size + 2 }
}
