/** Things in the bag that differ in what they are for and how much they are worth, which their pictures therefore tell. */
import { drawIcon } from './iconArt'
import { lettering } from './lettering'
import { clipped, disc, path } from './svg'
import { theme } from './theme'

/** Light, main and deep colour. */
type Colors = readonly [string, string, string]
/**
 * A coupon runs from light to main on its body and from main to deep on its stub; a book has the
 * first pair on its cover and plain deep on its spine.
 */
const jade: Colors = ['#9CEBC4', '#3FBF8C', '#1F7857']
const plum: Colors = ['#FFB3D0', '#EC5C96', '#9B2F5F']
const lake: Colors = ['#B5DFFF', '#4FA3EA', '#2767A8']
const violet: Colors = ['#DCC6FF', '#A672F2', '#5F3AA6']
const gold: Colors = ['#FFDE9A', '#F0A13C', '#9C6420']
const ember: Colors = ['#FFC4A0', '#F27A4A', '#9A452A']
const INK = '#171B33'

/** What a coupon is for, and its worth. */
const COUPONS: Record<string, [sign: string, worth: string, colors: Colors]> = {
  couponMoney: ['money', '10', gold],
  couponRole: ['role', '100', ember],
  couponSkin: ['skin', '20', gold],
  toolTicket1: ['bag', '一', jade],
  toolTicket5: ['bag', '五', jade],
  curseTicket1: ['curse', '一', plum],
  curseTicket5: ['curse', '五', plum],
  artTicket1: ['skill', '一', lake],
  artTicket5: ['skill', '五', lake],
  darkArtTicket1: ['ghost', '一', violet],
  darkArtTicket5: ['ghost', '五', violet],
}
const CHARMS: Record<string, [numeral: string, color: string]> = { charm6: ['六', '#B9382A'], charm4: ['四', '#B9382A'], charm3: ['三', '#3A478F'] }
const BOOKS: Record<string, [numeral: string, colors: Colors]> = { bookLow: ['初', jade], bookMiddle: ['中', lake], bookHigh: ['高', violet] }

/** The stub at the right has the worth. */
function coupon([sign, value, [light, main, deep]]: (typeof COUPONS)[string]): string {
  // The arc from 61 to 49 turns against the corner arcs, which makes it a notch. The stub mirrors
  // it at x 103, and both shapes meet at x 66, where the dashes run.
  const body = path('M12 25H66V85H12A5 5 0 0 1 7 80V61A6 6 0 0 0 7 49V30A5 5 0 0 1 12 25Z', `${light} > ${main}`)
  const stub = path('M66 25H98A5 5 0 0 1 103 30V49A6 6 0 0 0 103 61V80A5 5 0 0 1 98 85H66Z', `${main} > ${deep}`)
  const tear = path('M66 28V84', 'none', { line: theme.paper[0], width: 2.5, more: 'stroke-dasharray="4 4"' })
  // Longer worths get smaller type to fit the stub: "一" 26, "10" 23, "100" 17. The height passed
  // on shrinks with it, from about 58.7 to 55.7, so that short and long worths look centred alike.
  const size = value.length > 2 ? 17 : value.length > 1 ? 23 : 26
  return `<g transform="rotate(-9 55 55)">${body}${stub}${tear}${drawIcon(sign, 16, 33, 44, INK)}${lettering(value, size, 83, 50 + size / 3, '#FFFDF4')}</g>`
}

function charm([numeral, color]: (typeof CHARMS)[string]): string {
  const strip = path('M34 12H76V96L65 90L55 98L45 90L34 96Z', '#FBF0D8 > #E0B766')
  const edge = path('M39 17H71V86', 'none', { line: '#B98A3E', width: 1.5 })
  const strokes = path('M44 58H66M55 52V82M47 68H63', 'none', { line: color, width: 3.5, more: 'stroke-linecap="round"' })
  return `<g transform="rotate(6 55 55)">${strip}${edge}${lettering(numeral, 28, 55, 45, color)}${strokes}</g>`
}

function book([numeral, [light, main, deep]]: (typeof BOOKS)[string]): string {
  // Drawn first and reaching 6 units past the cover at the right and below, so only that rim of
  // the pages shows.
  const pages = path('M30 18H82A4 4 0 0 1 86 22V96H34Z', '#FFF9EA > #DCC596')
  const cover = path('M28 12H76A4 4 0 0 1 80 16V90H28A5 5 0 0 1 23 85V17A5 5 0 0 1 28 12Z', `${light} > ${main}`)
  const spine = path('M28 12H33V90H28A5 5 0 0 1 23 85V17A5 5 0 0 1 28 12Z', deep)
  const label = path('M41 21H72V57H41Z', theme.paper[0])
  const lines = path('M42 67H71M42 76H71', 'none', { line: theme.paper[0], width: 3.5, more: 'stroke-linecap="round"' })
  return `<g transform="rotate(5 55 55)">${pages}${cover}${spine}${label}${lettering(numeral, 26, 56.5, 48, INK)}${lines}</g>`
}

/**
 * Serves both as the clip and as the drawn edge. The cracks end on five of its corners, so they
 * have to move with it.
 */
const SHARD = 'M30 18L62 10L94 34L88 62L97 78L66 98L42 88L16 92L20 58L12 40Z'

/** A piece of the thing itself, which lies under the cracks. */
function shard(thing: string): string {
  const cracks = path('M94 34L70 42L62 10M70 42L66 98M70 42L20 58', 'none', { line: '#FFFDF4', width: 2, lineAlpha: 0.5 })
  // Stays outside the clip, which would cut away the outer half of its 3.5 units.
  const edge = path(SHARD, 'none', { line: '#FFFDF4 > #C8B48A', width: 3.5, more: 'stroke-linejoin="round"' })
  // The disc's radius of 60 covers the whole outline, whose farthest corner, 16 92, is about 54
  // from the centre.
  return clipped('shard', SHARD, disc(55, 55, 60, '#4A5C96 > #232C56') + thing) + cracks + edge
}

/** A square of 110 units; `bust` draws the figure of a skin. */
export function drawVoucher(meaning: string, bust: (skin: number, side: number) => string): string | undefined {
  const inside = drawn(meaning, bust)
  // Without blur this is a hard copy 3 units lower. The filter sits on the group around the turned
  // drawing, so the shadow falls straight down whatever the tilt.
  const shadow = '<feDropShadow dx="0" dy="3" stdDeviation="0" flood-color="#060A16" flood-opacity="0.5"/>'
  return inside && `<filter id="below">${shadow}</filter><g filter="url(#below)">${inside}</g>`
}

function drawn(meaning: string, bust: (skin: number, side: number) => string): string | undefined {
  if (meaning in COUPONS) return coupon(COUPONS[meaning])
  if (meaning in CHARMS) return charm(CHARMS[meaning])
  if (meaning in BOOKS) return book(BOOKS[meaning])
  // "shard-skin101" gives skin "101", and "shard-money" gives thing "money". Without a match both
  // are undefined, and so is the result, which `drawVoucher` passes on without adding a shadow.
  const [, skin, thing] = /^shard-(?:skin(\d+)|(\w+))$/.exec(meaning) ?? []
  if (skin) return shard(bust(Number(skin), 110))
  return thing && shard(drawIcon(thing, 25, 25, 60, '#FFFDF4 > #F6CE8A'))
}
