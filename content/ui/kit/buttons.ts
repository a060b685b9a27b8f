/*
 * Each function here returns a box whose size is known at once, while its component is built later
 * by a callback, when the book, the path and the ground around the button are known. `button`
 * settles sizes and faces up front and leaves colours that depend on the ground, the icon check
 * and the sound's address to that callback. Every label is a text named `title`, and a part may
 * bring its own in its place, which works only because parts are listed before the default words.
 * Apart from the `bare` style, all buttons share the motion in `pressing`.
 */
import type { Picture } from './Book'
import { row } from './flow'
import { iconBody } from './iconArt'
import { textWidth } from './measure'
import { steps } from './motion'
import type { ComponentPiece, Extras } from './parts'
import { buildComponent, componentPiece } from './parts'
import { face, icon } from './pictures'
import type { Area, Piece, Sheet } from './Sheet'
import { buttonFace, buttonFaces, buttonShade, disabledLabel, discFace, discShade } from './surfaces'
import { mark, marks, svg } from './svg'
import { theme } from './theme'
import type { Box, Page, Part, Place } from './types'
import { checkFits, outlined, typeOf } from './words'

export interface ButtonStyle extends Place {
  /**
   * `link` and `bare` have no drawn face, so their size and label colour come from other rules in
   * `button`.
   */
  style?: 'primary' | 'plain' | 'danger' | 'link' | 'bare'
  icon?: string
  /** That of the label unless given. */
  iconColor?: string
  /** Turns a controller of the part around it to that page. */
  link?: [string, Page]
  sound?: string
  /**
   * Listed before the label. If one of them is named `title`, the usual label and its icon are
   * left out.
   */
  parts?: Box[]
  controllers?: Part['controllers']
  /** Size of the label. */
  size?: number
  /** Size of the drawn button, where more than that takes touches. */
  drawn?: { w: number; h: number }
  /** A drawn mark in place of words. */
  mark?: keyof typeof marks
}

/**
 * Each is a pair: the position of the last key, and the ease that leads to it.
 */
const { press, release } = theme.motion

/** Pressed, a button shrinks about its centre, and comes back. */
export const pressing: Extras = {
  transitions: {
    press: steps({
      '': [
        [0, { scale: 1 }],
        [press[0], { scale: 0.96, ease: press[1] }],
      ],
    }),
    release: steps({
      '': [
        [0, { scale: 0.96 }],
        [release[0], { scale: 1, ease: release[1] }],
      ],
    }),
  },
  actions: [
    { page: '1', play: 'press' },
    { page: '0', play: 'release' },
  ],
  pivot: [0.5, 0.5],
}

/** Tint of a pressed face. */
export const PRESSED = '#C7C5C4'

/**
 * Follows the button's height: 88 gives 36, the usual 64 gives 26, and 44 gives 22.
 */
const labelSize = (h: number) => (h >= 80 ? 36 : h >= 60 ? 26 : 22)

/** The words of a button: they give way when code writes longer ones. */
function label(words: string, size: number, color: string, place: Place): Box {
  const type = typeOf('heading', size)
  // Without a given width the box takes the measured width of the words. Such a label neither
  // shrinks nor is checked for fit, which suits a live row beside an icon.
  const free = place.w === undefined
  const box = { w: place.w ?? textWidth(words, size), h: place.h ?? type.line }
  return {
    ...box,
    place,
    write(sheet, area) {
      // Only a fixed width can be too narrow for the words that are written here. Longer ones that
      // code sets later are handled by `shrink` below.
      if (!free) checkFits(sheet, 'title', words, type, box.w, box.h)
      const set = { font: type.font, fontSize: size, align: free ? undefined : 'center', verticalAlign: 'middle' }
      sheet.add(place, box, area, { is: 'text', name: 'title', color, set: { ...set, autoSize: free ? undefined : 'shrink' } })
    },
  } as Piece
}

function markPicture(sign: keyof typeof marks): Picture {
  // The sign alone is enough for the name, since size and colour are the same for every mark.
  return { kind: 'picture', name: `mark.${sign}`, svg: svg(28, 28, mark(marks[sign], 0, 0, 28, theme.paper[1])), w: 28, h: 28 }
}

function faceBoxes(style: keyof typeof buttonFaces, h: number, place: Place): Box[] {
  // The shade shows only on the page `up`, so a pressed button loses it. Pressing tints the usual
  // face, while the disabled one is a picture of its own.
  return [
    face(buttonShade(style), { ...place, show: { button: 'up' } }),
    face(buttonFace(style, h), { ...place, show: { button: ['up', 'down'] }, looks: { button: { down: { color: PRESSED } } } }),
    face(buttonFace('disabled', h), { ...place, show: { button: 'disabled' } }),
  ]
}

export function button(name: string, title: string, style: ButtonStyle = {}): Box {
  const { style: kind = 'plain' } = style
  const drawn = kind in buttonFaces ? (kind as keyof typeof buttonFaces) : null
  const parts = [...(style.parts ?? []), ...(style.mark ? [face(markPicture(style.mark), { at: 'center' })] : [])]
  const h = style.h ?? (drawn ? 64 : 44)
  const size = style.size ?? (kind === 'link' ? 20 : labelSize(h))
  // A label of size 26 gets an icon of 33, as 32.5 is rounded up. With the gap of 10 it adds 43 to
  // the needed width.
  const iconSize = Math.round(size * 1.25)
  const needed = textWidth(title, size) + (style.icon ? iconSize + 10 : 0)
  // With a face, words of 100 units make a button of 148, and words of 60 would make 108, so 128
  // is used. Without a face there are only 8 units to spare.
  const w = style.w ?? (drawn ? Math.max(128, needed + 48) : needed + 8)
  const extras: Extras = kind === 'bare' ? {} : pressing

  // The component keeps `w` and `h` for touches. Only the faces and the label's room follow the
  // smaller drawn size.
  const seen = style.drawn ?? { w, h }
  const faces = drawn ? faceBoxes(drawn, seen.h, style.drawn ? { at: 'center', ...seen } : { at: 'fill' }) : []

  const build: ComponentPiece['component'] = (book, path, ground) => {
    // Without a face the words lie directly on what is behind them, so they are ink on paper and
    // brass elsewhere.
    const color = drawn ? buttonFaces[drawn].label : ground === 'paper' ? theme.ink[1] : theme.brass[1]
    const looks = kind === 'bare' ? undefined : { button: { disabled: { color: disabledLabel } } }
    // Beside an icon the label stays free and the row centres both. Alone it gets a fixed box, 12
    // units narrower than the drawn face, so that long words shrink before they touch its edge.
    const words = style.icon
      ? row({ at: 'center', y: -1, gap: 10, live: true }, icon(style.icon, iconSize, style.iconColor ?? color, { looks }), label(title, size, color, { looks }))
      : label(title, size, color, { at: 'center', y: -1, w: drawn ? seen.w - 12 : w, h: Math.min(seen.h, typeOf('heading', size).line + 4), looks })
    const boxes = [...faces, ...parts, ...(style.mark || (kind === 'bare' && !title) ? [] : [defaultTitle(words)])]
    if (style.icon && !iconBody(style.icon)) book.fail(path, `unknown icon "${style.icon}"`)
    const options = style.sound ? { sound: `ui://${style.sound.includes('/') ? style.sound : `${book.name}/${style.sound}`}` } : undefined
    return buildComponent(book, path, { as: 'button', controllers: style.controllers, options }, { w, h }, boxes, ground, extras)
  }
  return componentPiece(name, style, { w, h }, build, (sheet) => ({ title: title || undefined, ...linked(sheet, style.link) }))
}

/** The words, unless the button's parts contain a title of their own. */
function defaultTitle(words: Box): Box {
  // The question is asked while writing, not while building the list, so this box has to come
  // after the parts. When a title is there already, the whole row is skipped, icon included.
  return { ...words, write: (sheet: Sheet, area: Area) => !sheet.has('title') && (words as Piece).write(sheet, area) } as Piece
}

/** A button that turns a controller of the part around it. */
export function linked(sheet: Sheet, link?: [string, Page]): Record<string, unknown> | undefined {
  // The page is looked up in the sheet that holds the button, because the controller belongs to
  // that part and not to the button's own component.
  return link && { link: [link[0], sheet.pageId(...link)] }
}

/** Round, with its name below if it has one: the HUD and its activities. */
export function iconButton(name: string, sign: string, title: string, place: Place & Pick<ButtonStyle, 'parts'> = {}): Box {
  // With a title, 92 is the 66 units above the words plus their line of 26. Without one, the disc
  // of 64 is all there is.
  const size = { w: place.w ?? (title ? 80 : 64), h: place.h ?? (title ? 92 : 64) }
  const usual = discFace('disc', 32, `${theme.night[4]} > #161E40`, `${theme.brass[0]} > ${theme.brass[3]}`, theme.line.control)
  const barred = discFace('disc.disabled', 32, '#39446B > #2B3457', theme.state.barred, theme.line.control)
  const build: ComponentPiece['component'] = (book, path, ground) => {
    const type = typeOf('label', 18)
    const words: Piece = {
      w: size.w,
      h: 26,
      place: { x: 0, y: 66, w: size.w, h: 26 },
      write(sheet, area) {
        checkFits(sheet, 'title', title, type, size.w, 26)
        const set = { font: type.font, fontSize: 18, bold: true, align: 'center', verticalAlign: 'middle', autoSize: 'shrink', ...outlined() }
        sheet.add(this.place, this, area, { is: 'text', name: 'title', color: theme.words.main, set })
      },
    }
    return buildComponent(
      book,
      path,
      { as: 'button' },
      size,
      [
        face(discShade, { at: 'top', w: 64, h: 64, show: { button: 'up' } }),
        face(usual, { at: 'top', show: { button: ['up', 'down'] }, looks: { button: { down: { color: PRESSED } } } }),
        face(barred, { at: 'top', show: { button: 'disabled' } }),
        icon(sign, 38, undefined, { at: 'top', y: 13, looks: { button: { disabled: { alpha: 0.5 } } } }),
        ...(title ? [words] : []),
        ...(place.parts ?? []),
      ],
      ground,
      pressing,
    )
  }
  return componentPiece(name, place, size, build, () => ({ title: title || undefined }))
}

/** A button that consists of the given boxes. */
export function tile(name: string, details: Part & Box, ...boxes: Box[]): Box {
  const size = { w: details.w, h: details.h }
  // `details` is spread last, so an `as` given there replaces `button`. It serves as the place as
  // well.
  return componentPiece(name, details, size, (book, path, ground) => buildComponent(book, path, { as: 'button', ...details }, size, boxes, ground, pressing))
}

/** Back and close: a mark in a circle, touched on 72 units. */
export function markButton(name: string, sign: 'back' | 'close', place: Place = {}): Box {
  const r = sign === 'back' ? 28 : 26
  // Starting at `r - 14` centres the mark of 28 in the disc: with a radius of 28 it reaches from
  // 14 to 42 of 56.
  const drawnMark = mark(marks[sign], r - 14, r - 14, 28, theme.paper[1])
  const drawn = discFace(`disc.${sign}`, r, `${theme.night[4]} > #161E40`, `${theme.brass[0]} > ${theme.brass[2]}`, 3, drawnMark)
  return componentPiece(name, place, { w: 72, h: 72 }, (book, path, ground) =>
    buildComponent(
      book,
      path,
      { as: 'button' },
      { w: 72, h: 72 },
      [
        face(discShade, { at: 'center', w: 2 * r, h: 2 * r, show: { button: 'up' } }),
        face(drawn, { at: 'center', looks: { button: { down: { color: PRESSED }, disabled: { alpha: 0.5 } } } }),
      ],
      ground,
      pressing,
    ),
  )
}
