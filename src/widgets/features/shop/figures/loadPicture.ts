/*
 * Puts a bundle's picture into a holder with a given alignment and hands back the loader, so that
 * callers can set it up further. The four constants each join one horizontal and one vertical
 * flag.
 */
import { AlignType } from '#common/define/Enums'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'

export const TOP = AlignType.H_CENTER | AlignType.V_TOP
export const BOTTOM = AlignType.H_CENTER | AlignType.V_BOTTOM
export const TOP_LEFT = AlignType.H_LEFT | AlignType.V_TOP
export const BOTTOM_LEFT = AlignType.H_LEFT | AlignType.V_BOTTOM

/** Shows a picture of a bundle in a holder, at its own size. */
export function loadPicture(holder: FuiComponent, bundle: string, name: string | number, align: AlignType): ImageLoaderCom {
  const loader = ImageLoaderCom.inside(holder)
  loader.setAlign(align)
  loader.loadBundle(bundle, name)
  return loader
}
