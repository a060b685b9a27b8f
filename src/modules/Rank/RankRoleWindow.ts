import { FixType, RoleType } from '#common/define/Enums'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { lastRoleKey } from '#modules/Rank/rankPages'
import { storage } from '#platform/engine/storage'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiList } from '#platform/ui/FuiList'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import { showRolePicture } from '#widgets/features/results/looks'
import { showPicture } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

const FIGURE_SCALE = 0.62

class RankRoleCard extends FuiButton {
  roleID = 0

  setRole({ id, defaultSkin, nameRes }: RoleTypeData): void {
    this.roleID = id
    const skin = RoleSkinConfig.inst.getTypeData(defaultSkin)
    if (skin?.bgRes) showPicture(FuiUtil.getChildRecursive(this, 'roleBgImg'), 'bgImg', skin.bgRes).setFixed(FixType.NO_BORDER)
    showRolePicture(this.getChild('roleImg'), defaultSkin, FIGURE_SCALE)
    showPicture(this.getChild('comName'), 'roleName', nameRes)
  }
}

/** The player chooses the role whose rankings are shown. */
export class RankRoleWindow extends MyModuleWindow {
  override _autoSize = false
  private lstList!: FuiList

  private chosen: ((roleID: number) => void) | undefined = undefined

  protected override initComponents(): void {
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
    this.showGroup()
  }

  private showGroup(): void {
    const side = this.getController('roleType').selectedIndex
    const roles = RoleConfig.inst.getAllSortedList().filter(({ type }) => side === RoleType.ALL || type === side)
    roles.sort((a, b) => a.type - b.type || a.id - b.id)
    this.lstList.itemRenderer = (i, card: RankRoleCard) => card.setRole(roles[i])
    this.lstList.numItems = roles.length
    this.lstList.scrollToView(0)
  }
}
