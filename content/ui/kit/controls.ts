/** Tick boxes, switches, tabs, sliders, bars, inputs and lists. */

import type { ObjectData, ScrollData } from '#platform/ui/format'
import type { Picture } from './Book'
import { linked } from './buttons'
import { redDot } from './cells'
import { column, row, surface } from './flow'
import { textWidth } from './measure'
import { buildComponent, componentPiece, SELECTED, scrolling, UNSELECTED } from './parts'
import { face, icon as iconOf, picture } from './pictures'
import type { Piece } from './Sheet'
import { trackAndBar } from './standard'
import type { barFills } from './surfaces'
import { buttonFace, plainFace, slipFace, wellFace } from './surfaces'
import { box, mark, marks, svg } from './svg'
import { theme } from './theme'
import type { Box, Flow, Ground, Motion, Place, WordStyle } from './types'
import { text } from './words'

/** A small drawing with a name of its own. */
function small(name: string, w: number, h: number, inside: string): Picture {
  // Width and height go in twice, into the drawing and into the picture's own fields, so callers
  // that add a slice can rely on w and h being the drawn size.
  return { kind: 'picture', name, svg: svg(w, h, inside), w, h }
}

const { lamp, brass, night } = theme
/**
 * The keys are the two grounds, because tickBox picks the drawing by ground. On night the box lets
 * half of what lies behind through; on paper it is opaque.
 */
const emptyBoxes = {
  night: small('tick.off', 36, 36, box(0, 0, 36, 36, 9, night[1], { line: brass[2], width: 2.5, alpha: 0.5 })),
  paper: small('tick.off.paper', 36, 36, box(0, 0, 36, 36, 9, '#FFFCF2', { line: brass[2], width: 2.5 })),
}
const tickedBox = small(
  'tick.on',
  36,
  36,
  box(0, 0, 36, 36, 9, '#FFE29A > #F39A3C', { line: '#C56A1E', width: 2.5 }) + mark(marks.tick, 7, 7, 22, theme.inkOnLamp, 4.4),
)

/** The box alone, for parts that are a "check", or that tell by pages of their own when it is empty and when it is ticked. */
export function tickBox(ground: Ground, empty: Place['show'] = UNSELECTED, ticked: Place['show'] = SELECTED): Box[] {
  // Both drawings stand on the same spot, and only the show settings decide which one is seen.
  // Callers who pass their own pages must therefore give two that exclude each other. The order
  // counts too: check cuts its list of children by number and expects exactly these two first.
  return [face(emptyBoxes[ground], { at: 'left', show: empty }), face(tickedBox, { at: 'left', show: ticked })]
}

/** A tick box; its words belong to the touch area. */
export function check(name: string, title: string, place: Place & { on?: Ground } = {}): Box {
  const size = 20
  const words = textWidth(title, size)
  // The drawing takes 36 units, the gap 10, and the measured words the rest. Words 80 wide give
  // 126 in all, and the text then starts at 46 with 80 left for it. Without a title the width is
  // 36. The height of 64 is more than the drawing needs, which makes the touch area taller than
  // the box.
  const box = { w: place.w ?? 36 + (title ? 10 + words : 0), h: place.h ?? 64 }
  // The text child is built empty, and the last callback hands over the title apart from it. With
  // an empty title the slice drops the text child altogether, and no title is handed over.
  return componentPiece(
    name,
    place,
    box,
    (book, path, ground) =>
      buildComponent(
        book,
        path,
        { as: 'check', on: place.on },
        box,
        [...tickBox(place.on ?? ground), text('title', '', { at: 'left', x: 46, w: box.w - 46, size })].slice(0, title ? 3 : 2),
        ground,
      ),
    () => (title ? { title } : undefined),
  )
}

/**
 * The track is 72 by 40 and the disc has a radius of 14, so x is the disc's middle. At 20 its left
 * edge lies at 6, at 52 its right edge lies at 66: the same 6 units from either end.
 */
const knob = (name: string, x: number, fill: string, line: string, disc: string) =>
  small(name, 72, 40, `${box(0, 0, 72, 40, 20, fill, { line, width: 2.5 })}<circle cx="${x}" cy="20" r="14" fill="${disc}"/>`)

export function toggle(name: string, place: Place = {}): Box {
  const size = { w: 72, h: 64 }
  // One object serves both drawings. The off drawing meets its disabled page at 0.4, the on
  // drawing meets selectedDisabled at 0.6, so a disabled switch still tells which way it stands.
  const looks = { button: { disabled: { alpha: 0.4, gray: true }, selectedDisabled: { alpha: 0.6, gray: true } } }
  const states = (ground: Ground) => [
    face(knob('switch.off', 20, night[1], night[5], '#98A4C8'), { at: 'center', show: UNSELECTED, looks }),
    face(knob('switch.on', 52, '#FFE29A > #F39A3C', ground === 'paper' ? '#C56A1E' : '#FFE9B8', theme.paper[0]), { at: 'center', show: SELECTED, looks }),
  ]
  return componentPiece(name, place, size, (book, path, ground) => buildComponent(book, path, { as: 'check' }, size, states(ground), ground))
}

/** Opaque, because paper would shine through the usual well and turn it grey. */
const solidWell: Picture = { ...small('well.solid', 48, 64, box(0, 0, 48, 64, 16, `${night[2]} > ${night[3]}`)), slice: [20, 0, 20, 0] }

interface TabStyle extends Flow {
  /** Child name → icon, for tabs at the side. */
  icons?: Record<string, string>
  /** The page of the first tab; 0 unless given. */
  firstPage?: number
  /** Tabs at the side that have a red dot on page 1 of a controller "badgeType". */
  badged?: string[]
}

/** Tabs that turn a controller, one page each: in a line on a well, or with icons down the side. */
export function tabs(controller: string, names: Record<string, string>, flow: TabStyle = {}): Box {
  const entries = Object.entries(names)
  // Gives back a function, because the link can be made only once there is a sheet to write on.
  // The page follows the order of the names: with firstPage 2 the third tab turns the controller
  // to page 4. Reordering the names changes which page each tab opens.
  const linkTo = (i: number) => (sheet: Parameters<typeof linked>[0]) => linked(sheet, [controller, i + (flow.firstPage ?? 0)])
  if (flow.icons) {
    const { icons } = flow
    // A gap in the flow wins over the 12, since the flow is spread last. Icons and badges are
    // looked up by child name, not by title; a name without an icon gets a tab with words only.
    return column({ gap: 12, ...flow }, ...entries.map(([name, title], i) => sideTab(name, title, icons[name], linkTo(i), flow.badged?.includes(name))))
  }
  // Without a width each tab is 142 wide, with 6 units of well at both ends: three tabs make 438.
  // A given width is shared out instead, so 612 for three tabs gives 200 each. There must be at
  // least one name, or the division yields no number.
  const w = ((flow.w ?? entries.length * 142 + 12) - 12) / entries.length
  const bar = row({ x: 6, y: 6, gap: 0 }, ...entries.map(([name, title], i) => topTab(name, title, w, linkTo(i))))
  // Width and height come after the flow and so override it. The height is always the tab's 52
  // plus 6 above and below, whatever the caller asked for.
  return surface({ ...flow, w: w * entries.length + 12, h: 64 }, 0, [bar], 'night', (sheet, place, size, area) =>
    sheet.write([face(sheet.ground === 'paper' ? solidWell : wellFace, { ...place, ...size })], area),
  )
}

/**
 * May give undefined; spreading that next to the title adds nothing, so a tab without a link still
 * gets its words.
 */
type Link = (sheet: Parameters<typeof linked>[0]) => Record<string, unknown> | undefined
/** Colours of a tab's words and icon by state. */
const tabLooks = (chosen: string) => ({
  button: { selected: { color: chosen }, down: { color: theme.words.main }, disabled: { color: theme.state.barred }, selectedDisabled: { color: chosen } },
})

/** For tabs that are items of their own, w x 52. */
export function topTabFace(w: number): Box[] {
  // Only the 12 units between the two ends of 16 stretch to the tab's width, which keeps the
  // corners of radius 11 round. The height is not sliced and has to stay 52.
  const slip = small('tab.top', 44, 52, box(0, 0, 44, 52, 11, `${theme.paper[0]} > ${theme.paper[2]}`))
  return [
    face({ ...slip, slice: [16, 0, 16, 0] }, { at: 'fill', show: SELECTED }),
    text('title', '', { style: 'heading', size: 24, at: 'fill', w, h: 52, align: 'center', color: 'dim', looks: tabLooks(theme.ink[0]) }),
  ]
}

/**
 * The children know neither title nor page. Both come in through the last callback, which merges
 * the title with whatever the link gives for this sheet.
 */
function topTab(name: string, title: string, w: number, link: Link): Box {
  const size = { w, h: 52 }
  const children = topTabFace(w)
  return componentPiece(
    name,
    {},
    size,
    (book, path, ground) => buildComponent(book, path, { as: 'radio' }, size, children, ground),
    (sheet) => ({ title, ...link(sheet) }),
  )
}

/** The ground of a tab at the side. */
export const sideTabGround = (): Box[] => [
  face(wellFace, { at: 'fill', show: { button: 'down' } }),
  face(slipFace(72), { at: 'fill', show: SELECTED }),
  face(plainFace, { at: 'left', x: 10, w: 5, h: 40, show: SELECTED }, theme.seal[1]),
]

/** For tabs that are items of their own, 180 x 72. */
export function sideTabFace(sign?: string, words: { name: string; optional?: boolean } = { name: 'title' }): Box[] {
  // The order is the drawing order: ground, icon, words. The words keep their place at 64 even
  // without an icon, and end at 168 of the 180 units. Another child name can be given for them
  // where "title" does not fit.
  return [
    ...sideTabGround(),
    ...(sign ? [iconOf(sign, 34, 'dim', { at: 'left', x: 22, looks: tabLooks(theme.seal[1]) })] : []),
    text(words.name, '', { optional: words.optional, style: 'heading', at: 'left', x: 64, w: 104, color: 'dim', looks: tabLooks(theme.ink[0]) }),
  ]
}

function sideTab(name: string, title: string, sign: string, link: Link, isBadged = false): Box {
  const size = { w: 180, h: 72 }
  // The dot shows on page 1 of "badgeType", so a badged tab must also declare that controller with
  // its two pages below. Tabs without a badge get neither.
  const children = [...sideTabFace(sign), ...(isBadged ? [redDot({ x: 40, y: 9, show: { badgeType: 1 } })] : [])]
  return componentPiece(
    name,
    {},
    size,
    (book, path, ground) => buildComponent(book, path, { as: 'radio', controllers: isBadged ? { badgeType: 2 } : undefined }, size, children, ground),
    (sheet) => ({ title, ...link(sheet) }),
  )
}

export function slider(name: string, place: Place & { max?: number; whole?: boolean } = {}): Box {
  const size = { w: place.w ?? 320, h: place.h ?? 64 }
  // Options the caller left out are still undefined here, and defined() removes them before the
  // component is built. A click on the track is switched on for each slider.
  const options = { max: place.max, wholeNumbers: place.whole, changeOnClick: true }
  return componentPiece(name, place, size, (book, path, ground) => buildComponent(book, path, { as: 'slider', options: defined(options) }, size, [], ground))
}

/**
 * Drops only keys whose value is undefined. A false, a 0 or a null stays, so `whole: false` still
 * reaches the slider as a setting.
 */
function defined(record: Record<string, unknown>): Record<string, unknown> {
  return Object.fromEntries(Object.entries(record).filter(([, value]) => value !== undefined))
}

/**
 * The colour counts for straight bars only; a radial one is drawn in fixed colours.
 */
interface BarStyle extends Place {
  color?: keyof typeof barFills
  title?: 'percent' | 'valueAndMax'
  max?: number
  fill?: 'radial'
  transitions?: Record<string, Motion>
}

/** 14 high, 20 in dialogs, 26 while loading. */
export function progress(name: string, place: BarStyle = {}): Box {
  // A radial bar with w 90 and no height becomes 90 by 90, while a straight one without sizes is
  // 240 by 14.
  const size = { w: place.w ?? 240, h: place.h ?? (place.fill ? (place.w ?? 64) : 14) }
  const children = place.fill ? pie(size.w) : trackAndBar(size.w, size.h, place.color)
  // Pushed last, so that the figures stand on top of the bar and not behind it.
  if (place.title) children.push(barTitle(size))
  const options = defined({ titleType: place.title, max: place.max })
  return componentPiece(name, place, size, (book, path, ground) =>
    buildComponent(book, path, { as: 'progress', options, opaque: false, transitions: place.transitions }, size, children, ground),
  )
}

/** Higher than the middle, or the slash between two numbers would stand on the bar's lower line. */
export function barTitle({ w, h }: { w: number; h: number }): Box {
  return text('title', '', { style: 'number', size: 18, at: 'fill', y: -2, w, h, align: 'center', outline: true })
}

/** A ring that goes round. */
function pie(size: number): Box[] {
  // A stroke lies half inside and half outside its radius, so the radius is shortened by half the
  // width. At size 140 the stroke is 10 and the radius 65, which puts the outer edge exactly on
  // 70. Below size 56 the stroke stays at 4.
  const width = Math.max(4, size / 14)
  const ring = (color: string) =>
    `<circle cx="${size / 2}" cy="${size / 2}" r="${size / 2 - width / 2}" fill="none" stroke="${color}" stroke-width="${width}" stroke-linecap="round"/>`
  // The size is part of both names, so rings of different sizes do not share a name. Only the
  // upper ring is filled by degrees; the floor under it stays whole.
  return [
    face(small(`pie.floor.${size}`, size, size, ring('#070B18')), { at: 'center', alpha: 0.8 }),
    picture('bar', small(`pie.${size}`, size, size, ring(lamp[1])), { at: 'center', fill: 'radial' }),
  ]
}

/** The prompt and what the player types. */
export function input(name: string, prompt: string, style: WordStyle & { max?: number; lines?: number } = {}): Box {
  const lines = style.lines ?? 1
  // Each line takes 32 units, and 32 more are left for the edges: three lines give 128. Taking off
  // 16 above and below leaves 96, which is three lines again.
  const size = { w: style.w ?? 320, h: style.h ?? (lines > 1 ? lines * 32 + 32 : 64) }
  return {
    ...size,
    name,
    place: style,
    // Writes two things into the same area: first the field, then the text above it. The data are
    // taken off the field and stay with the text alone.
    write(sheet, area) {
      const onPaper = sheet.ground === 'paper'
      const field = onPaper ? paperField : nightField
      sheet.write([face(field, { ...style, ...size, data: undefined })], area)
      const top = lines > 1 ? 16 : 0
      const { at = 'top-left' } = style
      // The text has to move into the field, and which way that is depends on the edge it is
      // measured from: down from the top, up from the bottom, not at all from the middle. Inside a
      // slot it is always down. Only fields with several lines move, since top is 0 otherwise.
      const downward = area.slot || at.startsWith('top') ? 1 : at.startsWith('bottom') ? -1 : 0
      const inset = { ...style, x: (style.x ?? 0) + insetX(style, area.slot) * 20, y: (style.y ?? 0) + downward * top, data: style.data }
      const set = {
        promptText: prompt,
        fontSize: style.size ?? 24,
        maxLength: style.max,
        multiline: lines > 1 || undefined,
        verticalAlign: lines > 1 ? 'top' : 'middle',
        autoSize: 'none',
      }
      // The text is 40 narrower than the field, 20 for each side, which matches the shift from
      // insetX. Change one of the two numbers and the other has to follow.
      sheet.add(inset, { w: size.w - 40, h: size.h - 2 * top }, area, { is: 'inputText', name, color: sheet.color(style.color ?? 'main'), set })
    },
  } as Piece
}

/** The words stand 20 units inside the field on both sides. */
function insetX({ at = 'top-left' }: Place, slot?: true): number {
  // Gives a direction, not a distance. A place at the right with x 0 ends up at -20; one in the
  // middle needs no shift, because its narrower text leaves 20 on both sides by itself.
  if (slot || at.endsWith('left')) return 1
  return at.endsWith('right') ? -1 : 0
}

/**
 * Sliced on all four sides, unlike the tabs, because inputs grow in height as well as in width.
 * The slices of 20 hold the corners of radius 14.
 */
const field = (name: string, fill: string, alpha: number, line: string): Picture => ({
  ...small(name, 48, 48, box(0, 0, 48, 48, 14, fill, { line, width: 2.5, alpha })),
  slice: [20, 20, 20, 20],
})
const nightField = field('field', night[1], 0.8, night[5])
const paperField = field('field.paper', '#FFFCF2', 1, brass[2])

type ListPlace = Place & {
  gap?: number
  /** The gap between rows that lie one above the other, if it is another. */
  lineGap?: number
  columns?: number
  axis?: 'x' | 'y'
  snap?: boolean
  /** Where the rows stand while there are few. */
  align?: 'center' | 'right'
  verticalAlign?: 'middle' | 'bottom'
  select?: 'single' | 'multiple' | 'none'
  /** Fixed ones: child name → title. */
  rows?: Record<string, string>
  /** false: it neither scrolls nor clips. */
  scroll?: Partial<ScrollData> | false
}

/**
 * An empty item is allowed and means that no default item is set here; combo relies on this and
 * fills it in later. A name the book does not know goes to sheet.fail.
 */
export function list(name: string, item: string, place: ListPlace): Box {
  const size = { w: place.w ?? 0, h: place.h ?? 0 }
  const { axis = 'y', columns = 1, gap = 8 } = place
  return {
    ...size,
    name,
    place,
    write(sheet, area) {
      const row = item ? (sheet.book.find(item) ?? sheet.fail(`unknown item "${item}"`, name)) : null
      // Fixed rows get their places from the item's own size, in the order of the record. With
      // items 72 high and a gap of 8 the third one stands at 160. An empty title sets nothing, so
      // the item keeps its own.
      const rows = Object.entries(place.rows ?? {}).map(
        ([child, title], i): ObjectData => ({
          is: 'component',
          name: child,
          item: item.includes('/') ? `ui://${item}` : item,
          at: axis === 'y' ? [0, i * ((row?.h ?? 0) + gap)] : [i * ((row?.w ?? 0) + gap), 0],
          set: title ? { title } : undefined,
        }),
      )
      // Only whether there is more than one column matters for the choice of the layout: two and
      // five give the same one.
      const layout = columns > 1 ? (axis === 'y' ? 'flowRow' : 'flowColumn') : axis === 'y' ? 'column' : 'row'
      const stretchesCells = layout === 'row' && !!row?.cut?.y
      // The caller's scroll settings are spread last and win over those of the axis and over snap.
      // A false adds nothing here and is dealt with at the end.
      const data = sheet.add(place, size, area, {
        is: 'list',
        name,
        cut: stretchesCells ? ['size', 'size'] : undefined,
        scroll: { ...scrolling(axis), snap: place.snap || undefined, ...place.scroll },
        rows: rows.length > 0 ? rows : undefined,
        set: {
          defaultItem: item ? sheet.url(item) : undefined,
          layout,
          lineGap: place.lineGap ?? gap,
          columnGap: gap,
          selectionMode: place.select,
          align: place.align,
          verticalAlign: place.verticalAlign,
        },
      })
      // The relations are known only after sheet.add has answered, so this cannot move into the
      // settings above. A vertical list drawn 300 wide that is tied to a width then carries
      // drawnWidth 300; without such a tie nothing is added.
      const widens = data.relations?.some(([kind]) => kind === 'width' || kind === 'size')
      if (widens && axis === 'y') data.set = { ...data.set, drawnWidth: size.w }
      const rises = data.relations?.some(([kind]) => kind === 'height' || kind === 'size')
      if (rises && stretchesCells) data.set = { ...data.set, drawnHeight: size.h }
      // The trip through JSON drops keys that are undefined, such as a snap nobody asked for.
      data.scroll = place.scroll === false ? undefined : JSON.parse(JSON.stringify(data.scroll))
    },
  } as Piece
}

/** A chosen value, and a sheet of paper with all of them below. With a prompt, any other value can be typed. */
export function combo(name: string, place: Place & { prompt?: string } = {}): Box {
  const size = { w: place.w ?? 260, h: place.h ?? 64 }
  const arrow = small('mark.down', 24, 24, mark(marks.down, 0, 0, 24, brass[1]))
  // The second child is called "title" whether it is typed into or only read. At a width of 260
  // the plain words run from 20 to 216, which is where the arrow begins.
  const children = [
    face(buttonFace('plain', size.h), { at: 'fill' }),
    place.prompt ? input('title', place.prompt, { w: size.w - 64, h: size.h }) : text('title', '', { at: 'left', x: 20, w: size.w - 64, size: 24 }),
    face(arrow, { at: 'right', x: -20 }),
  ]
  return componentPiece(name, place, size, (book, path, ground) => {
    const rowSize = { w: size.w - 16, h: 56 }
    // The order from here on is fixed: the row goes to the book first, the dropdown needs the
    // row's address, and the combo needs the dropdown's.
    const row = buildComponent(
      book,
      `${path}/row`,
      { as: 'radio' },
      rowSize,
      [
        face({ ...small('choice', 44, 56, box(0, 0, 44, 56, 10, lamp[1], { alpha: 0.55 })), slice: [14, 0, 14, 0] }, { at: 'fill', show: SELECTED }),
        text('title', '', { at: 'left', x: 12, w: rowSize.w - 24 }),
      ],
      'paper',
    )
    const rowItem = book.component(`${path}/row`, row)
    const sheetSize = { w: size.w, h: 240 }
    // Four rows of 56 fill the 224 units, with 8 units of paper around them. The item is empty, so
    // list does not look for a row in the book.
    const listing = { ...(list('list', '', { at: 'fill', x: 8, y: 8, gap: 0, w: rowSize.w, h: 224 }) as Piece) }
    const dropdown = buildComponent(book, `${path}/dropdown`, {}, sheetSize, [face(slipFace(sheetSize.h), { at: 'fill' }), listing], 'paper')
    const inner = dropdown.children.find((child) => child.name === 'list')
    // The other settings of the list are kept by the spread. This has to come before the dropdown
    // is handed to the book below.
    if (inner) inner.set = { ...inner.set, defaultItem: `ui://${book.name}/${rowItem}` }
    const options = { dropdown: `ui://${book.name}/${book.component(`${path}/dropdown`, dropdown)}` }
    return buildComponent(book, path, { as: 'combo', options }, size, children, ground)
  })
}
