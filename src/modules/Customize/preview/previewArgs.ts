/** The `previewArgs` of an entry, as its table has them. */

export const LAYERS = ['main', 'front', 'back', 'shadow'] as const
export type LayerName = (typeof LAYERS)[number]

export interface CustomizePreviewArgs {
  type?: 'role' | 'fx' | 'customFx' | 'remove' | 'seq' | 'wait'
  /** Within its layer: a later record with the same one replaces or removes what this one has made. */
  id?: number | string
  /** Skins or effects that take turns, and the effects that end each of them. */
  ids?: number[]
  endIds?: number[]
  anim?: string
  x?: number
  y?: number
  angle?: number
  /** A role with 0 plays once; a sequence that has it starts over. */
  loop?: number
  /** ms of the start effect and of the end effect. */
  duration?: number[]
  /** The steps of a sequence, and the ms of a waiting step. */
  data?: CustomizePreviewArgs[]
  time?: number
}

/** "all" has what the layers leave out. */
export type PreviewConfig = Partial<Record<LayerName | 'all', CustomizePreviewArgs>>

/** In the table's order, each completed from "all". */
export function layerRecords({ all = {}, ...layers }: PreviewConfig): [LayerName, CustomizePreviewArgs][] {
  const fill = (own: CustomizePreviewArgs) => Object.fromEntries(Object.entries(all).filter(([field]) => !Reflect.get(own, field)))
  return Object.entries(layers).flatMap(([name, own]) => (own ? [[name as LayerName, { ...own, ...fill(own) }]] : []))
}
