/*
 * Lets the player pick a role from a list that can be narrowed by role type. onStartUp keeps the
 * caller's callback and shows all types; a change of the controller "roleType" refills the list
 * through showGroup. A tap on a card passes its role id to the callback, stores it for the next
 * default and closes the window.
 */
import { BundleDefine, RoleType } from '#common/define/Enums'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { lastRoleKey } from '#modules/Rank/rankPages'
import { storage } from '#platform/engine/storage'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiList } from '#platform/ui/FuiList'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { defaultSkinOf } from '#widgets/features/roles/roleFacts'
import { showPicture, TOP } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

/** Of its place. */
const NAME_ABOVE = 15

class RankRoleCard extends FuiButton {
  roleID = 0

  setRole(role: RoleTypeData): void {
    this.roleID = role.id
    const { bigIcon, bgRes } = defaultSkinOf(role)
    showPicture(FuiUtil.getChildRecursive(this, 'roleBgImg'), BundleDefine.SKIN_BG_IMG, bgRes, TOP)
    showPicture(FuiUtil.getChildRecursive(this, 'roleImg'), BundleDefine.SKIN_LARGE_IMG, bigIcon, TOP)
    // The negative y lifts the name picture 15 above the origin of its parent.
    showPicture(FuiUtil.getChildRecursive(this, 'comName'), BundleDefine.ROLE_NAME, role.nameRes).y = -NAME_ABOVE
  }
}

/** The player chooses the role whose rankings are shown. */
export class RankRoleWindow extends MyModuleWindow {
  override _autoSize = false
  protected override frameOptions = { title: '选择角色', showClose: true }
  private lstList!: FuiList

  private chosen: ((roleID: number) => void) | undefined = undefined

  protected override initComponents(): void {
    // Cards of the list have to be RankRoleCard objects, because showGroup calls setRole on them
    // and the click handler reads their roleID.
    this.registerComponent('RankRoleCard', RankRoleCard)
  }

  protected override initEvent(): void {
    this.getController('roleType').onChanged(() => this.showGroup())
    this.lstList.onItemClick(({ roleID }: RankRoleCard) => {
      this.chosen?.(roleID)
      storage.setItem(lastRoleKey(), String(roleID))
      this.closeWindow()
    })
  }

  override onStartUp({ cb }: { cb?: (roleID: number) => void }): void {
    this.chosen = cb
    selectPage(this, 'roleType', RoleType.ALL)
    // Called outright, so the list is also filled when the controller already stood on this page
    // and reports no change.
    this.showGroup()
  }

  private showGroup(): void {
    // The page index is compared directly with the type of a role, so the controller's pages must
    // keep the numbering of RoleType.
    const side = this.getController('roleType').selectedIndex
    const roles = RoleConfig.inst.getAllSortedList().filter(({ type }) => side === RoleType.ALL || type === side)
    // Sorts by type, then by id. filter has made a new array, so the order in the config stays
    // untouched.
    roles.sort((a, b) => a.type - b.type || a.id - b.id)
    // The renderer is replaced before the count is set, so that the cards are drawn from this
    // group's roles and not the previous ones.
    this.lstList.itemRenderer = (i, card: RankRoleCard) => card.setRole(roles[i])
    this.lstList.numItems = roles.length
    this.lstList.scrollToView(0)
  }
}
