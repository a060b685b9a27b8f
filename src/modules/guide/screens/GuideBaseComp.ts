import { CallBackVo } from '#common/CallBackVo'
import type { RoleType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import type { TimerId } from '#platform/engine/time'
import { timers } from '#platform/engine/time'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiTransition } from '#platform/ui/FuiTransition'
import type { AudioItem } from '#services/sound/AudioItem'
import type { SoundId } from '#services/sound/BaseSoundMgr'
import { SoundMgr } from '#services/sound/SoundMgr'

/** The tutorials' package. */
export const GUIDE_UI = 'guide'

/** What the screens read of their step. Times are ms. */
export interface ScreenParam {
  soundId?: SoundId
  bgSoundId?: SoundId
  misicId?: SoundId
  soundList?: SoundId[]
  desc?: string
  delayTime?: number
  mcIndex?: number
  /** How long the player has to wait on a page, and how long at most after a tap. */
  num?: number
  clickNum?: number
  loopNum?: number
}

/**
 * A screen of a tutorial. Its sounds and timers end with it. It listens to raw touches, because a battle switches off
 * those of the UI.
 */
export class GuideBaseComp extends FuiComponent {
  private readonly sounds: AudioItem[] = []
  private readonly timers: TimerId[] = []

  setData(_param: ScreenParam): void {}

  /** An object with a listener keeps its touches from what lies below. */
  protected onTouch(object: FuiObject | null, phase: 'touch-start' | 'touch-end', act: () => void = () => {}): void {
    object?.node.on(phase, act, this)
  }

  protected playSound(id: SoundId | undefined, ended?: () => void): AudioItem | undefined {
    const sound = id === undefined ? undefined : SoundMgr.instance.playEffect(id, { completion: ended && new CallBackVo(ended) })
    if (sound) this.sounds.push(sound)
    return sound
  }

  protected stopSounds(): void {
    for (const sound of this.sounds.splice(0)) sound.stopAllEffect()
  }

  protected later(act: () => void, ms: number): void {
    this.timers.push(timers.once(act, ms))
  }

  protected every(act: () => void, ms: number): void {
    this.timers.push(timers.every(act, ms))
  }

  protected stopTimers(): void {
    for (const timer of this.timers.splice(0)) timers.clear(timer)
  }

  protected showHand(hand: FuiComponent): void {
    hand.touchable = false
    hand.visible = true
    hand.findTransition('t0')?.play(null, -1)
  }

  /** Tells the tutorial that the player is done with this screen, and closes it. */
  protected finish(note: string = MainNotes.GUIDE_UI_MC_PLAY_COMPLETE): void {
    MVCMgr.facade.sendNotification(note)
    this.dispose()
  }

  /** Leads out of the lesson, into a real room of that camp. */
  protected exitBattle(guideExit: RoleType): void {
    GlobalValue.reconnectExitBattle = true
    MVCMgr.facade.sendNotification(MainNotes.EXIT_BATTLE, { guideExit })
  }

  /** Plays before the screen closes, if it has one. */
  protected get exitTransition(): FuiTransition | null {
    return null
  }

  override dispose(): void {
    if (this.isDisposed || this.exitTransition?.playing) return
    this.stopTimers()
    this.stopSounds()
    if (this.exitTransition && this.onStage) this.exitTransition.play(() => super.dispose())
    else super.dispose()
  }
}
