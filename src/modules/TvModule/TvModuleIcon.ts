import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { streakText } from '#modules/TvModule/TvEnum'
import { app } from '#platform/engine/App'
import type { TimerId } from '#platform/engine/time'
import { timers } from '#platform/engine/time'
import type { Notification } from '#platform/notify/Notification'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { Streak } from '#session/handlers/AudienceTvHandler'
import { AudienceTvHandler } from '#session/handlers/AudienceTvHandler'
import { CommConfig } from '#tables/readers/CommConfig'
import { BaseModuleIconMediator } from '#widgets/icons/BaseModuleIconMediator'

const MIN_STREAK = 3

/** Opens the TV from the lobby. If another player has a winning streak, the icon shows it in a bubble for some time. */
export class TvModuleIcon extends BaseModuleIconMediator {
  private pending: Streak | null = null
  /** The streak for which the time of the bubble was started. */
  private shown: Streak | null = null
  private timer: TimerId = 0

  private get bubble(): FuiComponent | undefined {
    return this.icon?.getChild<FuiComponent>('seriseCom')
  }

  override checkCreateSkin(): boolean {
    return !this.typeData.isClose
  }

  override initView(): void {
    if (this.bubble) this.bubble.visible = this.bubble.touchable = false
    this.pending ??= AudienceTvHandler.instance.takeStreak()
    this.setData()
  }

  override listNotificationInterests(): string[] {
    return [MainNotes.AUDIENCE_TV_SERISE_WIN, MainNotes.OPEN_AUDIENCE_TV]
  }

  override handleNotification({ name, body }: Notification): void {
    if (name === MainNotes.OPEN_AUDIENCE_TV) this.removeSerise()
    else {
      this.pending = body
      AudienceTvHandler.instance.takeStreak()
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
    if (GlobalValue.userInfo.propelling === 1 && this.pending && this.pending.winningStreakCnt >= MIN_STREAK) this.setTvSerise(this.pending)
  }

  /** The first repetition of a streak doesn't show it longer, the next one does. */
  private setTvSerise(streak: Streak): void {
    const bubble = this.bubble
    if (!bubble) return
    bubble.visible = true
    bubble.getChild('txtSerise').text = streakText(streak.winningStreakCnt)
    const isRepeated = streak.userID === this.shown?.userID && streak.winningStreakCnt === this.shown.winningStreakCnt
    this.shown = isRepeated ? null : streak
    if (isRepeated) return
    timers.clear(this.timer)
    app.onFrame(this.startTime, this)
  }

  /** With the first frame that has the bubble: a page in the background draws none, and its player sees nothing. */
  private startTime(): void {
    app.offFrame(this.startTime, this)
    this.timer = timers.once(() => this.removeSerise(), CommConfig.inst.audienceTVIconSeriseTime * 1000)
  }

  private removeSerise(): void {
    app.offFrame(this.startTime, this)
    timers.clear(this.timer)
    this.pending = this.shown = null
    if (this.bubble) this.bubble.visible = false
  }
}
