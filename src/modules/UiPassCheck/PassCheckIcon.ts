/*
 * Decides whether the lobby icon is visible, and keeps its level, bar and red dot up to date.
 * Notifications and the first view lead to updatePassCheckData, which reads the model and ends in
 * redDotType. A click marks the pass as seen in inputCacheProxy, and showRed reads that mark on
 * later updates.
 */
import { LogId, RedDotId, RedDotType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { MVCMgr } from '#framework/MVCMgr'
import { CMD } from '#net/CMD'
import type { Notification } from '#platform/notify/Notification'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import { PassCheckSeasonConfig } from '#tables/readers/PassCheckSeasonConfig'
import { PassCheckModel } from '#widgets/features/pass/PassCheckModel'
import { BaseModuleIconMediator } from '#widgets/icons/BaseModuleIconMediator'
import { selectPage } from '#widgets/selectPage'

/** Opens the pass from the lobby, and shows its level. */
export class PassCheckIcon extends BaseModuleIconMediator {
  /**
   * Undefined at first, so that even an initial NONE counts as a change and starts its animation.
   */
  private dotType: RedDotType | undefined

  override checkCreateSkin(): boolean {
    return !this.typeData.isClose
  }

  override initView(): void {
    this.redDotId(RedDotId.PassCheck)
    this.updatePassCheckData()
  }

  override listNotificationInterests(): string[] {
    return [MainNotes.PASS_CHECK_DATA, MainNotes.CLIENT_POMELO_RECONET_SUCCESS, MainNotes.UPDATE_USER_ACTIVITY_INFO]
  }

  override handleNotification({ name }: Notification): void {
    // Activity news matters only while the icon is hidden, since it may have to appear. The other
    // two notifications refresh it in both states.
    if (name !== MainNotes.UPDATE_USER_ACTIVITY_INFO || !this.visible) this.updatePassCheckData()
  }

  private updatePassCheckData(): void {
    const { pass, levelProgress } = PassCheckModel.inst
    const isOpen = PassCheckSeasonConfig.inst.checkIsOpenSeason(pass.vs)
    if (this.visible !== isOpen) this.visible = isOpen
    if (!isOpen || !this.icon) return
    this.icon.getChild('txtLevel').text = pass.level
    const bar = this.icon.getChild<FuiProgressBar>('expBar')
    bar.max = levelProgress.max
    bar.value = levelProgress.value
    this.redDotType(this.showRed() ? RedDotType.EXCLAM : RedDotType.NONE)
  }

  /** After the player has opened the pass, there is no dot until the game is started again. */
  private showRed(): boolean {
    const model = PassCheckModel.inst
    return !MVCMgr.inputCacheProxy.passCheckRed && (!model.pass.flag || model.levelRewardIdList.length > 0 || model.checkGetReward())
  }

  override redDotType(type: RedDotType): void {
    super.redDotType(type)
    // Without this check each data update would restart the looping animation. The type isn't
    // remembered while there is no icon, so a later call still applies it.
    if (type === this.dotType || !this.icon) return
    this.dotType = type
    const isCalling = type !== RedDotType.NONE
    selectPage(this.icon, 'stateC', !isCalling)
    this.icon.getTransition(isCalling ? 't0' : 't1').stop()
    // A count of -1 repeats the animation until the other state stops it.
    this.icon.getTransition(isCalling ? 't1' : 't0').play(null, -1)
  }

  override onIconClick(): void {
    CMD.instance.operlog(LogId.Log_2033)
    super.onIconClick()
    MVCMgr.inputCacheProxy.passCheckRed = 1
    this.redDotType(RedDotType.NONE)
  }
}
