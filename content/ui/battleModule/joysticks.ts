/** The stick that moves the hero, and the one that aims a skill. A stick's origin is its centre. */
import { BY_CENTRE, hudText } from '../kit/hud'
import type { Box, Place } from '../kit/index'
import { bare, button, drawing, face, glow, part, picture, theme, use } from '../kit/index'
import { disc, mark, marks, path } from '../kit/svg'

const { night, brass, lamp } = theme
/**
 * Turns about the middle of a square of 2 * r, so `r` has to be the radius of the drawing it goes
 * into.
 */
const turned = (degrees: number, r: number, markup: string) => `<g transform="rotate(${degrees} ${r} ${r})">${markup}</g>`
/**
 * Takes a radius, unlike the function of the same name for the action panels, which takes a width.
 */
const round = (r: number, markup: string) => drawing(2 * r, 2 * r, markup)

const ring = (r: number) => round(r, disc(r, r, r, night[0], { line: `${brass[0]} > ${brass[1]}`, width: 4, alpha: 0.55 }))
/**
 * One mark on the right side, its middle at 174, 96 and so 78 from the centre, is repeated in four
 * directions.
 */
const chevrons = round(96, [0, 90, 180, 270].map((degrees) => turned(degrees, 96, mark(marks.next, 163, 85, 22, brass[0]))).join(''))

function thumb(r: number): Box {
  const knob = disc(r, r, r, '#6A7BC8 > #2C396E', { line: `${brass[0]} > ${brass[2]}`, width: 3 })
  return picture('thumb', round(r, knob + disc(r, r, r * 0.62, 'none', { line: brass[0], width: 1.5, lineAlpha: 0.5 })), BY_CENTRE)
}

/** A lit piece of the rim with a tip, drawn so that it points up. */
function direction(r: number): Box {
  // The drawing reaches 16 beyond the rim on every side, which gives the tip its room.
  const c = r + 16
  // The ends of the arc, 0.5 radians to either side of straight up. For a rim of 96 they lie about
  // 45 to the side and 82 above the centre.
  const [dx, dy] = [Math.sin(0.5) * (r - 2), Math.cos(0.5) * (r - 2)]
  const arc = path(`M${c - dx} ${c - dy}A${r - 2} ${r - 2} 0 0 1 ${c + dx} ${c - dy}`, 'none', { line: lamp[1], width: 6, more: 'stroke-linecap="round"' })
  // The tip's base is at y 15, just outside the rim at 16. Because the picture is placed by its
  // centre, turning it moves the lit piece along the rim. It starts hidden.
  return picture('dir', round(c, arc + path(`M${c} 2L${c + 11} 15H${c - 11}Z`, lamp[1])), { ...BY_CENTRE, hidden: true })
}

/** A key's letter, which is lit while the key is held. */
const key = (letter: string, size: number, place: Place, ...under: Box[]) =>
  part(
    `key${letter}`,
    { ...place, w: size, h: size, as: 'check', options: { changeStateOnClick: false, sound: '' } },
    ...under,
    glow(size + 24, { at: 'center', alpha: 0.9, show: { button: 'selected' } }),
    hudText('', letter, { size: 20, at: 'center', color: brass[0], looks: { button: { selected: { color: '#FFFFFF' } } } }),
  )

/**
 * `x` and `y` are a direction of length 1, and 16 is half a key. W at 0, -1 gives -16, -88, which
 * puts its middle 72 above the centre. The condition needs the controller `c1` of MoveJoystick.
 */
const onRim = (letter: string, x: number, y: number) => key(letter, 32, { x: 72 * x - 16, y: 72 * y - 16, show: { c1: 'keys' } })

const MoveJoystick = bare(
  0,
  0,
  { opaque: false, controllers: { c1: ['touch', 'keys'] } },
  picture('bg', ring(96), BY_CENTRE),
  face(chevrons, { ...BY_CENTRE, show: { c1: 'touch' } }),
  onRim('W', 0, -1),
  onRim('A', -1, 0),
  onRim('S', 0, 1),
  onRim('D', 1, 0),
  direction(96),
  thumb(42),
)

/**
 * The button covers the whole field, so a touch counts anywhere in it and not just on the stick.
 */
const BattleMoveUI = bare(
  520,
  420,
  { opaque: false },
  use('ui', MoveJoystick, { x: 231, y: 266 }),
  // Lies above the stick, so that the letters on its rim take no touches.
  button('btn', '', { style: 'bare', w: 520, h: 420 }),
)

/**
 * Keeps the child names `bg`, `dir` and `thumb` of MoveJoystick, but has a wider rim, a smaller
 * thumb and no keys.
 */
const skillJoystick = bare(0, 0, { opaque: false }, picture('bg', ring(118), { ...BY_CENTRE, alpha: 0.7 }), direction(118), thumb(28))

/**
 * Keys of 64 in steps of 68 leave gaps of 4. Column 2 ends at 200 and row 1 at 132, which is the
 * size of KeyboardUI.
 */
const cap = (letter: string, column: number, row: number) =>
  key(letter, 64, { x: 68 * column, y: 68 * row }, face(round(32, disc(32, 32, 30, night[2], { line: brass[2], width: 2, alpha: 0.8 }))))

const KeyboardUI = bare(200, 132, { opaque: false }, cap('W', 1, 0), cap('A', 0, 1), cap('S', 1, 1), cap('D', 2, 1))

export const items = { BattleMoveUI, MoveJoystick, skillJoystick, KeyboardUI }
