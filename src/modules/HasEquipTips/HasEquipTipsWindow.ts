/*
 * Fills a warning with the portraits and levels of the roles that wear an item, and passes the
 * answer on. Confirming saves the tick box, closes the window and then sends a notification, on
 * which the listeners can go ahead. Cancelling closes it without saving or sending.
 */
import { FrontIndexDefine } from '#common/define/FrontIndexDefine'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalDefine } from '#framework/GlobalDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { EquipModel } from '#models/EquipModel'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { DialogWindow } from '#widgets/features/items/DialogWindow'
import { campOfEquip } from '#widgets/features/items/equipment'
import { showPortrait } from '#widgets/features/roles/roleLooks'
import { selectPage } from '#widgets/selectPage'

export interface HasEquipTipsOpenParams {
  itemInfo?: ItemInfo
}

/** Warns that the equipment which is about to be used up is worn, and shows by which roles. */
export class HasEquipTipsWindow extends DialogWindow {
  protected override opensLobby = false
  private headList!: FuiList
  private txtHasRole!: FuiObject
  private btnTips!: FuiButton

  override onStartUp({ itemInfo }: HasEquipTipsOpenParams = {}): void {
    // Without an item there is nobody to list, so the window stays as the package made it.
    if (!itemInfo) return
    // The highest level comes first, and the lower id wins a tie. Roles 3, 8 and 1 with the levels
    // 5, 9 and 5 are shown as 8, 1, 3.
    const roles = EquipModel.inst.filterRolesByItemRid(itemInfo.rid).sort((a, b) => b.level - a.level || a.id - b.id)
    this.headList.itemRenderer = (index, head: FuiComponent) => {
      showPortrait(head.getChild<FuiComponent>('headPos').getChild('box'), roles[index].id)
      // A level of 0 is shown as 1.
      head.getChild('txtlevel').text = `Lv.${roles[index].level || 1}`
    }
    this.headList.numItems = roles.length
    this.txtHasRole.text = roles.length
    // The box starts with the saved choice, so confirming without touching it keeps that choice.
    this.btnTips.selected = GlobalDefine.equipUpdateRedPoint()
    selectPage(this, 'campC', campOfEquip(itemInfo.itemTypeData.subType))
  }

  @Click('btnSure')
  onSure(): void {
    // The choice is stored as a number, 1 for a ticked box and 0 for an empty one.
    PlayerHandler.instance.setFrontDayIndex(FrontIndexDefine.equipUpdateRedPoint, Number(this.btnTips.selected))
    this.closeWindow()
    MVCMgr.facade.sendNotification(MainNotes.HAS_EQUIP_TIPS)
  }

  @Click('btnCancel')
  onCancel(): void {
    this.closeWindow()
  }
}
