/** The `previewArgs` of an entry, as its table has them. */

export const LAYERS = ['main', 'front', 'back', 'shadow'] as const
export type LayerName = (typeof LAYERS)[number]

export interface CustomizePreviewArgs {
  type?: 'role' | 'fx' | 'customFx' | 'remove' | 'seq' | 'wait'
  /** A later record of the same layer with this id replaces or removes what this one has made. */
  id?: number | string
  /** Skins or effects to be shown in turn, and the end effect of each. */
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

/** Fields that a layer lacks are taken from "all". */
export type PreviewConfig = Partial<Record<LayerName | 'all', CustomizePreviewArgs>>

/** The layers in the table's order, completed from "all". */
export function layerRecords({ all = {}, ...layers }: PreviewConfig): [LayerName, CustomizePreviewArgs][] {
  const fill = (own: CustomizePreviewArgs) => Object.fromEntries(Object.entries(all).filter(([field]) => !Reflect.get(own, field)))
  return Object.entries(layers).flatMap(([name, own]) => (own ? [[name as LayerName, { ...own, ...fill(own) }]] : []))
}
