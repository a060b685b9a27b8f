import { AlignType } from '#common/define/Enums'
import { LoadMgr } from '#framework/load/LoadMgr'
import { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import type { FuiImage } from '#platform/ui/FuiImage'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiObject } from '#platform/ui/FuiObject'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'

export const TOP = AlignType.H_CENTER | AlignType.V_TOP
export const BOTTOM = AlignType.H_CENTER | AlignType.V_BOTTOM
export const TOP_LEFT = AlignType.H_LEFT | AlignType.V_TOP
export const TOP_RIGHT = AlignType.H_RIGHT | AlignType.V_TOP
export const BOTTOM_LEFT = AlignType.H_LEFT | AlignType.V_BOTTOM
export const BOTTOM_RIGHT = AlignType.H_RIGHT | AlignType.V_BOTTOM

/** Shows a picture from a bundle in a holder. The loader stays in the holder and is used again. Without a path the picture is removed. */
export function showPicture(holder: FuiObject, bundle: string, path: string | number | null | undefined, align?: AlignType): ImageLoaderCom {
  const loader = ImageLoaderCom.inside(holder)
  if (align !== undefined) loader.setAlign(align)
  if ((path ?? '') === '') loader.clear()
  else loader.loadBundle(bundle, path as string | number)
  return loader
}

/** The same for a loader or image of the package, which shows the picture itself. */
export function showPictureAt(place: FuiLoader | FuiImage, bundle: string, path: string | number): void {
  LoadMgr.getInstance().loadRes(bundle, String(path), SpriteFrame, (frame) => {
    // A copy, because a loader destroys what it has shown.
    if (!place.isDisposed) place.spriteFrame = frame.clone()
  })
}
