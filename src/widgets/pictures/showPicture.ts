import { AlignType } from '#common/define/Enums'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'

export const TOP = AlignType.H_CENTER | AlignType.V_TOP
export const BOTTOM = AlignType.H_CENTER | AlignType.V_BOTTOM
export const TOP_LEFT = AlignType.H_LEFT | AlignType.V_TOP
export const BOTTOM_LEFT = AlignType.H_LEFT | AlignType.V_BOTTOM
export const BOTTOM_RIGHT = AlignType.H_RIGHT | AlignType.V_BOTTOM

/** Shows a picture from a bundle in a holder. The loader stays in the holder and is used again. Without a path the picture is removed. */
export function showPicture(holder: FuiComponent, bundle: string, path: string | number | null | undefined, align?: AlignType): ImageLoaderCom {
  const loader = ImageLoaderCom.inside(holder)
  if (align !== undefined) loader.setAlign(align)
  if ((path ?? '') === '') loader.clear()
  else loader.loadBundle(bundle, path as string | number)
  return loader
}
