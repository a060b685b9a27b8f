/** The types of the functions with which packages are written. */
import type { RelationKind } from '#platform/ui/FuiRelations'
import type { ScrollData } from '#platform/ui/format'

export type Anchor = 'top-left' | 'top' | 'top-right' | 'left' | 'center' | 'right' | 'bottom-left' | 'bottom' | 'bottom-right' | 'fill'
export type Page = string | number
/** What lies below: words and lines take the colours that can be read there. */
export type Ground = 'night' | 'paper'

export interface Place {
  /** Anchor in the part around it, plus the offset `x`, `y`; it stays there when the part changes its size. `fill` keeps the offset on all sides. */
  at?: Anchor
  x?: number
  y?: number
  w?: number
  h?: number
  scale?: number
  /** From left to right, about the pivot. */
  mirrored?: boolean
  turn?: number
  alpha?: number
  hidden?: boolean
  /** Real packages may lack it, so the client must work without it. Tests build their screens without such children. */
  optional?: boolean
  touch?: boolean
  /** Its name is one that the client doesn't bind to members, such as "n3". */
  unbound?: boolean
  data?: string
  /** 1 as third value: `x` and `y` place the pivot. */
  pivot?: [x: number, y: number, anchor?: 1]
  /** Keeps its distance to siblings in place of the part around it: `{ bar: 'right-right' }`. "" is the part around it, and % keeps a proportion. */
  follow?: Record<string, Following | readonly Following[]>
  /** Visible on these pages: `{ login: 'in' }`. */
  show?: Record<string, Page | Page[]>
  /** Other values by page: `{ state: { done: { gray: true } } }`. */
  looks?: Record<string, Record<Page, Partial<Look>>>
}

/** `width%` grows by the same factor. */
export type Following = RelationKind | `${RelationKind}%`

export interface Look {
  x: number
  y: number
  w: number
  h: number
  alpha: number
  turn: number
  gray: boolean
  touch: boolean
  color: string
  text: string
  url: string
  size: number
}

export interface Box {
  readonly w: number
  readonly h: number
}

export interface Motion {
  readonly seconds: number
}

type Pages = (string | [id: string, name: string])[] & { named?: true }

/** Names of pages, which only the content uses, with ids where code selects by id; or how many pages. */
export type Controllers = Record<string, Pages | number>

/** Pages that code selects by these names. All other pages it selects by number. */
export function named(...pages: string[]): Pages {
  return Object.assign(pages, { named: true as const })
}

/**
 * Where a view is cut open when it gets larger than it is drawn: what lies across the cut grows, or stays in the middle of the gap if it has one size
 * only; what lies beyond the cut moves away. It holds for boxes without an anchor of their own.
 * "even" is for pages without a list: surfaces and gaps grow together, and everything else keeps its size.
 */
export interface Cut {
  x?: number | 'even'
  y?: number | 'even'
}

export interface Part extends Place {
  cut?: Cut
  controllers?: Controllers
  transitions?: Record<string, Motion>
  /** Transitions that start by themselves. */
  auto?: string[]
  /** Rows that a list selects are "radio". */
  as?: 'button' | 'check' | 'radio' | 'label' | 'progress' | 'slider' | 'combo'
  /** Members of that kind: `{ max: 1 }`. */
  options?: Record<string, unknown>
  opaque?: boolean
  scroll?: 'x' | 'y' | ScrollData
  clip?: boolean
  hitArea?: string
  mask?: string
  grow?: 'w' | 'h' | 'both'
  on?: Ground
}

export interface WordStyle extends Place {
  style?: 'title' | 'dialog' | 'heading' | 'body' | 'label' | 'hint' | 'number'
  size?: number
  /** A name of the theme's words, "main" to "good", or "#rrggbb". */
  color?: string
  align?: 'left' | 'center' | 'right'
  /** The height follows the words. */
  grow?: boolean
  /** For words without a width, which take as much as they need: they are broken at this one. */
  widest?: number
  /** Several lines from a table, of any length: the type gets smaller until they fit. */
  shrink?: boolean
  font?: string
  /** For words above scenery. */
  outline?: boolean
}

export interface Flow extends Place {
  /** With a name the flow also becomes a group. */
  name?: string
  gap?: number
  pad?: number
  align?: 'start' | 'center' | 'end'
  /** The members are laid out again at run time, so that hidden ones leave no gap. */
  live?: boolean
}
