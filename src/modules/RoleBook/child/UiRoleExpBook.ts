import { ItemId, LogId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyComponent } from '#framework/module/MyComponent'
import { buildWindow } from '#framework/module/OwnedWindow'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { RoleBookUpLevelWin } from '#modules/RoleBook/child/RoleBookUpLevelWin'
import { RoleBookDefine, RoleSkinBtnType } from '#modules/RoleBook/RoleBookDefine'
import { CMD } from '#net/CMD'
import { ItemHandler } from '#session/handlers/ItemHandler'
import { listOf } from '#tables/listOf'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { RedPointButton } from '#widgets/marks/RedPointButton'
import { selectPage } from '#widgets/selectPage'

/** Cards that any role can use, those with the most experience first. */
const GENERAL_CARDS: readonly number[] = [ItemId.EXP_CARD3, ItemId.EXP_CARD2, ItemId.EXP_CARD]

const isHeld = (id: number) => MVCMgr.itemProxy.getItemTotalAmount(id) > 0

/** The role's own book with the least experience, else the general card with the most. */
function chooseItem(role: RoleTypeData): ItemTypeData | null {
  const rowsOfHeld = (ids: readonly number[]) => ids.filter(isHeld).flatMap((id) => ItemConfig.inst.getTypeData(id) ?? [])
  return rowsOfHeld(listOf(role.expItemIds)).sort((a, b) => a.quality - b.quality)[0] ?? rowsOfHeld(GENERAL_CARDS)[0] ?? null
}

/** Gives the role experience with a book of the bag, or shows where to get one. */
export class UiRoleExpBook extends MyComponent(RedPointButton) {
  itemTD: ItemTypeData | null = null
  private roleID = 0
  private sourcesWindow: RoleBookUpLevelWin | null = null

  setExpBookData(role: RoleTypeData): void {
    const record = MVCMgr.roleProxy.getRoleInfo(role.id)
    this.roleID = role.id
    this.visible = !!record?.hasRole && record.level < role.maxLevel
    this.itemTD = chooseItem(role)
    this.redDot = !!this.itemTD
    selectPage(this, 'addCtrl', !!this.itemTD)
    this.sourcesWindow?.setUpLevelData()
  }

  resetUI(): void {
    this.sourcesWindow?.dispose()
    this.sourcesWindow = null
  }

  @Click()
  onUse(): void {
    if (RoleBookDefine.checkGapTime(RoleSkinBtnType.typeBtnUp)) return
    CMD.instance.operlog(LogId.Log_2912)
    if (this.itemTD) this.use(MVCMgr.itemProxy.getFirstItemByItemId(this.itemTD.id))
    else {
      this.sourcesWindow ??= buildWindow(RoleBookUpLevelWin, UIDefine.RoleBook, 'UpLevelWin')
      this.sourcesWindow.setUpLevelData()
      this.sourcesWindow.show()
    }
  }

  private use(entry: ItemInfo | undefined): void {
    if (!entry) return
    if (GENERAL_CARDS.includes(entry.id)) ModuleMgr.openModule(UIDefine.ExpCard, false, { roleID: this.roleID })
    else void ItemHandler.instance.costItem(entry.rid, 1)
  }

  override dispose(): void {
    this.resetUI()
    super.dispose()
  }
}
