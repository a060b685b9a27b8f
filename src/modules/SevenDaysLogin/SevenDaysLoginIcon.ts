import { LogId, RedDotType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { CMD } from '#net/CMD'
import { BaseModuleIconMediator } from '#widgets/icons/BaseModuleIconMediator'
import { selectPage } from '#widgets/selectPage'

/** The days that give a role or a skin. */
const BONUS_DAYS = [2, 3, 8]

/** Counts down to the next role or skin, and disappears after the last reward. The red dot is part of its own graphics. */
export class SevenDaysLoginIcon extends BaseModuleIconMediator {
  private hasDot = true

  override checkCreateSkin(): boolean {
    return !GlobalValue.userInfo.isSevenDaysLoginCompleted
  }

  override listNotificationInterests(): string[] {
    return [MainNotes.USER_DATA_UPDATE]
  }

  override handleNotification(): void {
    this.update()
  }

  override initView(): void {
    this.update()
  }

  private update(): void {
    const user = GlobalValue.userInfo
    if (!this.icon) return
    if (user.isSevenDaysLoginCompleted) {
      this.removeIcon()
      return
    }
    const next = BONUS_DAYS.find((day) => !user.isReceivedSevenDaysReward(day))
    this.redDotType(user.hasNewSevenDaysReward && !MVCMgr.inputCacheProxy.sevenDayRed ? RedDotType.EXCLAM : RedDotType.NONE)
    selectPage(this.icon, 'role', next ? BONUS_DAYS.indexOf(next) : BONUS_DAYS.length)
    selectPage(this.icon, 'reverseReward', user.sevenDaysGet)
    selectPage(this.icon, 'daysRemain', Math.max(0, (next ?? 0) - user.totalLoginDay))
  }

  override redDotType(type: RedDotType): void {
    const hasDot = type !== RedDotType.NONE
    if (hasDot === this.hasDot) return
    this.hasDot = hasDot
    selectPage(this.icon, 'stateC', !hasDot)
    this.icon?.getTransition(hasDot ? 't0' : 't1').stop()
    this.icon?.getTransition(hasDot ? 't1' : 't0').play()
  }

  override onIconClick(): void {
    super.onIconClick()
    CMD.instance.operlog(LogId.Log_2014)
    MVCMgr.inputCacheProxy.sevenDayRed = 1
    this.redDotType(RedDotType.NONE)
  }
}
