/** The files that describe built content: one folder for each bundle, `index.json` in it, `bundles.json` beside them. */

export type AssetKind = 'json' | 'text' | 'buffer' | 'image' | 'frame' | 'audio' | 'font' | 'particle' | 'tiled' | 'material' | 'shader' | 'skeleton' | 'atlas'

/**
 * Path without extension, kind, file name in the bundle's folder ("" for none), and whatever the loader needs before it
 * reads the file. A short text may be stored here as `text`, without a file.
 */
export type AssetRow = [path: string, kind: AssetKind, file: string, extra?: Record<string, unknown>]

/** A pack: one file that contains many small ones. Its name, then name and size of each file in it. */
export type PackRow = [pack: string, files: [file: string, size: number][]]

export interface BundleIndex {
  name: string
  /** Hash of the whole bundle. */
  version: string
  /** Listed in this order. */
  assets: AssetRow[]
  /** Files that aren't listed here lie in the folder by themselves. */
  packs?: PackRow[]
}

/** Name to version of every bundle. */
export type BundleList = Record<string, string>

/**
 * The lists of the bundle "fonts": for each font family its files, and the characters in each. "first" has the
 * characters of the first screens, "usual" all others in the game's own texts, "whole" every character, for names and
 * chats.
 */
export type FontSlices = Record<string, [file: string, unicodeRange: string][]>
