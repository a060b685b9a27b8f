/*
 * Lists the rewards of the trials and lets the player enter or decline. Entering opens the trials
 * and disposes of this window. Declining first asks a question that names the new role: one answer
 * sends the notification for the hand and disposes of the window, the other leads into the same
 * path as the enter button. Rewards and role name are read from the tables when they are needed.
 */
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { askSure } from '#framework/ui/alerts'
import type { Reward } from '#modules/ATGuideUIModule/ATGuideUIItem'
import { ATGuideUIItem } from '#modules/ATGuideUIModule/ATGuideUIItem'
import type { FuiList } from '#platform/ui/FuiList'
import { tagged } from '#platform/ui/text/Tagged'
import type { Bonus } from '#session/rules/RewardUtil'
import { listOf } from '#tables/listOf'
import { ATGuideConfig } from '#tables/readers/ATGuideConfig'
import { ATPassBonusConfig } from '#tables/readers/ATPassBonusConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'

/** Id of the row with the rewards in the table of steps. */
const REWARDS_ROW = 1
/** Id of the row with what all graded trials together bring. */
const GRADED_ROW = 1

/** The table gives the role itself, or the item that stands for it. */
function newRole(): string {
  // A role listed directly wins; otherwise the first item with a roleID counts. If no role is
  // listed and the first such item has roleID 7, the name of role 7 is returned. No id, or a role
  // without a row or a name, ends as an empty string.
  const bonus: Bonus | undefined = ATPassBonusConfig.inst.getTypeData(GRADED_ROW)?.bonus
  const items = listOf(bonus?.itemList).map(({ id }) => ItemConfig.inst.getTypeData(id))
  const id = listOf(bonus?.roleList)[0]?.id ?? items.find((item) => item?.roleID)?.roleID
  return (id && RoleConfig.inst.getTypeData(id)?.name) || ''
}

/** Invites the player to the trials, once. */
export class ATGuideUIWindow extends MyModuleWindow {
  override showModal = true
  override centerDisplay = true
  override _autoSize = false
  private list!: FuiList

  protected override initComponents(): void {
    this.registerComponent('itemComp', ATGuideUIItem)
  }

  override onStartUp(): void {
    const rewards: Reward[] = ATGuideConfig.inst.getTypeData(REWARDS_ROW)?.param?.itemList ?? []
    // The renderer is set before the count, because setting the count is what makes the list draw
    // its rows.
    this.list.itemRenderer = (index, item: ATGuideUIItem) => item.setData(rewards[index])
    this.list.numItems = rewards.length
  }

  @Click('enterBtn')
  onEnter(): void {
    ModuleMgr.openModule(UIDefine.AdvancedTest, true)
    ModuleMgr.disposeModule(UIDefine.ATGuideUIModule)
  }

  @Click('exitBtn')
  onDecline(): void {
    // The window is disposed of in here and not before the question, so that it stays until the
    // player has answered.
    const pointAtStart = () => {
      MVCMgr.facade.sendNotification(MainNotes.HUMAIN_BTN_HAND_MC)
      ModuleMgr.disposeModule(UIDefine.ATGuideUIModule)
    }
    const question = tagged`参与进阶试炼，可提升实战技巧并获得新五行者[color=#FFCC33]${newRole()}[/color]哦\n你确定不参与吗?`
    askSure(question, pointAtStart, () => this.onEnter())
  }
}
