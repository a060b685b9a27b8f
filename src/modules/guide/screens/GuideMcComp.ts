import { MainNotes } from '#common/define/MainNotes'
import { MVCMgr } from '#framework/MVCMgr'
import type { ScreenParam } from '#modules/guide/screens/GuideBaseComp'
import { GuideBaseComp } from '#modules/guide/screens/GuideBaseComp'
import { now } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import type { FuiTransition } from '#platform/ui/FuiTransition'
import type { AudioItem } from '#services/sound/AudioItem'
import { playHint } from '#widgets/features/guide/playHint'

const GO_ON = '点击任意地方继续'
/** ms: a tap that was meant for the screen before doesn't count. */
const TAP_GUARD = 800
const TICK = 800
const AFTER_TAP = 3000

/** A page of the story. The player may go on when its countdown is over; a tap shortens that and skips the animation. */
export class GuideMcComp extends GuideBaseComp {
  private page!: FuiComponent
  private param: ScreenParam = {}
  private background: AudioItem | undefined
  private tapsFrom = Number.POSITIVE_INFINITY
  private countUntil = 0
  private isCounting = true

  override onConstruct(): void {
    super.onConstruct()
    this.coverScreen()
    this.page = this.getChild('mc')
    const flash = this.page.findChild('flashMc')
    if (flash) flash.visible = false
    this.onTouch(this.getChild('img'), 'touch-start', () => this.tap())
  }

  override setData(param: ScreenParam): void {
    this.param = param
    this.tapsFrom = Number.POSITIVE_INFINITY
    this.stopTimers()
    this.page.visible = false
    if (param.delayTime === undefined) this.start()
    else this.later(() => this.start(), param.delayTime)
  }

  protected override get leaving(): FuiTransition | null {
    return this.findTransition('t1')
  }

  private start(): void {
    const { num = 0, loopNum = 1, soundId, bgSoundId } = this.param
    this.tapsFrom = now() + TAP_GUARD
    this.page.visible = true
    this.countFrom(num)
    this.page.getTransition('t0').play(() => this.background?.stopAllEffect(), loopNum)
    this.playSound(soundId)
    this.background = this.playSound(bgSoundId)
  }

  private countFrom(ms: number): void {
    this.countUntil = now() + ms
    this.stopTimers()
    this.every(() => this.showCount(), TICK)
    this.showCount()
  }

  private showCount(): void {
    const seconds = Math.floor((this.countUntil - now()) / 1000)
    const words = this.page.getChild<FuiTextField>('numTxt')
    this.isCounting = seconds > 0
    words.text = this.isCounting ? GO_ON + seconds : GO_ON
    for (const part of [words, this.page.findChild('descImg')]) if (part) part.alpha = this.isCounting ? 0.5 : 1
    if (!this.isCounting) this.stopTimers()
  }

  private tap(): void {
    if (now() < this.tapsFrom) return
    const { clickNum = AFTER_TAP, loopNum = 1 } = this.param
    if (this.countUntil - now() > clickNum) {
      this.countFrom(clickNum)
      playHint(this.page.findChild<FuiComponent>('flashMc'))
    }
    const animation = this.page.getTransition('t0')
    if (animation.playing && loopNum === 1) animation.stop(true, true)
    else if (!this.isCounting) {
      this.stopSounds()
      this.page.visible = false
      MVCMgr.facade.sendNotification(MainNotes.GUIDE_UI_MC_PLAY_COMPLETE)
    }
  }
}
