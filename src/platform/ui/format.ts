/** The file format of UI packages: a JSON file beside the package's textures, fonts and sounds. Values that equal the default are left out. */
import type { RelationKind } from '#platform/ui/FuiRelations'
import type { Tagged } from '#platform/ui/text/Tagged'

export interface PackageData {
  format: 1
  id: string
  name: string
  pages?: string[] // image assets of the same folder
  items: Record<string, ItemData>
}
export type ItemData = ComponentData | PictureData | MovieData | AssetData
export type Pair = [number, number]
export type FrameRect = [page: number, x: number, y: number, w: number, h: number, turned?: 1] // design units

export interface PictureData {
  kind: 'image'
  size: Pair
  frame: FrameRect
  slice?: [l: number, t: number, r: number, b: number]
  tile?: true
}
export interface MovieData {
  kind: 'movieClip'
  size: Pair
  interval: number
  swing?: true
  repeatDelay?: number
  frames: FrameRect[]
}
export interface AssetData {
  kind: 'font' | 'sound'
  file: string
}

export interface ComponentData {
  kind: 'component'
  size: Pair
  as?: 'button' | 'label' | 'comboBox' | 'progressBar' | 'slider' | 'list'
  options?: Record<string, unknown> // members of that kind: mode, sound, titleType, wholeNumbers …
  opaque?: false
  pivot?: [x: number, y: number, anchor?: 1]
  hitArea?: string
  mask?: string // names of children
  clip?: true
  scroll?: ScrollData
  margins?: [l: number, t: number, r: number, b: number]
  grow?: 'w' | 'h' | 'both'
  data?: string
  controllers?: ControllerData[]
  children: ObjectData[]
  transitions?: TransitionData[]
}
export interface ControllerData {
  name: string
  pages: [id: string, name: string][]
  named?: true // code may choose its pages by name
  start?: number
  actions?: { page: string; play?: string; stop?: string; set?: [controller: string, page: string]; touch?: [child: string, on: boolean] }[]
}
export interface ScrollData {
  axis: 'x' | 'y' | 'both'
  bars?: 'auto' | 'always' | 'none'
  step?: number
  snap?: true
  pages?: string | true
  bounce?: false
  inertia?: false
  wheel?: false
  touch?: false
}

export interface ObjectData {
  is: 'object' | 'component' | 'loader' | 'image' | 'movieClip' | 'graph' | 'text' | 'richText' | 'inputText' | 'list' | 'group'
  name?: string
  item?: string // item of this package, or "ui://other/item"
  at: Pair
  size?: Pair
  scale?: Pair
  turn?: number
  alpha?: number
  pivot?: [x: number, y: number, anchor?: 1]
  hidden?: true
  optional?: true // code does without it when a package has none
  touch?: boolean
  gray?: true
  color?: string
  data?: string
  group?: string
  order?: number
  relations?: [kind: RelationKind, target?: string, percent?: 1][] // no target, or "" = the parent
  show?: [controller: string, ...pages: string[]][] // page ids; all must hold
  gears?: { [K in GearKind]?: GearData<GearValues[K]> }
  pages?: Record<string, string> // first pages of the child's own controllers
  set?: Record<string, unknown> // further members of the kind, below
  scroll?: ScrollData
  rows?: ObjectData[] // of a list
}
/** The value of each kind of gear for one page. */
export interface GearValues {
  position: Pair
  size: Pair
  /** Missing members are those of the default. */
  look: { alpha?: number; turn?: number; gray?: boolean; touch?: boolean }
  color: string
  clip: { frame?: number; playing?: boolean }
  text: string | Tagged // in the file a string
  icon: string // also the address of a loader
  fontSize: number
}
export type GearKind = keyof GearValues
export interface GearData<V> {
  by: string
  pages: Record<string, V> // by page id
  otherwise?: V // what the object has by itself when left out
  tween?: number // seconds; position, size, look and color
  ease?: string
}
export interface TransitionData {
  name: string
  auto?: true
  times?: number
  delay?: number
  labels?: Record<string, number>
  tracks: TrackData[]
}
export interface TrackData {
  target?: string // child, "child/grandchild"; none = the component
  prop: keyof TrackValues
  keys: [at: number, value: unknown, ease?: string][] // seconds; the ease leads to this key, none = a step
}
/** The type of the keys' values, by kind of track. */
export interface TrackValues {
  shift: Pair // added to the drawn place only
  position: Pair
  size: Pair
  scale: Pair
  turn: number
  alpha: number
  color: string
  visible: boolean
  clip: [frame: number, playing?: boolean]
  text: string
  icon: string
  sound: string | [item: string, volume: number]
  transition: string | [name: string, times: number] // of the target
}
