import { SoundEnum } from '#common/define/SoundEnum'
import { Click } from '#framework/module/bindings'
import type { PassCheckUpLevelOpenParams } from '#modules/UiPassCheckUpLevel/Celebration'
import { Celebration } from '#modules/UiPassCheckUpLevel/Celebration'

const MOTION_MS = 600

/** The advanced pass is the player's. */
export class UiPassCheckUpAdvWindow extends Celebration {
  private isLeaving = false

  override onStartUp(params: PassCheckUpLevelOpenParams = {}): void {
    this.isLeaving = false
    this.begin(params, SoundEnum.PASS_CHECK_ADV, MOTION_MS)
  }

  @Click()
  onTap(): void {
    if (this.isLeaving) return
    this.isLeaving = true
    this.uiCom.getTransition('t1').play()
    this.scheduleOnce(() => this.end(), MOTION_MS)
  }
}
