import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { streakText } from '#modules/TvModule/TvEnum'
import type { TimerId } from '#platform/engine/time'
import { timers } from '#platform/engine/time'
import type { Notification } from '#platform/notify/Notification'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { CommConfig } from '#tables/readers/CommConfig'
import { BaseModuleIconMediator } from '#widgets/icons/BaseModuleIconMediator'

const NOTABLE_STREAK = 3

/** Body of `AUDIENCE_TV_SERISE_WIN`. */
interface Streak {
  userID: string
  winningStreakCnt: number
}

/** The lobby's way into the TV. For a while it shows another player's winning streak in a bubble. */
export class TvModuleIcon extends BaseModuleIconMediator {
  private _pending: Streak | null = null
  /** The one whose time is running. */
  private _shown: Streak | null = null
  private _timer: TimerId = 0

  private get _bubble(): FuiComponent | undefined {
    return this.icon?.getChild<FuiComponent>('seriseCom')
  }

  override checkCreateSkin(): boolean {
    return !this.typeData.isClose
  }

  override initView(): void {
    if (this._bubble) this._bubble.touchable = false
    this.setData()
  }

  override listNotificationInterests(): string[] {
    return [MainNotes.AUDIENCE_TV_SERISE_WIN, MainNotes.OPEN_AUDIENCE_TV]
  }

  override handleNotification({ name, body }: Notification): void {
    if (name === MainNotes.OPEN_AUDIENCE_TV) this.removeSerise()
    else {
      this._pending = body
      this.setData()
    }
  }

  override onIconClick(): void {
    super.onIconClick()
    this.removeSerise()
  }

  override dispose(): void {
    this.removeSerise()
    super.dispose()
  }

  private setData(): void {
    if (GlobalValue.userInfo.propelling === 1 && this._pending && this._pending.winningStreakCnt >= NOTABLE_STREAK) this.setTvSerise(this._pending)
  }

  /** Repeated pushes of the same streak don't show it longer. */
  private setTvSerise(streak: Streak): void {
    const bubble = this._bubble
    if (!bubble || (streak.userID === this._shown?.userID && streak.winningStreakCnt === this._shown.winningStreakCnt)) return
    this._shown = streak
    bubble.visible = true
    bubble.getChild('txtSerise').text = streakText(streak.winningStreakCnt)
    timers.clear(this._timer)
    this._timer = timers.once(() => this.removeSerise(), CommConfig.inst.audienceTVIconSeriseTime * 1000)
  }

  private removeSerise(): void {
    timers.clear(this._timer)
    this._pending = this._shown = null
    if (this._bubble) this._bubble.visible = false
  }
}
