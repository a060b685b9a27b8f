/*
 * Plays the popup for the advanced pass and, after a tap, its closing animation. The base class
 * holds back taps for the first 600 ms; a later tap starts "t1" and calls end after the same time.
 */
import { SoundEnum } from '#common/define/SoundEnum'
import { Click } from '#framework/module/bindings'
import type { PassCheckUpLevelOpenParams } from '#modules/UiPassCheckUpLevel/Celebration'
import { Celebration } from '#modules/UiPassCheckUpLevel/Celebration'

const ANIMATION_MS = 600

/** Tells the player that he has got the advanced pass. */
export class UiPassCheckUpAdvWindow extends Celebration {
  override showModal = false
  private isLeaving = false

  override onStartUp(params: PassCheckUpLevelOpenParams = {}): void {
    this.isLeaving = false
    this.begin(params, SoundEnum.PASS_CHECK_ADV, ANIMATION_MS)
  }

  @Click()
  onTap(): void {
    // A second tap during the closing animation would schedule end twice.
    if (this.isLeaving || this.ignoresTaps) return
    this.isLeaving = true
    this.uiCom.getTransition('t1').play()
    this.scheduleOnce(() => this.end(), ANIMATION_MS)
  }
}
