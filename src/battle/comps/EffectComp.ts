import { CombatApi } from '#battle/context/CombatApi'
import { playSound } from '#battle/context/sounds'
import { getSoundIdBySkin } from '#battle/context/variants'
import type { SceneOffset } from '#battle/define/SceneOffset'
import type { Id } from '#battle/define/snapshot'
import { BaseComponent } from '#battle/ecs/BaseComponent'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { Held } from '#battle/ecs/Held'
import { anyOf } from '#common/ArrayUtil'
import { RoleType } from '#common/define/Enums'
import type { AudioItem } from '#services/sound/AudioItem'
import { listOf } from '#tables/listOf'
import type { EffectTypeData } from '#tables/readers/EffectConfig'
import { MusicConfig } from '#tables/readers/MusicConfig'

/** The parameters of a new effect. The record is also passed to the effect's scripts, so it may contain further fields for them. */
export interface EffectRecord extends SceneOffset {
  /** The entity from which the effect takes its position, camp and owner, and which it follows if its row says so. */
  source?: CoreEntity | null
  /** Those of an effect without a source. */
  camp?: number
  ownerBattleUserId?: string
  key?: string
  posX?: number
  posY?: number
  /** Degrees of the display. */
  angle?: number
  /** The push that has caused the effect. */
  data?: object | null
  effectUid?: Id
  formParams?: { shapeRatio?: number }
  /** Replaces the row's start sound; 0: with silence. */
  playSoundId?: number
  /** The effect began while the client was away. Only an endless sound is heard. */
  isOld?: boolean
  /** User id of the player whose customized look the effect has, when that isn't the source's user. */
  customizeUserId?: Id
  boxEntity?: CoreEntity | null
  /** Further than by its row, who sees the effect. Asked again when the player follows another hero. */
  admitsViewer?: () => boolean
  /** Those of the effects that this one comes from. Otherwise they are taken from its source. */
  showTypes?: readonly number[]
}

type Owned = Pick<CoreEntity, 'camp' | 'ownerBattleUserId'>

/** For whom an effect or its sound is, by `showType` and `soundPlayType` of its row. */
const AUDIENCES: Readonly<Record<number, (effect: Owned, viewer: CoreEntity | null) => boolean>> = {
  1: ({ ownerBattleUserId }) => ownerBattleUserId === CombatApi.controlEntity?.ownerBattleUserId,
  2: (_, viewer) => viewer?.roleType === RoleType.GHOST,
  3: (_, viewer) => viewer?.roleType === RoleType.HUMAN,
  4: ({ camp }, viewer) => !!viewer && camp === viewer.camp,
  5: ({ camp }, viewer) => !!viewer && camp !== viewer.camp,
}

export function isForViewer(showType: number, effect: Owned): boolean {
  return AUDIENCES[showType]?.(effect, CombatApi.viewEntity) ?? true
}

/** The course of an effect from its start to its end, which `EffectSystem` controls. */
export class EffectComp extends BaseComponent {
  static override readonly field = 'effectComp'

  typeData!: EffectTypeData
  exData: EffectRecord = {}
  startAudioItem: AudioItem | null = null
  private isStartSoundDue = false
  /** Set to let the effect leave its loop, play its ending and be removed. */
  willEnd = false
  /** Set by a script that shows its animation again and again, so that the effect doesn't end with it. */
  outlastsAnimation = false
  /** The `showType` of its row and of the effects that it comes from. The viewer sees it only if all of them admit him. */
  showTypes: readonly number[] = []
  /** Set while the viewer may not see the effect. */
  isForOthers = false
  /** Whether the effect is removed when its owner is eliminated. */
  roleDieRemove = true

  isStarted = false
  /** Whether the effect has ended. It may stay in the battle, hidden. */
  isFinished = false
  /** ms since the start of the effect; while its delay lasts, since its creation. */
  age = 0
  /** Rounds left of the row's `loopData`. */
  loopsLeft = 0
  private readonly heldSource = new Held()

  /** null after the source was removed. */
  get source(): CoreEntity | null {
    return this.heldSource.entity ?? null
  }

  set source(entity: CoreEntity | null) {
    this.heldSource.hold(entity)
  }

  get isInLoop(): boolean {
    return this.loopsLeft > 0
  }

  /** Plays animation and start sound from their beginning. */
  start(): void {
    const { animation, param, loop, loopData } = this.typeData
    const name = anyOf(listOf(param?.ranAni)) ?? animation
    const skin = this.entity.displayComp!.content
    this.isStarted = true
    this.isFinished = false
    this.age = 0
    this.loopsLeft = loopData ? (loopData[2] ?? Number.POSITIVE_INFINITY) : 0
    this.entity.visibleComp?.visibleBool.unflag(this)
    if (loopData) skin.play(name, 1)
    else if (loop !== 0) skin.play(name, Math.max(loop, 0))
    else if (name) skin.stop(name)
    this.stopSound()
    this.isStartSoundDue = true
    this.playDueSound()
  }

  /** Hides the effect by its own course. There may be other reasons, too. */
  hide(): void {
    this.entity.visibleComp?.visibleBool.flag(this)
  }

  /** Whether nobody would see the effect, even if its target is in sight. */
  get isResting(): boolean {
    return !this.isStarted || this.isFinished || this.isForOthers
  }

  /** To be called when the player follows another hero. */
  reviewViewer(): void {
    const { entity, typeData, exData, showTypes } = this
    if (this.startAudioItem && !isForViewer(typeData.getSoundPlayType, entity)) this.silence()
    const isForOthers = exData.admitsViewer?.() === false || !showTypes.every((type) => isForViewer(type, entity))
    if (isForOthers === this.isForOthers) return
    const { minimap } = CombatApi
    this.isForOthers = isForOthers
    entity.visibleComp?.visibleBool.setFlagValue('isForOthers', !isForOthers)
    if (isForOthers) minimap?.removeCommTag(entity.hashCode)
    else if (typeData.smallMapTagId > 0) minimap?.addCommTag(entity, typeData.smallMapTagId)
    if (isForOthers) this.silence()
  }

  /** An endless sound begins again for a viewer who may hear it. */
  private silence(): void {
    this.stopSound()
    this.isStartSoundDue = true
  }

  /** Plays a sound at the effect's place, for all who see the effect. */
  playSound(id: number | undefined, reuse: boolean): AudioItem | null {
    const { entity, typeData: row, source } = this
    if (!id || id < 0 || this.isForOthers) return null
    const sound = source?.attributeComp ? getSoundIdBySkin(source.attributeComp, id) : id
    return playSound(sound, { source: entity, ignoreDistance: row.noLimitPx !== 0, reuse })
  }

  /**
   * Plays the start sound as soon as it is known whether the viewer sees the effect, which takes an update after the start of another player's.
   * Unless the row says otherwise, an effect out of sight is silent; an endless sound begins when the effect comes into sight. `isSeen` is for callers who
   * know it already.
   */
  playDueSound(isSeen?: boolean): void {
    if (!this.isStartSoundDue) return
    const { entity, typeData: row, exData } = this
    const id = (exData.playSoundId ?? -1) >= 0 ? exData.playSoundId : row.startSound
    const viewer = CombatApi.viewEntity
    const sight = row.soundCheckVisible && viewer && viewer.ownerBattleUserId !== entity.ownerBattleUserId ? entity.visibleComp : undefined
    if (sight && isSeen === undefined && (this.age === 0 || sight.delayShowFrame > 0)) return
    const isHeard = !this.isForOthers && isForViewer(row.getSoundPlayType, entity) && (!sight || (isSeen ?? sight.visible))
    const isEndless = !!id && (MusicConfig.inst.getTypeData(id, false)?.loopNum ?? 1) <= 0
    this.isStartSoundDue = !isHeard && isEndless
    if (isHeard && (isEndless || !exData.isOld)) this.startAudioItem = this.playSound(id, false)
  }

  stopSound(): void {
    this.isStartSoundDue = false
    this.startAudioItem?.dispose()
    this.startAudioItem = null
  }

  override dispose(): void {
    // An endless sound is always stopped, because nothing could stop it later.
    if (this.typeData.destorySound || (this.startAudioItem?.loopNum ?? 1) <= 0) this.stopSound()
    super.dispose()
  }
}
