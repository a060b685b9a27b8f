import { above } from '#common/above'
import { SoundEnum } from '#common/define/SoundEnum'
import type { TimerId } from '#platform/engine/time'
import { timers } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import { AniDbSkin } from '#widgets/skins/AniDbSkin'
import { DBParser } from '#widgets/skins/DBParser'

const DRAWN_HEIGHT = 720
/** The stock appears after this time even if the skeleton couldn't be loaded and its animation never ends. */
const ANIMATION_TIMEOUT_MS = 4000
const SOUNDS = { 开: SoundEnum.STOCK_OPEN, 关: SoundEnum.STOCK_CLOSE }

/** The animation that hides the stock while it changes. What its last picture shows stays. */
export class Curtain {
  private skin: AniDbSkin | null = null
  private onEnded: (() => void) | null = null
  private timer: TimerId | undefined

  constructor(
    private readonly holder: FuiComponent,
    private readonly bundle: string,
  ) {
    holder.touchable = false
    // At the first visit the shop gives the page its size only when the curtain moves already.
    holder.on(FuiEvents.SIZE_CHANGED, this.fit, this)
  }

  get isMoving(): boolean {
    return this.onEnded !== null
  }

  play(animation: keyof typeof SOUNDS, onEnded: () => void): void {
    this.skin ??= this.make()
    this.fit()
    this.onEnded = onEnded
    this.timer = timers.once(() => this.finish(), ANIMATION_TIMEOUT_MS)
    this.skin?.play(animation, 1)
    above.SoundMgr?.instance.playEffect(SOUNDS[animation])
  }

  private fit(): void {
    this.skin?.setPosition(this.holder.width / 2, 0)
    this.holder.setScale(1, this.holder.height / DRAWN_HEIGHT)
  }

  private make(): AniDbSkin | null {
    const skin = DBParser.instance.getDbSkin(this.bundle, 'db/bg')
    skin?.show()
    skin?.node.on(AniDbSkin.ON_ANI_PLAY_COMPLETE, this.finish, this)
    return skin && this.holder.addChild(skin)
  }

  private finish(): void {
    const { onEnded } = this
    this.stop()
    onEnded?.()
  }

  /** Ends the animation without calling `onEnded`. */
  stop(): void {
    timers.clear(this.timer)
    this.onEnded = null
  }

  dispose(): void {
    this.stop()
    this.skin?.node.off(AniDbSkin.ON_ANI_PLAY_COMPLETE, this.finish, this)
    this.skin?.dispose()
    this.skin = null
  }
}
