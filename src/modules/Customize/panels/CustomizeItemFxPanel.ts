/*
 * Runs the page for the effects of one battle item at a time. onPanelLoaded() picks an item but
 * only announces it with CUSTOMIZE_ITEM_CHANGED; the choice takes effect in onItemChanged(), which
 * stores the id and refreshes icon and red dot. onListItemSelected() previews the effect that is
 * selected in the list.
 */
import { BundleDefine, CustomizeType, FixType, LogId, RedDotType, RoleType, SELECT_ITEM_ENTRY_TYPE } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { CustomizeOpenParams } from '#modules/Customize/CustomizeData'
import { CustomizeData } from '#modules/Customize/CustomizeData'
import type { CustomizeListItem } from '#modules/Customize/list/CustomizeListItem'
import { CustomizeBasePanel } from '#modules/Customize/panels/CustomizeBasePanel'
import { defaultRoleOf } from '#modules/Customize/panels/camps'
import { CMD } from '#net/CMD'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { ItemConfig } from '#tables/readers/ItemConfig'
import { ItemFxConfig } from '#tables/readers/ItemFxConfig'
import { RedDotCom } from '#widgets/marks/RedDotCom'
import { showPicture } from '#widgets/pictures/showPicture'

/** The effects of one battle item, which the player chooses. */
export class CustomizeItemFxPanel extends CustomizeBasePanel {
  private iconBox!: FuiComponent
  private redDotBox!: FuiComponent
  declare private dot: RedDotCom
  /**
   * 0 until the first item is set; after that it outlasts further loads of the page.
   */
  private itemId = 0

  override onConstruct(): void {
    super.onConstruct()
    this.dot = RedDotCom.create(this.redDotBox)
  }

  onPanelLoaded(params?: CustomizeOpenParams): void {
    const items = ItemConfig.inst.customizeItems
    // The parameter is the id of an effect, and its subId names the item it belongs to.
    const asked = params?.id && ItemFxConfig.inst.getTypeData(params.id, false)?.subId
    // An item chosen earlier comes first, then the one asked for, then the first in the table.
    // With items 11 and 12 and an effect of 12 asked for, a fresh page takes 12, but one already
    // on 11 stays there. Without items nothing is sent.
    const id = this.itemId || (items.find((item) => item.id === asked) ?? items[0])?.id
    if (id) MVCMgr.facade.sendNotification(MainNotes.CUSTOMIZE_ITEM_CHANGED, { id })
  }

  onItemChanged(itemId: number): void {
    if (itemId === this.itemId) return
    // Stored before initRedDot(), which leaves out the effects of the current item.
    this.itemId = itemId
    showPicture(this.iconBox, BundleDefine.ITEM_ICON, itemId).setFixed(FixType.NO_BORDER)
    this.initRedDot()
  }

  /** Shows a red dot if another item has an effect that the player could make or unlock now. */
  private initRedDot(): void {
    const others = ItemFxConfig.inst.dicList.filter((row) => row.subId !== this.itemId).map((row) => new CustomizeData(CustomizeType.itemFx, row))
    // Only turns the dot on; a click on btnSelectItem turns it off.
    if (others.some((entry) => !entry.ownedInfo && (entry.canCombine || entry.hasCard))) this.dot.type = RedDotType.EXCLAM
  }

  onListItemSelected({ customizeData: { typeData } }: CustomizeListItem): void {
    // Stops end sounds too, which updatePreviewWithConfig() leaves playing.
    this.audioStop()
    // Item effects are shown on the skin of the default human role, whatever role was chosen on
    // other pages.
    this.updatePreviewWithConfig(typeData, defaultRoleOf(RoleType.HUMAN).skinId)
    this.updateDebugTxt(`道具：${this.itemId} ${ItemConfig.inst.getTypeData(this.itemId)?.name}`, typeData)
  }

  @Click('btnSelectItem')
  onSelectItemClick(): void {
    CMD.instance.operlog(LogId.Log_3905)
    ModuleMgr.openModule(UIDefine.ItemSelect, true, { entryType: SELECT_ITEM_ENTRY_TYPE.CUSTOMIZE, selectId: this.itemId })
    this.dot.type = RedDotType.NONE
  }
}
