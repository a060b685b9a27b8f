/*
 * Lets the viewer of a replay pause it, change its speed and leave. Clicks write the playback
 * settings, while `onEcsUpdate`, which `TvAudienceUI` calls during a replay, refreshes the times
 * and hides the bar after idle time. A touch on the UI root restarts that time, so the listener
 * sits outside the bar and has to be removed with it.
 */
import { bindToBattleChild } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import { ExitQuestion } from '#battle/extras/tv/ExitQuestion'
import { BattleTime } from '#common/BattleTime'
import { Config } from '#common/Config'
import { StringUtil } from '#common/StringUtil'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { audio } from '#platform/engine/audio'
import { now } from '#platform/engine/time'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { selectPage } from '#widgets/selectPage'

/** The bar is hidden after this time without a touch. */
const HIDE_DELAY_MS = 5000

/** Controls the pause and speed of a replay, and shows its progress. The battle's clock reads both settings from `Config`. */
export class RecordControlBar extends MyFuiComponent {
  isShow = false
  private btnPause!: FuiButton
  private switchSpeed!: FuiButton
  private playProgress!: FuiProgressBar
  private curTime!: FuiObject
  private totalTime!: FuiObject
  private readonly exit = new ExitQuestion()
  private currentSpeedIndex = 0
  private lastClickTime = now()
  private duration = 0
  private shownSecond = -1

  override onConstruct(): void {
    super.onConstruct()
    // In a battle the UI root gets no clicks, so the touches of its node are used.
    FuiRoot.inst.node.on('touch-start', this.onClickScreen, this)
  }

  @Click('btnAppear')
  showSelf(): void {
    // The idle time restarts first: a bar shown without a touch, as at the start of the battle,
    // could otherwise be hidden by the next update.
    this.onClickScreen()
    this.slide(true)
  }

  @Click('btnDisappear')
  hideSelf(): void {
    this.slide(false)
  }

  onEcsUpdate(_elapsed: number, engineTime: number): void {
    this.showTimes()
    // `engineTime` has to run on the same clock as `now()`. While the bar stays idle this repeats
    // on later updates, and `slide` ignores the repeats.
    if (engineTime - this.lastClickTime > HIDE_DELAY_MS) this.hideSelf()
  }

  @Click()
  onClickScreen(): void {
    this.lastClickTime = now()
  }

  @Click('btnPause')
  onClickPauseRecord(): void {
    const isPaused = this.btnPause.selected
    // A selected button means paused, and the setting is then 0, not 1.
    Config.RECORD_PLAY_PAUSE = isPaused ? 0 : 1
    if (isPaused) audio.pauseAllEffects()
    else audio.resumeAllEffects()
  }

  @Click('switchSpeed')
  onSwitchSpeed(): void {
    const speeds = Config.RECORD_PLAY_SPEED_CFG
    // Wraps after the last speed: with three speeds, 0, 1, 2, 0. The pages of `c1` have to follow
    // the order of the list.
    this.currentSpeedIndex = (this.currentSpeedIndex + 1) % speeds.length
    selectPage(this.switchSpeed, 'c1', this.currentSpeedIndex)
    Config.RECORD_PLAY_SPEED = speeds[this.currentSpeedIndex]
  }

  @Click('btnExit')
  onClickExit(): void {
    this.exit.ask()
  }

  override dispose(): void {
    this.exit.dispose()
    FuiRoot.inst.node.off('touch-start', this.onClickScreen, this)
    super.dispose()
  }

  /** The row of heroes is shown and hidden together with the bar. */
  private slide(isShown: boolean): void {
    if (isShown === this.isShow) return
    this.isShow = isShown
    this.getTransition(isShown ? 'disappear' : 'appear').stop()
    this.getTransition(isShown ? 'appear' : 'disappear').play()
    CombatApi.facade.sendNotification(isShown ? CombatDefine.FADE_IN_WATCH_TARGET_SWITCH : CombatDefine.FADE_OUT_WATCH_TARGET_SWITCH)
  }

  private showTimes(): void {
    const { passedTime, totalTime } = BattleTime.inst
    // Taken once; as long as the total is 0, the next update tries again.
    if (!this.duration) {
      this.duration = totalTime
      this.totalTime.text = StringUtil.formatTimeStrFromSec(totalTime / 1000)
    }
    const second = Math.floor(passedTime / 1000)
    // Text and bar change once a second. If the first update of second 61 comes at 61,200 of
    // 120,000 ms, the bar goes to 51 and stays there until 62,000.
    if (second === this.shownSecond) return
    this.shownSecond = second
    this.curTime.text = StringUtil.formatTimeStrFromSec(second)
    this.playProgress.value = this.duration ? (passedTime / this.duration) * 100 : 0
  }
}

bindToBattleChild(RecordControlBar, 'TvAudienceUI', 'recordControlBar')
