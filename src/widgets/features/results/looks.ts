/** How players are drawn on the screens after a battle. */
import { BundleDefine } from '#common/define/Enums'
import type { SettlementUser } from '#common/define/settlement'
import type { UiTextField } from '#framework/ui/UiTextField'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiImage } from '#platform/ui/FuiImage'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import { NoblePrivilegeConfig } from '#tables/readers/NoblePrivilegeConfig'
import { showPicture, showPictureAt, TOP } from '#widgets/pictures/showPicture'

export function showMasked(field: UiTextField, name: string): void {
  field.text = name
  void field.replaceSensitiveWord()
}

export function showRolePicture(box: FuiComponent, skinId: number, scale = 1): void {
  showPicture(box, BundleDefine.SKIN_LARGE_IMG, `${skinId}_b`, TOP).setImageScale(scale)
}

/** `place`: a holder, or what shows the picture itself. false: the player has no VIP level, or hides it. */
export function showVip(place: FuiComponent | FuiLoader | FuiImage, { noble }: SettlementUser): boolean {
  const isShown = noble !== undefined && NoblePrivilegeConfig.inst.canShowVip(noble)
  place.visible = isShown
  if (!isShown) return false
  if (place instanceof FuiComponent) showPicture(place, BundleDefine.VIP_ICON, noble.level)
  else showPictureAt(place, BundleDefine.VIP_ICON, noble.level)
  return true
}
