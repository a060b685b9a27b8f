/*
 * Decides from the table of rewards whether the guide's icon is visible and whether it has a red
 * dot. `update` works out both anew, at first display and on each notification. What counts as
 * seen comes from the bits that the guide's window saves in `oldRewardGuide` when it opens.
 */
import { LogId, RedDotId, RedDotType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { MVCMgr } from '#framework/MVCMgr'
import { bitOf, entries, isReached } from '#modules/RewardGuide/entries'
import { CMD } from '#net/CMD'
import { RewardGuideConfig } from '#tables/readers/RewardGuideConfig'
import { BaseModuleIconMediator } from '#widgets/icons/BaseModuleIconMediator'

/** Has a red dot for rewards that the player hasn't seen in the guide. Hidden when all are claimed. */
export class RewardGuideIcon extends BaseModuleIconMediator {
  override listNotificationInterests(): string[] {
    return [MainNotes.USER_DATA_UPDATE, MainNotes.UPDATE_USER_ACTIVITY_INFO]
  }

  override handleNotification(): void {
    this.update()
  }

  override initView(): void {
    this.redDotId(RedDotId.RewardGuide)
    this.update()
  }

  private update(): void {
    const table = RewardGuideConfig.inst
    // Signposts can never be claimed, so they would keep the icon visible for good.
    const unclaimed = table.dicList.filter(({ id }) => !entries[id]?.isSignpost && !table.getState(id).isReceivedReward)
    // Example: `oldRewardGuide` is 5, so rewards 1 and 3 were seen. Reward 2 has bit 2, and 5 & 2
    // is 0, so the dot appears once reward 2 is reached.
    const hasNews = unclaimed.some(({ id }) => !(MVCMgr.inputCacheProxy.oldRewardGuide & bitOf(id)) && isReached(table.getState(id)))
    this.redDotType(hasNews ? RedDotType.EXCLAM : RedDotType.NONE)
    this.visible = unclaimed.length > 0
  }

  override onIconClick(): void {
    super.onIconClick()
    CMD.instance.operlog(LogId.Log_2037)
    // Holds until the next `update`, which decides again from the saved bits.
    this.redDotType(RedDotType.NONE)
  }
}
