import { BundleDefine } from '#common/define/Enums'
import type { ArmatureFile, SkeletonFile } from '#platform/skeleton/data'
import type { Animations } from './keys'

export const FPS = 30

/** A part as a drawing around the bone it hangs on. */
export interface Drawn {
  /** Left, top, width and height, seen from the bone. */
  box: [x: number, y: number, w: number, h: number]
  /** SVG in the same coordinates. */
  inside: string
}

/** One skeleton with its pictures. Displays without place stand where their drawing was made. */
export interface Rig {
  bundle: string
  /** "folder/name": the assets are "folder/name_ske" and "folder/name_tex". */
  path: string
  file: SkeletonFile
  pictures: Record<string, Drawn>
  /** Large drawings that may be stored with losses that nobody sees. */
  painted?: true
  /** Moving light without sharp edges, for which half the density is enough. */
  soft?: true
}

/** A bone, and what hangs on it under the same name. */
export interface Part {
  name: string
  /** Name of an earlier part that this one hangs on; by default the root. */
  on?: string
  at?: [x: number, y: number]
  turn?: number
  /** Of several drawings, the one at `index` is shown; -1: none. */
  look?: Drawn | Drawn[]
  index?: number
  alpha?: number
}

/** A drawing with its box, which reaches `aside` to both sides of the bone, and up and down. */
export function within(aside: number, up: number, down: number, inside: string): Drawn {
  const [x, top, bottom] = [aside, up, down].map(Math.ceil)
  return { box: [-x, -top, 2 * x, top + bottom], inside }
}

export const around = (radius: number, inside: string): Drawn => within(radius, radius, radius, inside)

/** A skeleton of the bundle "effect". `parts`: in drawing order; `size`: the box that takes touches. */
export function assemble(path: string, parts: Part[], animations: Animations, size?: [width: number, height: number]): Rig {
  const looksOf = ({ look }: Part) => (look ? [look].flat() : [])
  // A drawing that several parts show is stored once.
  const drawings = [...new Set(parts.flatMap(looksOf))]
  const slots = parts
    .filter(({ look }) => look)
    .map((part) => ({
      name: part.name,
      bone: part.name,
      index: part.index,
      alpha: part.alpha,
      displays: looksOf(part).map((look) => ({ image: `p${drawings.indexOf(look)}` })),
    }))
  const bones: ArmatureFile['bones'] = [['root', null, 0, 0, 0]]
  for (const { name, on = 'root', at: [x, y] = [0, 0], turn = 0 } of parts) bones.push([name, on, x, y, turn])
  return {
    bundle: BundleDefine.EFFECT,
    path,
    file: { fps: FPS, armatures: { Armature: { size, bones, slots, animations } } },
    pictures: Object.fromEntries(drawings.map((drawing, i) => [`p${i}`, drawing])),
  }
}

/** For the bundle "db", where each skeleton has a folder. */
export const inDb = (rig: Rig): Rig => ({ ...rig, bundle: BundleDefine.DB_ASSETS, path: `${rig.path}/${rig.path}` })
