/*
 * Offers to raise a role's level with an experience book. setExpBookData looks up a fitting book
 * and sets the button's look by it; a tap then uses that book or, if there is none, opens a window
 * of other sources. That window is built on first need, kept for later taps and released by
 * resetUI.
 */
import { LogId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { MyComponent } from '#framework/module/MyComponent'
import { buildWindow } from '#framework/module/OwnedWindow'
import { RoleBookUpLevelWin } from '#modules/RoleBook/child/RoleBookUpLevelWin'
import { RoleBookDefine, RoleSkinBtnType } from '#modules/RoleBook/RoleBookDefine'
import { CMD } from '#net/CMD'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { expBookFor, useExpBook } from '#widgets/features/roles/expBooks'
import { RedPointButton } from '#widgets/marks/RedPointButton'
import { selectPage } from '#widgets/selectPage'

/** Gives the role experience with a book of the bag, or shows where to get one. */
export class UiRoleExpBook extends MyComponent(RedPointButton) {
  /**
   * Null when no book was found for the role; onUse then shows the sources instead.
   */
  itemTD: ItemTypeData | null = null
  private roleID = 0
  private sourcesWindow: RoleBookUpLevelWin | null = null

  setExpBookData(role: RoleTypeData): void {
    const record = MVCMgr.roleProxy.getRoleInfo(role.id)
    this.roleID = role.id
    // Shown only for owned roles below the top: with a maxLevel of 20, level 19 shows the button
    // and level 20 hides it.
    this.visible = !!record?.hasRole && record.level < role.maxLevel
    this.itemTD = expBookFor(role)
    this.redDot = !!this.itemTD
    selectPage(this, 'addCtrl', !!this.itemTD)
    // A window built earlier gets its chest count renewed along with the button.
    this.sourcesWindow?.setUpLevelData()
  }

  resetUI(): void {
    this.sourcesWindow?.dispose()
    // Cleared so that the next tap builds a new window rather than showing the disposed one.
    this.sourcesWindow = null
  }

  @Click()
  onUse(): void {
    // Comes first, so a tap that is held back is neither logged nor carried out.
    if (RoleBookDefine.checkGapTime(RoleSkinBtnType.typeBtnUp)) return
    CMD.instance.operlog(LogId.Log_2912)
    if (this.itemTD) useExpBook(this.itemTD, this.roleID)
    else {
      this.sourcesWindow ??= buildWindow(RoleBookUpLevelWin, UIDefine.RoleBook, 'UpLevelWin')
      this.sourcesWindow.setUpLevelData()
      this.sourcesWindow.show()
    }
  }

  override dispose(): void {
    this.resetUI()
    super.dispose()
  }
}
