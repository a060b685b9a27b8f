/*
 * Shows the bag of one role, with the large picture of its default skin and a picture of its name;
 * the odds and prices come from the parent class. The camp is read from the role's own row, which
 * is found by the shop row's roleID.
 */
import type { RoleType } from '#common/define/Enums'
import { AlignType, BundleDefine } from '#common/define/Enums'
import { OddsGiftBagWindow } from '#modules/BuyGiftBag/OddsGiftBagWindow'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import type { ShopTypeData } from '#tables/readers/ShopConfig'
import { BOTTOM, showPicture } from '#widgets/pictures/showPicture'

const FIGURE_SCALE = 0.9

/** The equipment of one role. */
export class UiGifBagWindow3 extends OddsGiftBagWindow {
  protected override readonly ownerKey = 'roleID'
  private roleIcon!: FuiComponent
  private roleNameIcon!: FuiComponent

  protected override campOf({ roleID }: ShopTypeData): RoleType | undefined {
    // Gives undefined if the table has no such role.
    return RoleConfig.inst.getTypeData(roleID)?.type
  }

  protected override showBag(mainRow: ShopTypeData): void {
    super.showBag(mainRow)
    // An unknown role passes undefined as the skin's ID, so the result is checked before its
    // picture is used. The name picture doesn't depend on it.
    const skin = RoleSkinConfig.inst.getTypeData(RoleConfig.inst.getTypeData(mainRow.roleID)?.defaultSkin)
    const box = this.roleIcon.getChild<FuiComponent>('box')
    box.setScale(FIGURE_SCALE, FIGURE_SCALE)
    if (skin) showPicture(box, BundleDefine.SKIN_LARGE_IMG, skin.bigIcon, BOTTOM)
    showPicture(this.roleNameIcon, BundleDefine.ROLE_RECOMM_DESC, `${mainRow.roleID}_n`, AlignType.CENTER)
  }
}
