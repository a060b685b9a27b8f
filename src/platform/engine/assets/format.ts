/** The files that describe built content: one folder for each bundle, `index.json` in it, `bundles.json` beside them. */

export type AssetKind = 'json' | 'text' | 'buffer' | 'image' | 'frame' | 'audio' | 'font' | 'particle' | 'tiled' | 'material' | 'shader' | 'skeleton' | 'atlas'

/** Path without ending, kind, file in the bundle's folder ("" for none), whatever the kind has to know before the file is read. A short text may stand there as `text`, in place of a file. */
export type AssetRow = [path: string, kind: AssetKind, file: string, extra?: Record<string, unknown>]

/** A file that holds many small ones, one after another: its name, and each of them with its bytes. */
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
 * Lists of the bundle "fonts": family to its files and the characters in them, as in a style sheet. "first" holds the
 * characters of the first screens, "usual" the others that the content uses, "whole" all, for names and chats.
 */
export type FontSlices = Record<string, [file: string, unicodeRange: string][]>
