/** Components: what game code creates or binds classes to, and parts written in place. */
import type { ComponentData, ScrollData, TransitionData } from '#platform/ui/format'
import type { Book } from './Book'
import { declared } from './Book'
import type { MotionData } from './motion'
import type { Area, Growth, Piece, PlacedBox } from './Sheet'
import { idOfPage, pagesOf, placeBox, Sheet } from './Sheet'
import { standardChildren } from './standard'
import type { Box, Controllers, Cut, Ground, Motion, Page, Part, Place } from './types'
import { named } from './types'

/** A box that is a component of its own: as an item of the package, or placed in another component. */
export interface ComponentPiece extends Piece {
  component(book: Book, path: string, ground: Ground): ComponentData
}

/** What each kind of widget adds to a component: a controller "button", and children that its class looks up. */
export interface Extras {
  controllers?: Controllers
  transitions?: Record<string, Motion>
  actions?: NonNullable<NonNullable<ComponentData['controllers']>[number]['actions']>
  pivot?: ComponentData['pivot']
  hasMargins?: boolean
}

const BUTTON_PAGES = named('up', 'down', 'selected', 'disabled', 'selectedDisabled')
/** For `show`: while a "check" or a "radio" is on, and while it is off. */
export const SELECTED: { button: Page[] } = { button: ['selected', 'selectedDisabled'] }
export const UNSELECTED: { button: Page[] } = { button: ['up', 'down', 'disabled'] }

const KINDS: Record<NonNullable<Part['as']>, Pick<ComponentData, 'as' | 'options'> & Extras> = {
  button: { as: 'button', controllers: { button: named('up', 'down', 'disabled') } },
  check: { as: 'button', options: { mode: 'check' }, controllers: { button: BUTTON_PAGES } },
  radio: { as: 'button', options: { mode: 'radio' }, controllers: { button: BUTTON_PAGES } },
  label: { as: 'label' },
  progress: { as: 'progressBar' },
  slider: { as: 'slider' },
  combo: { as: 'comboBox', controllers: { button: named('up', 'down') } },
}

export function buildComponent(book: Book, path: string, part: Part, size: Box, boxes: readonly Box[], around: Ground, extras: Extras = {}): ComponentData {
  const kind = part.as ? KINDS[part.as] : {}
  const ground = part.on ?? around
  // The kit's own controllers come last, because code takes the screen's by index.
  const controllers = pagesOf({ ...part.controllers, ...kind.controllers, ...extras.controllers })
  const sheet = new Sheet(book, path, size, ground, controllers, extras.hasMargins)
  const area: Area = { x: 0, y: 0, w: size.w, h: size.h, anchor: 'own', cut: cutOfPart(book.takeCut(), part.cut), rules: {} }
  sheet.write(boxes, area)
  sheet.write(standardChildren(sheet, part.as), area)
  sheet.writeMargins()

  for (const { name, relations = [] } of sheet.children) {
    for (const [, target] of relations) if (target && !sheet.has(target)) sheet.fail(`follows the unknown child "${target}"`, name)
  }

  const data: ComponentData = { kind: 'component', size: [size.w, size.h], children: sheet.children }
  if (kind.as) data.as = kind.as
  const options = { ...kind.options, ...part.options }
  if (Object.keys(options).length > 0) data.options = options
  if (part.opaque === false) data.opaque = false
  const pivot = part.pivot ?? extras.pivot
  if (pivot) data.pivot = pivot
  for (const key of ['hitArea', 'mask'] as const) {
    const child = part[key]
    if (child === undefined) continue
    if (!sheet.has(child)) sheet.fail(`${key} "${child}" is none of its children`)
    data[key] = child
  }
  if (part.clip) data.clip = true
  if (part.grow) data.grow = part.grow
  if (part.scroll) data.scroll = scrolling(part.scroll)
  if (controllers.length > 0) data.controllers = controllers
  const button = controllers.find(({ name }) => name === 'button')
  if (button && extras.actions) button.actions = extras.actions
  const transitions = Object.entries({ ...part.transitions, ...extras.transitions }).map(([name, motion]) =>
    transition(sheet, name, motion as MotionData, part.auto?.includes(name) ?? false),
  )
  if (transitions.length > 0) data.transitions = transitions
  return data
}

export function scrolling(scroll: 'x' | 'y' | ScrollData): ScrollData {
  return typeof scroll === 'string' ? { axis: scroll } : scroll
}

function transition(sheet: Sheet, name: string, motion: MotionData, auto: boolean): TransitionData {
  for (const { target } of motion.tracks) {
    if (target && !sheet.has(target.split('/')[0])) sheet.fail(`transition "${name}" moves the unknown child "${target}"`)
  }
  const tracks = motion.tracks.map((track) =>
    track.prop === 'color' ? { ...track, keys: track.keys.map(([t, v, e]) => [t, sheet.color(v as string), e]) } : track,
  )
  return JSON.parse(JSON.stringify({ name, auto: auto || undefined, times: motion.times, labels: motion.labels, tracks })) as TransitionData
}

/** The page around a part decides how it grows, unless the part itself grows evenly. */
function cutOfPart(around: Cut | undefined, own: Cut | undefined): Cut | undefined {
  const isEven = own?.x === 'even' || own?.y === 'even'
  return isEven ? { x: own.x ?? around?.x, y: own.y ?? around?.y } : { x: around?.x ?? own?.x, y: around?.y ?? own?.y }
}

/** The cut in the coordinates of a box that lies across it. */
function cutWithin({ x, y, w, h, cut = {} }: PlacedBox): Cut {
  const within = (at: Cut['x'], start: number, length: number) => (typeof at === 'number' && at > start && at < start + length ? at - start : undefined)
  return { x: within(cut.x, x, w), y: within(cut.y, y, h) }
}

function overCut({ x, y }: Cut = {}): [Growth, Growth] {
  return [x === undefined ? 'middle' : 'size', y === undefined ? 'start' : 'size']
}

/** Boxes on a part of their own. */
export function componentPiece(
  name: string,
  part: Part,
  size: Box,
  build: ComponentPiece['component'],
  set?: (sheet: Sheet) => Record<string, unknown> | undefined,
): ComponentPiece {
  const { w, h } = size
  return {
    w,
    h,
    name,
    place: part,
    component: build,
    write(sheet, area) {
      const path = `${sheet.path}/${name || part.as || 'part'}`
      // Buttons and figures have one size.
      const cut = part.as || part.scale || part.pivot ? {} : cutWithin(placeBox(part, size, area))
      sheet.book.cutNext(cut)
      const data = build(sheet.book, path, sheet.ground)
      sheet.add(part, { w, h }, area, {
        is: 'component',
        name,
        item: sheet.book.component(path, data),
        set: set?.(sheet),
        cut: overCut(cutOfPart(data.children.length > 0 ? cut : undefined, part.cut)),
      })
    },
  }
}

function plain(name: string, part: Part, size: Box, boxes: readonly Box[], extras?: Extras): ComponentPiece {
  return componentPiece(name, part, size, (book, path, ground) => buildComponent(book, path, part, size, boxes, ground, extras))
}

/** The smallest size that contains the boxes, for parts without a size of their own. */
export function boundingSize(boxes: readonly Box[]): Box {
  const ends = (boxes as readonly Piece[]).map(({ place, w, h }) => ({ w: (place.x ?? 0) + w, h: (place.y ?? 0) + h }))
  return { w: Math.max(0, ...ends.map(({ w }) => w)), h: Math.max(0, ...ends.map(({ h }) => h)) }
}

function sizeOf(place: Place, boxes: readonly Box[]): Box {
  const least = boundingSize(boxes)
  return { w: place.w ?? least.w, h: place.h ?? least.h }
}

/**
 * A full-screen view: 1280 x 720, grows with the window. On wide screens, what stands at a side moves inwards;
 * what touches the side, such as scenery, stays there.
 */
export function screen(part: Part, ...boxes: Box[]): Box {
  return plain('', part, { w: part.w ?? 1280, h: part.h ?? 720 }, boxes, { hasMargins: true })
}

/** A component without a surface. */
export function bare(w: number, h: number, part: Part, ...boxes: Box[]): Box {
  return plain('', part, { w, h }, boxes)
}

/** A nested component, written in place. One that covers the screen has the screen's margins too. */
export function part(name: string, details: Part, ...boxes: Box[]): Box {
  const size = sizeOf(details, boxes)
  return plain(name, details, size, boxes, { hasMargins: details.at === 'fill' && size.w === 1280 })
}

/** A component that code fills: empty, and touches pass through it. An avatar that opens a player's card has to be a `part`. */
export function holder(name: string, w: number, h: number, place: Part = {}): Box {
  return plain(name, { ...place, opaque: false }, { w, h }, [])
}

/** For a square picture of that size, which the code shows in its own size: here it is `shown` wide. */
export function pictureHolder(name: string, size: number, shown: number, place: Part = {}): Box {
  return holder(name, size, size, { ...place, scale: shown / size })
}

type UseOptions = Place & { title?: string; pages?: Record<string, Page>; link?: [controller: string, page: Page] }

/** An item by its box, or by name: "ItemBox", "commui/ItemBox". `pages`: the first ones of its controllers. */
export function use(name: string, item: string | Box, place: UseOptions = {}): Box {
  const size = typeof item === 'string' ? { w: 0, h: 0 } : item
  return {
    w: place.w ?? size.w,
    h: place.h ?? size.h,
    name,
    place,
    write(sheet, area) {
      const { book } = sheet
      const address = typeof item === 'string' ? item : ([...declared].find(([, box]) => box === item)?.[0] ?? sheet.fail('is no item of a package', name))
      const found = book.find(address) ?? sheet.fail(`unknown item "${address}"`, name)
      const pages = Object.entries(place.pages ?? {}).map(([controller, page]) => [
        controller,
        idOfPage(pagesOf(found.controllers), controller, page) ?? sheet.fail(`"${address}" has no page "${page}" of a controller "${controller}"`, name),
      ])
      const own = address.replace(`${book.name}/`, '')
      sheet.add(place, { w: place.w ?? found.w, h: place.h ?? found.h }, area, {
        is: 'component',
        name,
        cut: overCut(found.cut),
        item: own.includes('/') ? `ui://${own}` : own,
        pages: pages.length > 0 ? Object.fromEntries(pages) : undefined,
        set: place.title || place.link ? { title: place.title, ...(place.link && { link: [place.link[0], sheet.pageId(...place.link)] }) } : undefined,
      })
    },
  } as Piece
}
