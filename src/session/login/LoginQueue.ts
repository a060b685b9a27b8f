/*
 * Shows the queue alert and counts its estimate down once a second until the queue is hidden or
 * the player cancels. The remaining time is the state shared by the timer and the text, and a new
 * estimate is drawn when it runs out.
 */
import { CallBackVo } from '#common/CallBackVo'
import { AlertBtnType } from '#common/define/Enums'
import { StringUtil } from '#common/StringUtil'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import type { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import type { TimerId } from '#platform/engine/time'
import { timers } from '#platform/engine/time'
import type { Tagged } from '#platform/ui/text/Tagged'
import { tagged } from '#platform/ui/text/Tagged'
import { CommConfig } from '#tables/readers/CommConfig'

/** The alert that is shown while the servers are full. Its waiting time is random, because the gate doesn't send the player's place in the queue. */
export class LoginQueue {
  private loginQueueDlg: MyAlertWindow | null = null
  private loginQueueTimer: TimerId = 0
  /** s */
  private loginQueueTime = 0

  showLoginQueue(onCancel: () => void): void {
    const onCancelled = () => {
      this.hideLoginQueue()
      onCancel()
    }
    // Has to come before the alert is created, whose text reads it.
    this.loginQueueTime = randomWaitingTime()
    this.loginQueueDlg = GameTextTipsMgr.getInstance().createAlert(this.text, AlertBtnType.CANCEL, new CallBackVo(onCancelled)).setWidth(680)
    this.loginQueueTimer = timers.every(() => this.tick(), 1000)
  }

  hideLoginQueue(): void {
    // May also be called with no alert open, as the login does whenever a step ends.
    timers.clear(this.loginQueueTimer)
    this.loginQueueDlg?.dispose()
    this.loginQueueDlg = null
  }

  private tick(): void {
    // 0 is still shown for a second; the next tick gives -1 and draws a new time.
    if (--this.loginQueueTime < 0) this.loginQueueTime = randomWaitingTime()
    this.loginQueueDlg?.setContentText(this.text)
  }

  private get text(): Tagged {
    const time = StringUtil.formatTimeStrFromSec(this.loginQueueTime)
    return tagged`当前小镇人多拥挤，为了保证参赛者比赛顺利\n请您稍作等候，正在为您排队进入小镇\n[color=#61E0E5]预计排队时间 ${time}[/color]`
  }
}

/** A random number of whole minutes, in seconds. */
function randomWaitingTime(): number {
  // Both ends are included: a list of [2, 5] gives 0 to 3 from the remainder by 4, plus 2, so 120
  // to 300 s. Without a table entry it is 60 s.
  const [min, max]: number[] = CommConfig.inst.getTypeData('LoginQueueTime')?.list ?? [1, 1]
  return 60 * (Math.floor((100_000 * Math.random()) % (max - min + 1)) + min)
}
