import type { AnimationState } from '#platform/skeleton/AnimationState'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { AniDbSkin } from '#widgets/skins/AniDbSkin'

/** The ring that counts down over a barred door. Times are ms of the battle. */
export interface DoorLockRing extends FuiComponent {
  startProgress(endTime: number, startTime: number): void
  update(): void
  endProgress(animated: boolean): void
}

/** A door. After the animation of a swing it shows a still one, open or closed. While opening it is banned, a ring counts down once the door has swung shut. */
export class DoorAniSkin extends AniDbSkin {
  openAniName = ''
  openAniNameNow = ''
  closeAniName = ''
  closeAniNameNow = ''
  doorLockComp: DoorLockRing | null = null
  /** A ban whose countdown has not begun. */
  private waitingBan: { start: number; end: number } | null = null

  override update(): void {
    // A door that is out of sight never reports the end of its swing, so the countdown starts at once.
    if (this.waitingBan && !this.isClosing()) this.startCountdown()
    this.doorLockComp?.update()
    this.doPlay()
  }

  getIsOpened(): boolean {
    return this.isPlayingEither(this.openAniName, this.openAniNameNow)
  }

  /** Shows the door at rest when a swing has ended. */
  doPlay(): void {
    if (!this.playComplete()) return
    if (this.curretnAnimationName === this.closeAniName) this.play(this.closeAniNameNow, 1)
    else if (this.curretnAnimationName === this.openAniName) this.play(this.openAniNameNow, 1)
  }

  closeAniNow(): void {
    if (!this.defers(this.closeAniNow) && !this.isPlayingEither(this.closeAniName, this.closeAniNameNow)) this.play(this.closeAniNameNow, 1)
  }

  openAniNow(): void {
    if (!this.defers(this.openAniNow) && !this.getIsOpened()) this.play(this.openAniNameNow, 1)
  }

  closeAni(): void {
    if (!this.defers(this.closeAni)) this.playSwing(this.closeAniName)
  }

  openAni(): void {
    if (!this.defers(this.openAni)) this.playSwing(this.openAniName)
  }

  playStartEffect(end: number, start: number, inView: boolean): void {
    if (!end || this.defers(this.playStartEffect, end, start, inView)) return
    this.waitingBan = { start, end }
    if (this.doorLockComp) this.doorLockComp.visible = false
    if (!inView || !this.isClosing()) this.startCountdown()
  }

  playEndEffect(animated: boolean): void {
    if (this.defers(this.playEndEffect, animated)) return
    this.waitingBan = null
    this.doorLockComp?.endProgress(animated)
  }

  protected override onPlayComplete(state: AnimationState): void {
    if (state.name === this.closeAniName) this.startCountdown()
    super.onPlayComplete(state)
  }

  override free(): void {
    super.free()
    this.removeRing()
    this.openAniName = this.openAniNameNow = this.closeAniName = this.closeAniNameNow = ''
  }

  override dispose(): void {
    this.removeRing()
    super.dispose()
  }

  private isPlayingEither(swing: string, rest: string): boolean {
    return this.curretnAnimationName === swing || this.curretnAnimationName === rest
  }

  private isClosing(): boolean {
    return this.curretnAnimationName === this.closeAniName && !this.playComplete()
  }

  private playSwing(name: string): void {
    this.waitingBan = null
    this.play(name, 1)
  }

  private startCountdown(): void {
    const ban = this.waitingBan
    this.waitingBan = null
    if (ban) this.doorLockComp?.startProgress(ban.end, ban.start)
  }

  /** The ring is on another layer, so it is removed separately; the next door with this skin must not have it. */
  private removeRing(): void {
    this.waitingBan = null
    if (this.doorLockComp && !this.doorLockComp.isDisposed) this.doorLockComp.dispose()
    this.doorLockComp = null
  }
}
