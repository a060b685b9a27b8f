/** How players are drawn on the screens after a battle and in rank lists. */
import { AlignType, BundleDefine } from '#common/define/Enums'
import type { SettlementUser } from '#common/define/settlement'
import { StringUtil } from '#common/StringUtil'
import type { UiTextField } from '#framework/ui/UiTextField'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiImage } from '#platform/ui/FuiImage'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import { NoblePrivilegeConfig } from '#tables/readers/NoblePrivilegeConfig'
import { fittingName } from '#widgets/features/profile/playerName'
import { FrameMgr } from '#widgets/frames/FrameMgr'
import { showPicture, showPictureAt } from '#widgets/pictures/showPicture'

const NAME_LENGTH = 12

export function shortName(name: string): string {
  return fittingName(StringUtil.subChineseStr(name, NAME_LENGTH))
}

export function showMasked(field: UiTextField, name: string): void {
  field.text = name
  void field.replaceSensitiveWord()
}

/** The caller has to remove it with `removeAvatar`. */
export function showAvatar(
  box: FuiComponent,
  { headFrameID, avatar, noble }: { headFrameID?: number; avatar?: string; noble?: object | null },
  withNoble = true,
): void {
  if (headFrameID) FrameMgr.instance.setFrameUi(box, headFrameID, avatar, withNoble ? noble : null)
  else removeAvatar(box)
}

export function removeAvatar(box: FuiComponent | undefined): void {
  FrameMgr.instance.removeFrameUi(box)
}

export function showRolePicture(box: FuiComponent, skinId: number, scale = 1): void {
  const loader = showPicture(box, BundleDefine.SKIN_LARGE_IMG, `${skinId}_b`)
  loader.setAlign(AlignType.H_CENTER | AlignType.V_TOP)
  loader.setImageScale(scale)
}

/** `place`: a holder, or what shows the picture itself. false: the player has no VIP level, or hides it. */
export function showVip(place: FuiComponent | FuiLoader | FuiImage, { noble }: SettlementUser): boolean {
  const isShown = noble !== undefined && NoblePrivilegeConfig.inst.canShowVip(noble)
  place.visible = isShown
  if (!isShown) return false
  if (place instanceof FuiComponent) showPicture(place, 'vipIcon', noble.level)
  else showPictureAt(place, 'vipIcon', noble.level)
  return true
}
