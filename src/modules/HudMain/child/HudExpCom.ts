/*
 * Shows a button for each of two boosts and one note that both share. `initData` and the status
 * setters decide which buttons are visible, and a tap goes through `toggle`, which places the note
 * and starts its countdown. `onFrame` then refreshes the text until it is empty, which removes the
 * button too. `openFor` ties this together: it says whose time is counted, and null stops the
 * updates.
 */
import { DateUtil } from '#common/DateUtil'
import { GlobalValue } from '#common/GlobalValue'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { TimerId } from '#platform/engine/time'
import { timers } from '#platform/engine/time'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import type { Vec2 } from '#platform/util/geometry'
import { CountdownText } from '#widgets/features/CountdownText'

/** After this time the note is hidden even if its closing transition hasn't ended. */
const CLOSE_TIMEOUT_MS = 500

/**
 * Won games and time are separate allowances, and either one is enough.
 */
export function hasDoubleExp(): boolean {
  const { douExpCnt, douExpTime } = GlobalValue.userInfo
  return douExpCnt > 0 || DateUtil.secondsLeft(douExpTime) > 0
}

export function hasMuYan(): boolean {
  return GlobalValue.userInfo.muYanDay > 0
}

/** Empty when nothing is left. */
function doubleExpText(): string {
  const { douExpCnt, douExpTime } = GlobalValue.userInfo
  const left = DateUtil.secondsLeft(douExpTime)
  const wins = douExpCnt > 0 ? [`双倍经验卡(场数):剩余${douExpCnt}胜场`] : []
  const time = left > 0 ? [`双倍经验卡(时限):${DateUtil.formatTime(left)}`] : []
  // Joining only the parts that exist avoids a blank line when one allowance is used up.
  return [...wins, ...time].join('\n')
}

function muYanText(): string {
  const { muYanDay, muYanTime } = GlobalValue.userInfo
  const left = Math.floor(DateUtil.secondsLeft(muYanTime))
  if (left <= 0) return ''
  // More than one day is shown as a number of days, such as 3天. On the last day the remaining time
  // is shown instead.
  return `幕眼(时限):${muYanDay > 1 ? `${muYanDay}天` : DateUtil.formatTime(left)}`
}

/** A button for each active boost. A tap on it opens a note with the time or games that are left. */
export class HudExpCom extends MyFuiComponent {
  private expBtn!: FuiButton
  private muYanBtn!: FuiButton
  private expCom!: FuiComponent
  private expTxt!: FuiTextField

  /** The button whose note is open; null while the note closes. */
  private openFor: FuiButton | null = null
  private countdown?: CountdownText = undefined
  private closeTimer: TimerId = 0

  override onConstruct(): void {
    super.onConstruct()
    this.expCom.visible = false
  }

  initData(): void {
    this.setExpBtnStatus(hasDoubleExp())
    this.setMuYanBtnStatus(hasMuYan())
  }

  setExpBtnStatus(visible: boolean): void {
    this.setStatus(this.expBtn, visible)
  }

  setMuYanBtnStatus(visible: boolean): void {
    this.setStatus(this.muYanBtn, visible)
  }

  private setStatus(button: FuiButton, visible: boolean): void {
    // Setting the same state again must not close an open note. A real change closes it, even if
    // it belongs to the other button.
    if (button.visible === visible) return
    button.visible = visible
    this.closeNow()
  }

  checkClickExpBtn({ x, y }: Vec2): void {
    // Taps on a visible boost button are left to its own handler. If the note were hidden here
    // first, `toggle` would find `openFor` null and open it again.
    if (![this.expBtn, this.muYanBtn].some((button) => button.visible && button.containsPoint(x, y))) this.hide()
  }

  @Click('expBtn')
  onExp(event: FuiEvent): void {
    event.stopPropagation()
    this.toggle(this.expBtn, doubleExpText)
  }

  @Click('muYanBtn')
  onMuYan(event: FuiEvent): void {
    event.stopPropagation()
    this.toggle(this.muYanBtn, muYanText)
  }

  private toggle(button: FuiButton, words: () => string): void {
    if (this.openFor === button) {
      this.hide()
      return
    }
    // Also cancels a closing still under way, whose timer would otherwise hide the new note within
    // half a second.
    this.closeNow()
    this.openFor = button
    this.expCom.x = button.x + button.width - 3
    this.expCom.visible = true
    this.expCom.getTransition('t0').play()
    this.countdown = new CountdownText(this.expTxt, words)
    // Fills in the text at once instead of on the next frame, and drops the button straight away
    // if nothing is left.
    this.onFrame()
  }

  override onFrame(): void {
    const button = this.openFor
    if (!button) return
    const { douExpTime, muYanTime } = GlobalValue.userInfo
    this.countdown?.update((button === this.expBtn ? douExpTime : muYanTime) || 0)
    if (!this.expTxt.text) this.setStatus(button, false)
  }

  hide(): void {
    if (!this.openFor) return
    // Cleared before the transition ends, so that `onFrame` stops, a second `hide` does nothing,
    // and a tap on the same button opens the note anew.
    this.openFor = null
    this.expCom.getTransition('t0').stop()
    this.expCom.getTransition('t1').play(() => this.closeNow())
    this.closeTimer = timers.once(() => this.closeNow(), CLOSE_TIMEOUT_MS)
  }

  private closeNow(): void {
    timers.clear(this.closeTimer)
    this.openFor = null
    this.expCom.getTransition('t1').stop()
    this.expCom.visible = false
  }

  override dispose(): void {
    // A pending timer would otherwise call `closeNow` on a disposed component.
    timers.clear(this.closeTimer)
    super.dispose()
  }
}
