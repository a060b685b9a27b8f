import { DateUtil } from '#common/DateUtil'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { liftAlerts } from '#framework/ui/alerts'
import { now } from '#platform/engine/time'
import { FuiRoot } from '#platform/ui/FuiRoot'
import type { FuiTextField } from '#platform/ui/FuiTextField'

/** The server has no room for another match. Only the server's push closes this window. */
export class MsgMatchWaitWindow extends MyModuleWindow {
  override _autoSize = false
  private waitTime!: FuiTextField
  private wantTime!: FuiTextField

  override onStartUp(): void {
    const start = now()
    let expected = 0
    const tick = () => {
      const waited = Math.floor((now() - start) / 1000)
      // The server doesn't send a time. Whenever the shown one is over, 30 to 59 seconds are added.
      while (waited >= expected) expected += 30 + Math.floor(30 * Math.random())
      this.waitTime.text = DateUtil.formatTime(waited)
      this.wantTime.text = DateUtil.formatTime(expected)
    }
    tick()
    this.unScheduleAll()
    this.schedule(tick, 1000)
  }

  /** Moves the window to the top again, because the player has just left his room, and the screen behind it can open later than this window. Alerts stay above it. */
  $MODULE_OPEN_COMPLETE(): void {
    this.parent?.addChild(this)
    liftAlerts()
    FuiRoot.inst.adjustWindowLayer()
  }
}
