/** What the viewed role hears of the battle. */
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { StatusDefine } from '#common/define/StatusDefine'
import type { Completion, Loaded } from '#services/sound/AudioItem'
import { CommConfig } from '#tables/readers/CommConfig'

/** The place of a sound: that of `source` if it has a position, else `x` and `y`. */
export interface SoundPlace {
  source?: CoreEntity | null
  x?: number
  y?: number
  /** Silent while the source is hidden from the viewer. */
  checkHidden?: boolean
}

export interface SoundOptions extends SoundPlace {
  /** Heard from anywhere. */
  ignoreDistance?: boolean
  /** How far it carries, in place of the common limit. */
  limit?: number
  /** false: an audio item of its own, for a caller that steers it. */
  reuse?: boolean
  onLoaded?: Loaded
  onComplete?: Completion
  /** The entity that a dynamic loop follows, in place of `source`. */
  host?: CoreEntity | null
}

function isWithin(viewer: CoreEntity, { source, x, y }: SoundPlace, limit: number | undefined): boolean {
  const ear = viewer.positionComp
  if (!ear) return true
  const at = source?.positionComp
  const distance = Math.hypot((at ? at.sceneX : x || 0) - ear.sceneX, (at ? at.sceneY : y || 0) - ear.sceneY)
  return distance <= (limit && limit > 0 ? limit : CommConfig.inst.soundPxLimit)
}

/** The source, if hidden sources are to be left out and it belongs to another player. */
function strangerOf(viewer: CoreEntity, { source, checkHidden }: SoundPlace): CoreEntity | undefined {
  return checkHidden && source && source.ownerBattleUserId !== viewer.ownerBattleUserId ? source : undefined
}

/** The rule for playing a sound: near enough, and not from a role that is invisible to the other camp. */
export function hears(viewer: CoreEntity, sound: SoundOptions): boolean {
  const stranger = strangerOf(viewer, sound)
  const hidden = stranger?.displayComp && stranger.statusComp?.hasClientRuleType(StatusDefine.STATUS_TYPE_VISIBLE_CAMP)
  return !hidden && isWithin(viewer, sound, sound.limit)
}

/** The rule for asking beforehand: an entity is heard as far as the viewer senses danger, and only while it is shown. */
export function wouldHear(viewer: CoreEntity, place: SoundPlace): boolean {
  const hidden = strangerOf(viewer, place)?.visibleComp?.visible === false
  return !hidden && isWithin(viewer, place, place.source ? viewer.attributeComp?.dangerWarning : undefined)
}
