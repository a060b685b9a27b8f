/*
 * Runs one story page at a time: setData hides the page, start shows it after any delay, and a
 * countdown decides when a tap may go on. A tap that goes on only hides the page and notifies the
 * tutorial, so the same screen can take the next setData. The countdown and the animation are
 * separate, and a tap may have to end both.
 */
import { MainNotes } from '#common/define/MainNotes'
import { MVCMgr } from '#framework/MVCMgr'
import type { ScreenParam } from '#modules/guide/screens/GuideBaseComp'
import { GuideBaseComp } from '#modules/guide/screens/GuideBaseComp'
import { now } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import type { FuiTransition } from '#platform/ui/FuiTransition'
import type { AudioItem } from '#services/sound/AudioItem'
import { flashIfHidden } from '#widgets/effects'

const CONTINUE_TEXT = '点击任意地方继续'
/** A tap that comes sooner was meant for the screen before. */
const TAP_GUARD_MS = 800
const COUNT_INTERVAL_MS = 800
const WAIT_AFTER_TAP_MS = 3000

/** A page of the story. The player may go on when its countdown is over; a tap shortens that and skips the animation. */
export class GuideMcComp extends GuideBaseComp {
  private page!: FuiComponent
  private param: ScreenParam = {}
  private background: AudioItem | undefined
  /**
   * Infinity turns every tap away until start sets a real time.
   */
  private tapsEnabledAt = Number.POSITIVE_INFINITY
  private countdownEnd = 0
  private isCounting = true

  override onConstruct(): void {
    super.onConstruct()
    this.coverScreen()
    this.page = this.getChild('mc')
    this.page.touchable = false
    const flash = this.page.findChild('flashMc')
    if (flash) flash.visible = false
    this.onTouch(this.getChild('img'), 'touch-start', () => this.tap())
  }

  override setData(param: ScreenParam): void {
    this.param = param
    this.tapsEnabledAt = Number.POSITIVE_INFINITY
    this.stopTimers()
    this.page.visible = false
    if (param.delayTime === undefined) this.start()
    else this.later(() => this.start(), param.delayTime)
  }

  /**
   * The base class plays this before it disposes the screen.
   */
  protected override get exitTransition(): FuiTransition | null {
    return this.findTransition('t1')
  }

  private start(): void {
    const { num = 0, loopNum = 1, soundId, bgSoundId } = this.param
    this.tapsEnabledAt = now() + TAP_GUARD_MS
    this.page.visible = true
    this.countFrom(num)
    this.page.getTransition('t0').play(() => this.background?.stopAllEffect(), loopNum)
    this.playSound(soundId)
    this.background = this.playSound(bgSoundId)
  }

  private countFrom(ms: number): void {
    this.countdownEnd = now() + ms
    this.stopTimers()
    // The timer must exist before showCount runs, because showCount stops it at once when less
    // than a second is left, as with `num` 0.
    this.every(() => this.showCount(), COUNT_INTERVAL_MS)
    this.showCount()
  }

  private showCount(): void {
    // Rounding down ends the wait below one second: from 3000 ms, checks every 800 ms find about
    // 2200, 1400 and 600 ms left, so the third gives 0.
    const seconds = Math.floor((this.countdownEnd - now()) / 1000)
    const label = this.page.getChild<FuiTextField>('numTxt')
    this.isCounting = seconds > 0
    label.text = this.isCounting ? CONTINUE_TEXT + seconds : CONTINUE_TEXT
    for (const part of [label, this.page.findChild('descImg')]) if (part) part.alpha = this.isCounting ? 0.5 : 1
    if (!this.isCounting) this.stopTimers()
  }

  private tap(): void {
    if (now() < this.tapsEnabledAt) return
    const { clickNum = WAIT_AFTER_TAP_MS, loopNum = 1 } = this.param
    // The wait is only ever shortened: by default 5000 ms left become 3000, while 2000 ms left
    // stay.
    if (this.countdownEnd - now() > clickNum) {
      this.countFrom(clickNum)
      flashIfHidden(this.page.findChild<FuiComponent>('flashMc'))
    }
    const animation = this.page.getTransition('t0')
    // The tap that cuts a single run short doesn't also go on, even with the countdown over. With
    // another `loopNum` only the countdown holds the player.
    if (animation.playing && loopNum === 1) animation.stop(true, true)
    else if (!this.isCounting) {
      this.stopSounds()
      this.page.visible = false
      MVCMgr.facade.sendNotification(MainNotes.GUIDE_UI_MC_PLAY_COMPLETE)
    }
  }
}
