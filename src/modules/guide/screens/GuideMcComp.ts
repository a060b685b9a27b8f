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
  private _page!: FuiComponent
  private _param: ScreenParam = {}
  private _background: AudioItem | undefined
  private _tapsFrom = Number.POSITIVE_INFINITY
  private _countUntil = 0
  private _isCounting = true

  override onConstruct(): void {
    super.onConstruct()
    this.coverScreen()
    this._page = this.getChild('mc')
    const flash = this._page.findChild('flashMc')
    if (flash) flash.visible = false
    this.onTouch(this.getChild('img'), 'touch-start', () => this._tap())
  }

  override setData(param: ScreenParam): void {
    this._param = param
    this._tapsFrom = Number.POSITIVE_INFINITY
    this.stopTimers()
    this._page.visible = false
    if (param.delayTime === undefined) this._start()
    else this.later(() => this._start(), param.delayTime)
  }

  protected override get leaving(): FuiTransition | null {
    return this.findTransition('t1')
  }

  private _start(): void {
    const { num = 0, loopNum = 1, soundId, bgSoundId } = this._param
    this._tapsFrom = now() + TAP_GUARD
    this._page.visible = true
    this._countFrom(num)
    this._page.getTransition('t0').play(() => this._background?.stopAllEffect(), loopNum)
    this.playSound(soundId)
    this._background = this.playSound(bgSoundId)
  }

  private _countFrom(ms: number): void {
    this._countUntil = now() + ms
    this.stopTimers()
    this.every(() => this._showCount(), TICK)
    this._showCount()
  }

  private _showCount(): void {
    const seconds = Math.floor((this._countUntil - now()) / 1000)
    const words = this._page.getChild<FuiTextField>('numTxt')
    this._isCounting = seconds > 0
    words.text = this._isCounting ? GO_ON + seconds : GO_ON
    for (const part of [words, this._page.findChild('descImg')]) if (part) part.alpha = this._isCounting ? 0.5 : 1
    if (!this._isCounting) this.stopTimers()
  }

  private _tap(): void {
    if (now() < this._tapsFrom) return
    const { clickNum = AFTER_TAP, loopNum = 1 } = this._param
    if (this._countUntil - now() > clickNum) {
      this._countFrom(clickNum)
      playHint(this._page.findChild<FuiComponent>('flashMc'))
    }
    const animation = this._page.getTransition('t0')
    if (animation.playing && loopNum === 1) animation.stop(true, true)
    else if (!this._isCounting) {
      this.stopSounds()
      this._page.visible = false
      MVCMgr.facade.sendNotification(MainNotes.GUIDE_UI_MC_PLAY_COMPLETE)
    }
  }
}
