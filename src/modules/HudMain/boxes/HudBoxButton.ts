import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { Click, Controller } from '#framework/module/bindings'
import { BoxState } from '#models/UserProxy'
import { HudRedButton } from '#modules/HudMain/child/HudRedButton'
import type { FuiController } from '#platform/ui/FuiController'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { Advertisement, ShareADConfig } from '#tables/readers/ShareADConfig'
import { CountdownText } from '#widgets/features/CountdownText'

/** `boxDot` of the input cache, which outlives the lobby. */
enum BoxDot {
  UNDECIDED,
  SHOWN,
  CLEARED,
}

/** Shows the time left for the box that is being unlocked. If there is none, it has a dot when a box is new or can be opened. */
export class HudBoxButton extends HudRedButton {
  @Controller('time') private timeC!: FuiController
  private labTime!: FuiTextField

  /** One bit for each slot, from the previous frame. */
  private waiting = 0
  private ready = 0
  private countdown?: CountdownText = undefined

  override onFrame(): void {
    const { boxList } = GlobalValue.userInfo
    let waiting = 0
    let ready = 0
    let unlockedAt = 0
    for (const slot in boxList) {
      const state = MVCMgr.userProxy.getBoxState(boxList[slot])
      if (state === BoxState.WAITING) waiting |= 1 << Number(slot)
      else if (state === BoxState.READY) ready |= 1 << Number(slot)
      else unlockedAt = boxList[slot].time!
    }
    const isNew = (waiting & ~this.waiting) !== 0 || (ready & ~this.ready) !== 0
    this.waiting = waiting
    this.ready = ready

    const cache = MVCMgr.inputCacheProxy
    if (unlockedAt) cache.boxDot = BoxDot.CLEARED
    else if (isNew || (cache.boxDot === BoxDot.UNDECIDED && (waiting | ready || ShareADConfig.inst.isLeftToday(Advertisement.NewBox))))
      cache.boxDot = BoxDot.SHOWN
    if (cache.boxDot !== BoxDot.UNDECIDED) this.redDot.num = cache.boxDot === BoxDot.SHOWN ? 1 : 0
    this.showCountdown(unlockedAt)
  }

  /** 0: no box is being unlocked. */
  private showCountdown(unlockedAt: number): void {
    this.countdown ??= new CountdownText(this.labTime)
    if (unlockedAt) this.countdown.update(unlockedAt)
    this.labTime.visible = unlockedAt > 0
    this.timeC.selectedIndex = !!unlockedAt
  }

  @Click()
  onSeen(): void {
    MVCMgr.inputCacheProxy.boxDot = BoxDot.CLEARED
  }
}
