/** The sounds of the battle, as the viewed role hears them. */
import { CombatApi } from '#battle/context/CombatApi'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { StatusDefine } from '#common/define/StatusDefine'
import type { AudioItem, Completion, Loaded } from '#services/sound/AudioItem'
import type { SoundId } from '#services/sound/BaseSoundMgr'
import { SoundMgr } from '#services/sound/SoundMgr'
import { CommConfig } from '#tables/readers/CommConfig'
import { MusicConfig } from '#tables/readers/MusicConfig'

/** The place of a sound: that of `source` if it has a position, else `x` and `y`. */
export interface SoundPlace {
  source?: CoreEntity | null
  x?: number
  y?: number
  /** Whether the sound is silent while its source is hidden from the viewer. */
  checkHidden?: boolean
}

export interface SoundOptions extends SoundPlace {
  /** Whether it is heard from anywhere. */
  ignoreDistance?: boolean
  /** How far it is heard, in place of the common limit. */
  limit?: number
  /** false: the sound gets an audio item of its own, which the caller can stop or turn down. */
  reuse?: boolean
  onLoaded?: Loaded
  onComplete?: Completion
  /** The entity that a dynamic loop follows, in place of `source`. */
  host?: CoreEntity | null
}

/** Returns null if the viewer doesn't hear the sound. A dynamic loop is attached to its host, which plays it softer with distance. */
export function playSound(id: SoundId, options: SoundOptions = {}): AudioItem | null {
  const { reuse = true, onLoaded, onComplete } = options
  const host = options.host ?? options.source
  const row = MusicConfig.inst.getTypeData(id, false)
  if (host && row?.isDynamic && row.loopNum <= 0 && row.soundRange > 0) {
    // Each host has an item of its own, with the volume of its distance.
    const item = SoundMgr.instance.playEffect(id, { completion: onComplete, cache: false, loaded: onLoaded, loadOnly: true })
    if (item) CombatApi.creator.addDynamicSound(host, row.soundRange, item)
    return item ?? null
  }
  const viewer = CombatApi.viewEntity
  if (viewer && !options.ignoreDistance && !hears(viewer, options)) return null
  return SoundMgr.instance.playEffect(id, { completion: onComplete, cache: reuse, loaded: onLoaded }) ?? null
}

/** Whether the viewer would hear a sound from that place. An entity is heard as far as the viewer senses danger, and only while it is shown. */
export function canPlayMusic(place: SoundPlace): boolean {
  const viewer = CombatApi.viewEntity
  if (!viewer) return true
  const isHidden = otherPlayersSource(viewer, place)?.visibleComp?.visible === false
  return !isHidden && isWithin(viewer, place, place.source ? viewer.attributeComp?.dangerWarning : undefined)
}

/** Whether the sound is near enough and doesn't come from a role that is invisible to the other camp. */
function hears(viewer: CoreEntity, sound: SoundOptions): boolean {
  const source = otherPlayersSource(viewer, sound)
  const isHidden = source?.displayComp && source.statusComp?.hasClientRuleType(StatusDefine.STATUS_TYPE_VISIBLE_CAMP)
  return !isHidden && isWithin(viewer, sound, sound.limit)
}

function isWithin(viewer: CoreEntity, { source, x, y }: SoundPlace, limit: number | undefined): boolean {
  const listener = viewer.positionComp
  if (!listener) return true
  const { sceneX, sceneY } = source?.positionComp ?? { sceneX: x || 0, sceneY: y || 0 }
  const distance = Math.hypot(sceneX - listener.sceneX, sceneY - listener.sceneY)
  return distance <= (limit && limit > 0 ? limit : CommConfig.inst.soundPxLimit)
}

/** The source, if it has to be visible to be heard: only other players' sources, and only if `checkHidden` asks for it. */
function otherPlayersSource(viewer: CoreEntity, { source, checkHidden }: SoundPlace): CoreEntity | undefined {
  return checkHidden && source && source.ownerBattleUserId !== viewer.ownerBattleUserId ? source : undefined
}
