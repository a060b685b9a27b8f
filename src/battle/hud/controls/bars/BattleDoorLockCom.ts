/*
 * Shows how much of a door's ban is left as a shrinking ring, worked out from the battle clock in
 * each update. `startProgress` sets the time span and undoes an earlier fade; the end comes from
 * `update` or from a call of `endProgress`. An end time of 0 means that nothing is counting, so a
 * fade begun by `endProgress` runs on without `update` touching the ring.
 */
import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import type { DoorLockRing } from '#battle/skins/DoorAniSkin'
import { passedTime } from '#common/BattleTime'
import type { FuiImage } from '#platform/ui/FuiImage'
import { SceneSprite } from '#widgets/skins/SceneSprite'

/** The ring fades out in the last part of its time. */
const FADE_TIME_MS = 600

/** The ring over a barred door. It empties from the ban's start to its end. */
export class BattleDoorLockCom extends SceneSprite implements DoorLockRing {
  private img!: FuiImage
  private startTime = 0
  private endTime = 0

  override onConstruct(): void {
    super.onConstruct()
    this.img = this.getChild('img')
    this.visible = false
  }

  startProgress(endTime: number, startTime: number): void {
    this.endTime = endTime
    this.startTime = startTime
    this.img.visible = true
    this.img.fillAmount = 1
    this.getTransition('t1').stop(false)
    this.alpha = 1
    if (!this.visible) this.getTransition('t0').play()
    this.visible = true
  }

  endProgress(animated: boolean): void {
    if (!this.visible) return
    this.img.fillAmount = this.startTime = this.endTime = 0
    this.getTransition('t0').stop()
    if (animated) this.fadeOut()
    else this.visible = false
  }

  override update(): void {
    if (!this.visible || !this.endTime) return
    const left = this.endTime - passedTime()
    // For a ban from 1000 to 5000, at 2000 there are 3000 left of 4000, so the ring is 0.75 full.
    this.img.fillAmount = left / (this.endTime - this.startTime)
    if (left <= 0) this.endProgress(false)
    else if (left < FADE_TIME_MS) this.fadeOut()
  }

  private fadeOut(): void {
    const fading = this.getTransition('t1')
    // `update` asks for the fade in each frame of the last stretch, and only the first request may
    // start it.
    if (!fading.playing) fading.play(() => this.endProgress(false))
  }
}

bindToBattleUi(BattleDoorLockCom, BATTLE_UI, 'DoorLockCom')
