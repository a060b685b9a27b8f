/*
 * Shows the rankings of a single role together with its name and figure. loadPage picks a default
 * role if none is set and hands a list name made of role and tab to its RankBoard, which loads and
 * draws the rows. The board's callback is passed on as the UPDATE_LIST event, so the owner can
 * describe the list. selectRole is the way back from the role chooser and reloads the tab loaded
 * last.
 */
import { anyOf } from '#common/ArrayUtil'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { RankBoard } from '#modules/Rank/RankBoard'
import type { RankItemMy } from '#modules/Rank/rankItems'
import { lastRoleKey, ROLE_CHOOSER, ROLE_PAGE, rankNameOf } from '#modules/Rank/rankPages'
import { storage } from '#platform/engine/storage'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { RoleFigure } from '#widgets/features/roles/RoleFigure'

/** The role that was last chosen on this device, else the last played one, else any role of the player, else any. */
function defaultRole(): RoleTypeData {
  // In order of preference. A missing id becomes NaN or 0 in Number() below, and a candidate
  // counts only if its table row has isShow.
  const ids = [storage.getItem(lastRoleKey()), GlobalValue.userInfo.useRole.last?.roleID, anyOf(MVCMgr.roleProxy.getAllRoleList())?.id]
  const known = ids.map((id) => RoleConfig.inst.getTypeData(Number(id), false)).find((role) => role?.isShow)
  return known ?? RoleConfig.inst.getAllSortedList()[0]
}

/** The lists of one role. */
export class RankRolePage extends MyFuiComponent {
  /** Event with the table's row of the list that is shown. */
  static readonly UPDATE_LIST = 'UPDATE_LIST'

  private lstRoleRank!: FuiList
  private comRoleDown!: RankItemMy
  private comRoleBg!: FuiComponent
  private txtRoleName?: FuiTextField

  declare board: RankBoard
  /**
   * 0 means that no role is set yet, which makes loadPage choose the default.
   */
  private roleID = 0
  private tab = 0
  declare private figure: RoleFigure

  override onConstruct(): void {
    super.onConstruct()
    this.figure = new RoleFigure(this.comRoleBg)
    this.board = new RankBoard(this, this.lstRoleRank, this.comRoleDown, (row) => this.emit(RankRolePage.UPDATE_LIST, row))
  }

  clear(): void {
    // Back to 0, so the next loadPage works out the default role anew.
    this.roleID = 0
    this.figure.free()
    this.board.clear()
  }

  /** Always loads the ranking again. true: it was loaded. */
  loadPage(tab: number): Promise<boolean> {
    if (!this.roleID) this.showRole(defaultRole())
    this.tab = tab
    // Role 308 on the third tab gives "role308t".
    return this.board.show(`role${this.roleID}${rankNameOf(ROLE_PAGE, tab)}`, true)
  }

  selectRole(roleID: number): void {
    const role = RoleConfig.inst.getTypeData(roleID)
    // The chooser is a separate window and may call back after this page has been disposed.
    if (!role || this.isDisposed) return
    this.showRole(role)
    void this.loadPage(this.tab)
  }

  private showRole({ id, name, defaultSkin }: RoleTypeData): void {
    this.roleID = id
    if (this.txtRoleName) this.txtRoleName.text = name
    this.figure.show(defaultSkin)
  }

  @Click('btnRoleChange')
  onRoleChange(): void {
    // Starts the same module again; the type makes its mediator open the chooser, which calls cb
    // with the chosen role.
    ModuleMgr.openModule(UIDefine.Rank, false, { type: ROLE_CHOOSER, cb: (roleID) => this.selectRole(roleID) })
  }

  override dispose(): void {
    this.figure.free()
    super.dispose()
  }
}
