/*
 * Shows how far the tasks of the first day have come, beside the role they give. The item cell is
 * set up once at construction, while setFirstDayData rewrites the text, the bar and the page at
 * each refresh of the window. The story button opens the role book at the same role, so the two
 * ids in REWARD must be changed together.
 */
import { ItemQuality } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import { NewPlayerTaskConfig } from '#tables/readers/NewPlayerTaskConfig'
import { showItemCell } from '#widgets/features/items/cells'
import { SeletRoleType } from '#widgets/features/roles/SeletRoleType'
import { selectPage } from '#widgets/selectPage'

/** The role that the tasks of the first day give, and the item with which it is shown. */
const REWARD = { roleID: 109, itemID: 109_011 }

export class NewPlayerTaskFirstDay extends MyFuiComponent {
  private txtProgress!: FuiObject
  private taskBar!: FuiProgressBar

  override onConstruct(): void {
    super.onConstruct()
    showItemCell(this.getChild('roleBox'), REWARD.itemID, { quality: ItemQuality.Blue }).showItemAni()
  }

  setFirstDayData(): void {
    const total = NewPlayerTaskConfig.inst.getTaskList(1, false).length
    // With 2 of 5 tasks finished, the text reads "2/5" and the bar stands at 2 of 5.
    const count = NewPlayerTaskConfig.inst.getFinishTaskAmount(1)
    this.txtProgress.text = `${count}/${total}`
    this.taskBar.max = total
    this.taskBar.value = count
    // An empty task list counts as complete, because 0 >= 0.
    selectPage(this, 'progressC', count >= total)
  }

  @Click('btnCartoon')
  onStory(): void {
    ModuleMgr.openModule(UIDefine.RoleBook, true, { roleID: REWARD.roleID, selectType: SeletRoleType.ROLE_STORY })
  }
}
