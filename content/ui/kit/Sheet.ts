/** Writes a component: the positions of its objects, how they follow changes of size, and on which pages they are visible. */

import type { RelationKind } from '#platform/ui/FuiRelations'
import type { ControllerData, GearData, GearKind, GearValues, ObjectData, Pair } from '#platform/ui/format'
import type { Book, Picture } from './Book'
import { theme } from './theme'
import type { Anchor, Box, Controllers, Cut, Following, Ground, Look, Page, Place } from './types'

/** Settings that the members of a row, group or panel take from it. */
export interface Rules {
  show?: [string, ...string[]][]
  hidden?: boolean
  alpha?: number
  group?: string
  /** The group only shows and hides: its members stand for themselves. */
  isLoose?: true
}

/** A rectangle of the component in which boxes are placed. */
export interface Area {
  x: number
  y: number
  w: number
  h: number
  /** The anchor at which its boxes stay when the component changes size. Without one, each has its own. */
  anchor: Anchor | 'own'
  /** Set for the one box that a row or grid cell holds; the box's own anchor is ignored then. */
  slot?: true
  /** Whether the area reaches to the side of the screen, as its boxes then do. */
  flush?: boolean
  cut?: Cut
  rules: Rules
}

/** What the functions of the vocabulary return. */
export interface Piece extends Box {
  readonly name?: string
  readonly place: Place
  write(sheet: Sheet, area: Area): void
}

const FRACTION: Record<Anchor, Pair> = {
  'top-left': [0, 0],
  top: [0.5, 0],
  'top-right': [1, 0],
  left: [0, 0.5],
  center: [0.5, 0.5],
  right: [1, 0.5],
  'bottom-left': [0, 1],
  bottom: [0.5, 1],
  'bottom-right': [1, 1],
  fill: [0, 0],
}

/** What a box does along one axis when the part around it grows: keep its distance to one end or the middle, or grow too. */
export type Growth = 'start' | 'middle' | 'end' | 'size'

const GROWTH_BY_ANCHOR: Record<Anchor, [Growth, Growth]> = {
  'top-left': ['start', 'start'],
  top: ['middle', 'start'],
  'top-right': ['end', 'start'],
  left: ['start', 'middle'],
  center: ['middle', 'middle'],
  right: ['end', 'middle'],
  'bottom-left': ['start', 'end'],
  bottom: ['middle', 'end'],
  'bottom-right': ['end', 'end'],
  fill: ['size', 'size'],
}

const RELATIONS_X = { start: null, middle: 'center-center', end: 'right-right', size: 'width' } as const
const RELATIONS_Y = { start: null, middle: 'middle-middle', end: 'bottom-bottom', size: 'height' } as const

function growthAcrossCut(cut: number, start: number, length: number, across: Growth): Growth {
  if (start + length <= cut) return 'start'
  return start >= cut ? 'end' : across
}

/** Names of the margins of a full-screen view; the client makes the outer two wider on wide screens and beside notches. */
const MARGINS = { left: '$paddingLeft', between: '$betweenPaddings', right: '$paddingRight' } as const

export interface PlacedBox {
  x: number
  y: number
  w: number
  h: number
  anchor: Anchor
  flush: boolean
  cut: Cut | undefined
}

/** The position and size of a box in its area. */
export function placeBox(place: Place, size: Box, area: Area): PlacedBox {
  const { x = 0, y = 0, at = 'top-left' } = place
  const anchor = area.anchor === 'own' ? at : area.anchor
  const flush = area.anchor === 'own' ? x === 0 : (area.flush ?? false)
  const cut = area.anchor === 'own' && place.at ? undefined : area.cut
  if (at === 'fill' && !area.slot) {
    return { x: area.x + x, y: area.y + y, w: place.w ?? area.w - 2 * x, h: place.h ?? area.h - 2 * y, anchor, flush, cut }
  }
  const [fx, fy] = area.slot ? FRACTION['top-left'] : FRACTION[at]
  const [px, py] = place.pivot?.[2] ? place.pivot : [fx, fy]
  return { x: area.x + fx * area.w + x - px * size.w, y: area.y + fy * area.h + y - py * size.h, w: size.w, h: size.h, anchor, flush, cut }
}

export function pagesOf(controllers: Controllers): ControllerData[] {
  return Object.entries(controllers).map(([name, pages]) => ({
    name,
    pages: (typeof pages === 'number' ? Array.from({ length: pages }, (_, i) => `${i}`) : pages).map((page, i) =>
      typeof page === 'string' ? [`${i}`, page] : page,
    ),
    ...(typeof pages === 'object' && pages.named && { named: true }),
  }))
}

/** By number, name or id; none for an unknown one. */
export function idOfPage(controllers: ControllerData[], controller: string, page: Page): string | undefined {
  const pages = controllers.find(({ name }) => name === controller)?.pages ?? []
  return (typeof page === 'number' ? pages[page] : (pages.find(([, name]) => name === page) ?? pages.find(([id]) => id === page)))?.[0]
}

const CENTRED: (Anchor | undefined)[] = ['top', 'center', 'bottom']

type Sides = NonNullable<Picture['over']>

/** Place and size of an object whose picture may reach beyond its box. */
function boundsOf({ pivot }: Place, { x, y, w, h }: PlacedBox, [left, top, right, bottom]: Sides): { at: Pair; size: Pair } {
  const [px, py] = pivot?.[2] ? pivot : [0, 0]
  return { at: [round(x + px * w - left), round(y + py * h - top)], size: [round(w + left + right), round(h + top + bottom)] }
}

type Relation = NonNullable<ObjectData['relations']>[number]

/** Keeps its place by proportion, and its length as well if that is its hold. */
function shareOf(length: RelationKind, start: RelationKind, middle: RelationKind, hold: Growth): Relation[] {
  if (hold === 'size') return [start, length].map((kind): Relation => [kind, '', 1])
  return [[hold === 'start' ? start : middle, '', 1]]
}

function relationTo(child: string, kind: Following): Relation {
  if (kind.endsWith('%')) return [kind.slice(0, -1) as RelationKind, child, 1]
  return child ? [kind as RelationKind, child] : [kind as RelationKind]
}

function following(follow: NonNullable<Place['follow']>): Relation[] {
  return Object.entries(follow).flatMap(([child, kinds]) => [kinds].flat().map((kind): Relation => relationTo(child, kind)))
}

const round = (n: number) => Math.round(n * 100) / 100

interface NewObject extends Omit<ObjectData, 'at'> {
  /** How it grows when it lies across a cut. */
  cut?: [x: Growth, y: Growth]
}

/** How it grows when everything grows evenly. */
function inProportion({ is, set, cut }: Pick<NewObject, 'is' | 'set' | 'cut'>, centred: boolean): [x: Growth, y: Growth] {
  const isRow = is === 'list' && set?.layout === 'row' && !cut
  const [x, y] = is === 'group' ? ([centred ? 'middle' : 'start', 'middle'] as const) : (cut ?? acrossCut({ is, set }))
  return [x, y === 'size' && !isRow ? 'size' : 'middle']
}

function acrossCut({ is, set }: Pick<NewObject, 'is' | 'set'>): [x: Growth, y: Growth] {
  if (is === 'list' || is === 'graph') return ['size', 'size']
  if (is === 'text' || is === 'richText' || is === 'inputText') return [set?.align || is === 'inputText' ? 'size' : 'start', 'start']
  return ['middle', 'start']
}

export class Sheet {
  readonly children: ObjectData[] = []
  private readonly names = new Set<string>()
  private unnamed = 0

  constructor(
    readonly book: Book,
    readonly path: string,
    readonly size: Box,
    public ground: Ground,
    readonly controllers: ControllerData[],
    /** Whether boxes at the sides of this view keep clear of its margins. */
    private readonly hasMargins = false,
  ) {}

  fail(problem: string, name = ''): never {
    return this.book.fail(name ? `${this.path}/${name}` : this.path, problem)
  }

  /** A "#rrggbb" or a name of the theme's words, as it reads on this ground. */
  color(color: string): string {
    if (color.startsWith('#')) return color
    const words: Record<string, string> = this.ground === 'paper' ? theme.wordsOnPaper : theme.words
    return words[color] ?? this.fail(`unknown colour "${color}"`)
  }

  /** Writes boxes that lie on another surface. */
  onGround(ground: Ground, write: () => void): void {
    const below = this.ground
    this.ground = ground
    write()
    this.ground = below
  }

  has(name: string): boolean {
    return this.names.has(name)
  }

  /** A name for a group without one, which others need to refer to it. The client ignores names of this form. */
  groupName(): string {
    return `n${++this.unnamed}`
  }

  write(boxes: readonly Box[], area: Area): void {
    for (const box of boxes) (box as Piece).write(this, area)
  }

  /** `over`: how far the picture reaches beyond its box. */
  add(place: Place, size: Box, area: Area, object: NewObject, over: Sides = [0, 0, 0, 0]): ObjectData {
    const spot = placeBox(place, size, area)
    const name = object.name || undefined
    if (name && object.is !== 'group' && !place.unbound && /^n\d+(\W|$)/.test(name)) this.fail('the client skips names of this form', name)
    this.checkSize(name, spot, object.is)
    const { rules } = area
    const bounds = boundsOf(place, spot, over)
    const data: ObjectData = { is: object.is, at: bounds.at }
    if (name) data.name = name
    if (object.item) data.item = object.item
    data.size = bounds.size
    const { scale = 1 } = place
    if (place.scale !== undefined || place.mirrored) data.scale = [place.mirrored ? -scale : scale, scale]
    if (place.turn) data.turn = place.turn
    const alpha = (place.alpha ?? 1) * (rules.alpha ?? 1)
    if (alpha !== 1) data.alpha = alpha
    if (place.pivot) data.pivot = place.pivot
    if (place.hidden || rules.hidden) data.hidden = true
    if (place.optional) data.optional = true
    if (place.touch !== undefined) data.touch = place.touch
    if (place.data) data.data = place.data
    if (rules.group) data.group = rules.group
    const relations = place.follow
      ? this.followRelations(place.follow, spot)
      : rules.group && !(rules.isLoose && spot.cut)
        ? []
        : this.growthRelations(spot, object.cut ?? acrossCut(object), inProportion(object, CENTRED.includes(place.at)))
    if (relations.length > 0) data.relations = relations
    const show = [...(rules.show ?? []), ...this.shownOn(place)]
    if (show.length > 0) data.show = show
    if (place.looks) data.gears = this.gears(place, object.name, (look) => this.values(look, place, size, area, over))
    const { pages, rows, scroll } = object
    const set = Object.fromEntries(Object.entries(object.set ?? {}).filter(([, value]) => value !== undefined))
    if (object.color && object.color.toLowerCase() !== '#ffffff') data.color = object.color
    if (Object.keys(set).length > 0) data.set = set
    if (pages) data.pages = pages
    if (scroll) data.scroll = scroll
    if (rows) data.rows = rows
    this.children.push(data)
    return data
  }

  /** The relations that keep a box at its anchor, or on its side of a cut, when the part around it is resized. */
  private growthRelations({ x, y, w, h, anchor, flush, cut }: PlacedBox, overCut: [x: Growth, y: Growth], even: [x: Growth, y: Growth]): Relation[] {
    let [across, down] = GROWTH_BY_ANCHOR[anchor]
    if (typeof cut?.x === 'number') across = growthAcrossCut(cut.x, x, w, overCut[0])
    if (typeof cut?.y === 'number') down = growthAcrossCut(cut.y, y, h, overCut[1])
    if (across === 'size' && down === 'size' && !cut) return [['size']]
    const kind = RELATIONS_Y[down]
    return [
      ...(cut?.x === 'even' ? shareOf('width', 'left-left', 'center-center', even[0]) : this.relationsAcross(across, flush)),
      ...(cut?.y === 'even' ? shareOf('height', 'top-top', 'middle-middle', even[1]) : kind ? [[kind] as Relation] : []),
    ]
  }

  private relationsAcross(hold: Growth, flush: boolean): Relation[] {
    const kind = RELATIONS_X[hold]
    if (!this.hasMargins || flush || hold === 'middle') return kind ? [[kind]] : []
    if (hold === 'start') return [['left-right', MARGINS.left]]
    if (hold === 'end') return [['right-left', MARGINS.right]]
    return [
      ['left-left', MARGINS.between],
      ['width', MARGINS.between],
    ]
  }

  private followRelations(follow: NonNullable<Place['follow']>, { flush }: PlacedBox): Relation[] {
    const relations = following(follow)
    if (!this.hasMargins || flush) return relations
    // A box that grows with the view grows only between its margins.
    return relations.flatMap((one): Relation[] =>
      one[0] === 'width' && !one[1]
        ? [
            ['left-left', MARGINS.between],
            ['width', MARGINS.between],
          ]
        : [one],
    )
  }

  /** Writes the margins that some box refers to. */
  writeMargins(): void {
    if (!this.hasMargins) return
    const asked = new Set(this.children.flatMap(({ relations = [] }) => relations.map(([, target]) => target)))
    const { w } = this.size
    if (asked.has(MARGINS.left)) this.writeMargin(MARGINS.left, 0, 0)
    if (asked.has(MARGINS.between)) this.writeMargin(MARGINS.between, 0, w, 'width')
    if (asked.has(MARGINS.right)) this.writeMargin(MARGINS.right, w, 0, 'right-right')
  }

  private writeMargin(name: string, x: number, w: number, relation?: RelationKind): void {
    this.names.add(name)
    this.children.push({ is: 'graph', name, at: [x, 0], size: [w, 1], touch: false, ...(relation && { relations: [[relation]] }) })
  }

  /** The page conditions of a box, by page id. */
  shownOn(place: Place): [string, ...string[]][] {
    return Object.entries(place.show ?? {}).map(([controller, pages]) => [controller, ...[pages].flat().map((page) => this.pageId(controller, page))])
  }

  pageId(controller: string, page: Page): string {
    return idOfPage(this.controllers, controller, page) ?? this.fail(`there is no page "${page}" of a controller "${controller}"`)
  }

  private checkSize(name: string | undefined, spot: PlacedBox, kind: string): void {
    if (name && this.names.has(name)) this.fail('there are two children of this name', name)
    if (name) this.names.add(name)
    const outside = spot.x >= this.size.w || spot.y >= this.size.h || spot.x + spot.w < 0 || spot.y + spot.h < 0
    if (outside && this.size.w > 0 && this.size.h > 0) {
      this.fail(`lies outside its part (${round(spot.x)}, ${round(spot.y)}, ${round(spot.w)} x ${round(spot.h)})`, name ?? kind)
    }
  }

  private gears(place: Place, name: string | undefined, valuesOf: (look: Partial<Look>) => Partial<GearValues>): ObjectData['gears'] {
    const gears: Partial<Record<GearKind, GearData<unknown>>> = {}
    for (const [controller, pages] of Object.entries(place.looks ?? {})) {
      for (const [page, look] of Object.entries(pages)) {
        const id = this.pageId(controller, page)
        for (const [kind, value] of Object.entries(valuesOf(look))) {
          const gear = gears[kind as GearKind] ?? { by: controller, pages: {} }
          gears[kind as GearKind] = gear
          if (gear.by !== controller) this.fail(`"${controller}" and "${gear.by}" both change its ${kind}`, name)
          gear.pages[id] = value
        }
      }
    }
    return gears as ObjectData['gears']
  }

  /** The values of a look, in the form that gears take. */
  private values(look: Partial<Look>, place: Place, size: Box, area: Area, over: Sides): Partial<GearValues> {
    const values: Partial<GearValues> = {}
    const { x = place.x, y = place.y, w = place.w, h = place.h } = look
    const usual = boundsOf(place, placeBox(place, size, area), over)
    const other = boundsOf(place, placeBox({ ...place, x, y, w, h }, { w: w ?? size.w, h: h ?? size.h }, area), over)
    if (`${other.at}` !== `${usual.at}`) values.position = other.at
    if (`${other.size}` !== `${usual.size}`) values.size = other.size
    const { alpha, turn, gray, touch } = look
    if ([alpha, turn, gray, touch].some((value) => value !== undefined)) values.look = { alpha, turn, gray, touch }
    if (look.color) values.color = this.color(look.color)
    if (look.text !== undefined) values.text = look.text
    if (look.url !== undefined) values.icon = this.url(look.url)
    if (look.size) values.fontSize = look.size
    return values
  }

  /** "Item" of this package or "package/Item", as an address. */
  url(item: string): string {
    if (item === '' || item.startsWith('ui://')) return item
    return item.includes('/') ? `ui://${item}` : `ui://${this.book.name}/${item}`
  }
}
