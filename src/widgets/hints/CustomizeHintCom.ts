/*
 * Fills the full-screen card for a customization and lets the player put it on from there.
 * `initData` stores the ID and type, which `use` reads when the button is tapped. Opening, the
 * delay before taps count and the end of the queue turn come from the base class.
 */
import { CustomizeType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { CustomizeHandler } from '#session/handlers/CustomizeHandler'
import { CustomizeConfig } from '#tables/readers/CustomizeConfig'
import { ItemFxConfig } from '#tables/readers/ItemFxConfig'
import { CardHintCom } from '#widgets/hints/CardHintCom'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'
import { TOP_LEFT } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

/** The page of "lvCtrl" for prizes of the treasure draw. */
const RAREST = 2

/** Shows a new customization of the player. */
export class CustomizeHintCom extends CardHintCom {
  private id = 0
  private type!: CustomizeType

  override onConstruct(): void {
    super.onConstruct()
    this.skinCom.getChildByPath('nameCom/btnUse').onClick(this.use, this)
  }

  /** `picture`: the name of a package, and of its item. */
  initData(customizeID: number, customizeType: CustomizeType, picture: string, cookie?: number): void {
    this.id = customizeID
    this.type = customizeType
    this.open(cookie)
    this.skinCom.getChild('txtDay').visible = false
    const nameCom = this.skinCom.getChild<FuiComponent>('nameCom')
    selectPage(nameCom, 'lvCtrl', RAREST)
    const rows = [CustomizeConfig.inst.getTypeData(customizeType), CustomizeConfig.getCustomizeTypeData(customizeType, customizeID)]
    // Joins the name of the type and that of the customization, so 'Frame' and 'Gold' become
    // 'Frame·Gold'. A row that isn't found is skipped together with its dot.
    nameCom.getChild('nameLab').text = rows.flatMap((row) => row?.name ?? []).join('·')
    const loader = ImageLoaderCom.inside(this.skinCom.getChild('skinDBCom'))
    loader.setAlign(TOP_LEFT)
    loader.loadFuiObj('treasureIcon', picture, picture)
  }

  private use(): void {
    // An item effect is sent with the item it belongs to, the other types with a human role: the
    // one used last, or else the first in the list. Either ID can be undefined if nothing is
    // found.
    const target =
      this.type === CustomizeType.itemFx
        ? { itemID: ItemFxConfig.inst.getTypeData(this.id)?.subId }
        : { roleID: GlobalValue.userInfo.lastHumanId?.roleID ?? MVCMgr.roleProxy.getHumanRoleList()[0]?.id }
    CustomizeHandler.inst.useCustomize({ customizeType: this.type, customizeID: this.id, ...target })
  }
}
