/*
 * Shows a skin, or an empty card in the camp's look, and lets the player wear it. setItemData
 * fills the card and leaves it in its state away from the middle; onSelected then switches the
 * dress page as the card moves to the centre or leaves it. Ownership and the worn skin are looked
 * up on each such call and not kept here, so calling onSelected again is enough to follow a
 * change.
 */
import { BundleDefine, RoleType } from '#common/define/Enums'
import { Log } from '#common/Log'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { MyComponent } from '#framework/module/MyComponent'
import { Toasts } from '#framework/ui/Toasts'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import type { RoleSkinTypeData } from '#tables/readers/RoleSkinConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import { daysLeftOfSkin } from '#widgets/features/roles/roleFacts'
import { showDaysLeft } from '#widgets/features/roles/roleLooks'
import { showPicture, TOP, TOP_LEFT } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

/** Pages of "dressC". */
enum DressPage {
  NOT_OWNED,
  WORN,
  OWNED,
  /** Owned, and in the middle of the strip. */
  WEARABLE,
}

/** This `restrict` has no page of its own and is shown with that of a quality. */
const BORROWED_LOOK = { restrict: 6, quality: 3 }

/** A card in the strip of skins. A short strip is filled up with cards without a skin. */
export class UiRoleSkinItem extends MyComponent(FuiButton) {
  index = 0
  private bgBox!: FuiComponent
  private skinBox!: FuiComponent
  private nameBox!: FuiComponent
  private restrictBox!: FuiComponent
  private dayLabel!: FuiObject
  private skin: RoleSkinTypeData | null = null

  override onConstruct(): void {
    super.onConstruct()
    // Scaling and turning act about the middle of the card.
    this.setPivot(0.5, 0.5)
    // Touches count only on the background, so pictures that reach beyond it don't widen the card.
    this.hitArea = this.getChild('bg')
  }

  setItemData(role: RoleTypeData, skinId: number | undefined, index: number): void {
    // An id of 0 counts as no skin, just like undefined.
    const skin = skinId ? RoleSkinConfig.inst.getTypeData(skinId) : null
    this.index = index
    // Must precede onSelected and so dressPage, which would otherwise judge the card's previous
    // skin.
    this.skin = skin
    // Page 0 is for cards with a skin; an empty card takes the page of the role's type.
    selectPage(this, 'campTypeC', skin ? 0 : role.type)
    this.onSelected(false)
    // A skin without an itemId is shown with no quality and no restriction, and is logged below.
    this.showQuality(skin?.itemId ? skin : null)
    showDaysLeft(this.dayLabel, skin ? daysLeftOfSkin(role, skin.id) : 0, '天')
    showPicture(this.bgBox, BundleDefine.SKIN_BG_IMG, skin?.bgRes, TOP)
    showPicture(this.skinBox, BundleDefine.SKIN_LARGE_IMG, skin?.bigIcon, TOP).setImageScale(role.type === RoleType.HUMAN ? 0.7 : 0.6)
    if (!skin) return
    if (!skin.itemId) Log.w('RoleBook', `角色${role.id}的皮肤${skin.id}没有itemId`)
    // The default skin shares one name picture among roles; other skins have their own, such as
    // 305_skin for id 305.
    showPicture(this.nameBox, BundleDefine.ROLE_NAME, skin.id === role.defaultSkin ? 'role_name_default' : `${skin.id}_skin`)
  }

  onSelected(isCentred = true): void {
    selectPage(this, 'dressC', this.dressPage(isCentred))
  }

  private dressPage(isCentred: boolean): DressPage {
    const skin = this.skin
    // Ownership is tested first, so a skin that isn't owned never shows as worn, even if the
    // role's record names it.
    if (!skin || !MVCMgr.roleProxy.getSkinInfo(skin.id)?.hasRole) return DressPage.NOT_OWNED
    if (MVCMgr.roleProxy.getRoleInfo(skin.roleID)?.useSkinID === skin.id) return DressPage.WORN
    // Only the centred card offers the skin for wearing; WORN above looks the same in any
    // position.
    return isCentred ? DressPage.WEARABLE : DressPage.OWNED
  }

  private showQuality(skin: RoleSkinTypeData | null): void {
    const restrict = skin?.restrict ?? 0
    // A restriction takes precedence over the quality: restrict 6 gives page 3, restrict 4 gives
    // page 4, and restrict 0 with quality 2 gives page 2.
    selectPage(this, 'qualityC', restrict === BORROWED_LOOK.restrict ? BORROWED_LOOK.quality : restrict || (skin?.quality ?? 0))
    selectPage(this, 'hideBlackC', restrict > 0)
    // The frame uses the real number, so restrict 6 loads 6_quality_frame although its page is
    // that of 3. Without a restriction, null is passed in place of a picture.
    showPicture(this.restrictBox, BundleDefine.SKIN_BG_IMG, restrict ? `${restrict}_quality_frame` : null, TOP_LEFT)
  }

  @Click('btnDress')
  onDress(): void {
    if (!this.skin) return
    const { id, roleID } = this.skin
    // What counts here is owning the role; without it the player gets a message and no request is
    // sent.
    if (MVCMgr.roleProxy.hasRole(roleID)) PlayerHandler.instance.setUseSkinID(roleID, id)
    else Toasts.show('未拥有该角色，无法穿戴哦')
  }
}
