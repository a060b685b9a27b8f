import { CombatApi } from '#battle/context/CombatApi'
import { playSound } from '#battle/context/sounds'
import { getSoundIdBySkin, getXuanGuanCustomizeSoundId } from '#battle/context/variants'
import { BaseComponent } from '#battle/ecs/BaseComponent'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { SoundEnum } from '#common/define/SoundEnum'
import type { TimerId } from '#platform/engine/time'
import type { AudioItem } from '#services/sound/AudioItem'

/** The sound of an opening stops after this time at the latest, if its end is never reported. */
const MAX_OPENING_SOUND_MS = 25_000

type StepField = 'moveAudioItem' | 'runAudioItem' | 'grassAudioItem'

/** Sounds that last as long as a role's action. Each has an audio item of its own, so that it can be stopped alone. */
export class SoundComp extends BaseComponent {
  static override readonly field = 'soundComp'

  /** Whether this role's fall and its elimination are still to be announced. */
  playInFloor = true
  playOutSound = true

  // --- steps; only one of the three plays at a time
  moveAudioItem: AudioItem | null = null
  runAudioItem: AudioItem | null = null
  grassAudioItem: AudioItem | null = null
  /** The sound of the steps; 0: silent. */
  stepSoundId = 0
  /** The type of grass at the role's place in the last update. */
  grassType = 0

  // --- the music of a chase
  zhuiAudioItem: AudioItem | null | undefined = null
  zhuiAttactEntity: CoreEntity | null | undefined = null
  /** ms of the platform's clock. */
  zhuiStartTime = 0

  private openingAudio: AudioItem | null = null
  private openingTimer: TimerId = 0

  get stepAudio(): AudioItem | null {
    return this.moveAudioItem ?? this.runAudioItem ?? this.grassAudioItem
  }

  playSteps(id: number, field: StepField): void {
    this.clearMoveAudio()
    this.stepSoundId = id
    this[field] = playSound(id, { ignoreDistance: true, reuse: false })
  }

  clearMoveAudio(): void {
    this.stepAudio?.dispose()
    this.moveAudioItem = this.runAudioItem = this.grassAudioItem = null
    this.stepSoundId = 0
  }

  playOpenDaoju(): void {
    this.playOpening(getSoundIdBySkin(this.entity.attributeComp, SoundEnum.KaiDaoJuXiang))
  }

  playOpenYaoshi(): void {
    this.playOpening(getSoundIdBySkin(this.entity.attributeComp, SoundEnum.KaiYaoShiXiang))
  }

  playOpenXuanGuan(): void {
    this.playOpening(getXuanGuanCustomizeSoundId(this.entity.ownerBattleUserId, SoundEnum.KaiXuanGuan))
  }

  stopOpenBox(): void {
    CombatApi.scope.cancel(this.openingTimer)
    this.openingAudio?.dispose()
    this.openingAudio = null
  }

  stopChase(): void {
    this.zhuiAudioItem?.stopAllEffect()
    this.zhuiAttactEntity = null
  }

  /** The sound of steps begins again by itself if the role still moves. */
  pauseAllSound(): void {
    this.clearMoveAudio()
    this.stopOpenBox()
    this.stopChase()
  }

  removeAllSound(): void {
    this.pauseAllSound()
    this.zhuiAudioItem = null
  }

  override dispose(): void {
    this.removeAllSound()
    super.dispose()
  }

  private playOpening(id: number | string): void {
    this.stopOpenBox()
    this.openingAudio = playSound(id, { source: this.entity, reuse: false })
    this.openingTimer = CombatApi.scope.once(() => this.stopOpenBox(), MAX_OPENING_SOUND_MS)
  }
}
