/** Decorations that the table "frame" names: each is a package of its own, loaded while somebody wears it. */
import { anybody, bustOf } from '#content/skinLooks'
import { drawIcon } from './kit/iconArt'
import type { Box } from './kit/index'
import { bare, drawing, face, holder, theme, uiPackage } from './kit/index'
import { scroll } from './kit/scrolls'
import { rounded } from './kit/signs'
import { box, disc, path, softDisc } from './kit/svg'

const { brass, lamp, night, seal } = theme

function decoration(name: string, item: Box): void {
  uiPackage(name, { [name]: item }, { bundle: 'frameUi', folder: name })
}

// Frames of avatars

const SIDE = 84
const RADIUS = 15
/** Space around the avatar for ornaments. */
const OVER = 10

/** The player's picture covers it; previews have none. */
const ground = drawing(SIDE, SIDE, rounded(SIDE, RADIUS, box(0, 0, SIDE, SIDE, 0, night[3]) + bustOf(anybody, SIDE)))

function headFrame(line: string, ornament = ''): Box {
  const drawn = `<g transform="translate(${OVER} ${OVER})">${box(0, 0, SIDE, SIDE, RADIUS, 'none', { line, width: 5 })}${ornament}</g>`
  const frame = drawing(SIDE + 2 * OVER, SIDE + 2 * OVER, drawn, { over: [OVER, OVER, OVER, OVER] })
  return bare(SIDE, SIDE, { opaque: false }, face(ground), holder('box', SIDE - 9, SIDE - 9, { at: 'center' }), face(frame))
}

decoration('HeadBrass', headFrame(`${brass[1]} > ${brass[3]}`))
decoration('HeadLantern', headFrame(seal.join(' > '), softDisc(74, 70, 20, 22, lamp[1]) + drawIcon('asian-lantern', 58, 54, 34, `${lamp[0]} > ${lamp[2]}`)))
/** On a piece of night sky. A ball would look like a red dot without its colour. */
const crescent =
  softDisc(74, 10, 23, 23, '#9DB4EE') + disc(74, 10, 16, night[1]) + path('M72.5 -0.9A11 11 0 1 0 84.9 11.5A8.8 8.8 0 1 1 72.5 -0.9Z', '#FDFBEF > #D5DDF2')
decoration('HeadMoon', headFrame('#F4F7FF > #8FA2D6', crescent))

// Bubbles: both dark, as words come in light colours

function bubble(fill: string, line: string): Box {
  const drawn = drawing(48, 48, box(0, 0, 48, 48, 14, fill, { line, width: 2 }), { slice: [16, 16, 16, 16] })
  return bare(200, 56, { opaque: false }, face(drawn, { at: 'fill' }))
}

decoration('BubbleNight', bubble(night[3], night[5]))
decoration('BubbleLantern', bubble('#5A2420', lamp[1]))

// Battles and the profile show a scroll's picture; this is for the pass, which shows every decoration as a package

decoration('duskScroll', bare(168, 168, { opaque: false }, face(scroll('duskScroll', 168), { at: 'fill' })))
