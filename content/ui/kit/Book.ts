import type { ComponentData } from '#platform/ui/format'
import { ContentError } from './ContentError'
import type { Piece } from './Sheet'
import type { Controllers, Cut, Part } from './types'

/** A drawing that becomes an image of the package. Sizes are design units. */
export interface Picture {
  kind: 'picture'
  /** The drawing. Equal drawings are stored once. */
  name: string
  svg: string
  w: number
  h: number
  /** How far shadows and glows reach beyond the box. */
  over?: [left: number, top: number, right: number, bottom: number]
  /** Borders that keep their size when the picture is stretched. */
  slice?: [left: number, top: number, right: number, bottom: number]
  tile?: true
  /** Stored pixels for each unit: 2 at first, 1 for full-screen pictures, 0.5 for soft light. */
  density?: 0.5 | 1 | 2
  /** For scenery, figures and large words: they are hardly stretched, so a lossy format is good enough. */
  painted?: true
}

export interface Movie {
  kind: 'movie'
  frames: Picture[]
  interval: number
}

/** Digits and signs as pictures, or another name for a font of the page. */
export interface FontDraft {
  kind: 'letters'
  family: string
  /** None: the page draws the text. */
  glyphs?: { size: number; color: string; outline: string; glyphs: Record<string, string> }
}

/** A clip of the folder "sounds". */
export interface SoundDraft {
  kind: 'clip'
  clip: string
}

export type Draft = ComponentData | Picture | Movie | FontDraft | SoundDraft
/** The items of all packages that have been declared, by "package/Item". */
export const declared = new Map<string, object>()

/** Writes one package: its items, and the pictures and components that they need. */
export class Book {
  readonly items = new Map<string, Draft>()
  private readonly known = new Map<string, string>()
  private cut: Cut | undefined

  constructor(
    readonly name: string,
    readonly file: string,
  ) {}

  /** For the component that is written next, when it lies across the cut of the one around it. */
  cutNext({ x, y }: Cut): void {
    this.cut = x === undefined && y === undefined ? undefined : { x, y }
  }

  takeCut(): Cut | undefined {
    const cut = this.cut
    this.cut = undefined
    return cut
  }

  fail(path: string, problem: string): never {
    throw new ContentError(`${this.file}: ${path}: ${problem}`)
  }

  add(name: string, draft: Draft): void {
    this.items.set(name, draft)
  }

  /** An item of this package or "package/Item"; `null` when nobody declares it. */
  find(item: string): { w: number; h: number; controllers: Controllers; cut?: Cut } | null {
    const found = declared.get(item.includes('/') ? item : `${this.name}/${item}`) as Partial<Piece & Movie> | undefined
    if (!found) return null
    const { w = 0, h = 0 } = found.frames?.[0] ?? found
    const { controllers = {}, cut } = (found.place as Part | undefined) ?? {}
    return { w, h, controllers, cut }
  }

  /** The item that shows the drawing. */
  picture(picture: Picture): string {
    return this.addOnce(picture, `kit.${picture.name}`)
  }

  /** Takes the drawing out of a component and of the parts that are written in it. A list would cut off what reaches beyond its rows. */
  removePicture(picture: Picture, from: string): void {
    const component = this.items.get(from)
    if (component?.kind !== 'component') return
    component.children = component.children.filter(({ item }) => item !== `kit.${picture.name}`)
    for (const { item } of component.children) if (item?.includes('.')) this.removePicture(picture, item)
  }

  /** The item of a component that was written in place; equal ones share it. */
  component(path: string, data: ComponentData): string {
    return this.addOnce(data, path.replaceAll('/', '.'))
  }

  private addOnce(draft: Draft, wanted: string): string {
    const key = JSON.stringify(draft)
    const known = this.known.get(key)
    if (known) return known
    let name = wanted
    for (let i = 2; this.items.has(name); i++) name = `${wanted}.${i}`
    this.known.set(key, name)
    this.items.set(name, draft)
    return name
  }
}
