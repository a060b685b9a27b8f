import type { SkeletonFile } from '#platform/skeleton/data'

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
}
