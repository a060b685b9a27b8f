/**
 * The types of the build. Every folder of the content has a `content.ts`, which the build finds by itself. It says how the folder's files become
 * assets.
 */
import type { AssetKind } from '#platform/engine/assets/format'

export interface NewAsset {
  /** Path in the bundle, without ending. A file that names a picture by its file name uses `fileName` of the picture's bytes. */
  path: string
  kind: AssetKind
  /** undefined for frames of a page, which have no file of their own. */
  bytes?: Uint8Array | string
  ending?: string
  /** Size, scale, duration and other data that the loader needs before it loads the file. */
  extra?: Record<string, unknown>
}

/** Words that players will read: their characters go into the fonts. */
export interface Words {
  body?: string
  /** Titles, names on cards, buttons. */
  title?: string
}

export interface Made {
  assets: NewAsset[]
}

/** The smallest part that is built by itself: one package, one table archive, one map. */
export interface Unit {
  /** "ui/Agreement": unique, shown in messages. */
  name: string
  bundle: string
  /** Everything that the result depends on; it is only made again when this has changed. */
  inputs: unknown
  /** Amount of work, by which large units are made first. Otherwise it is estimated: the length of the inputs. */
  work?: number
  words?: Words
  make(): Promise<Made> | Made
}

export interface ContentKind {
  units?(): Unit[] | Promise<Unit[]>
  /** Units that depend on the words of the others: of those in some bundles, or of all. */
  unitsFromWords?(wordsIn: (bundles?: readonly string[]) => Required<Words>): Unit[] | Promise<Unit[]>
}
