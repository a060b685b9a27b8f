import { DynamicSoundNode } from '#battle/comps/nodes'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { NodeSystem } from '#battle/world/systems/NodeSystem'
import { GlobalValue } from '#common/GlobalValue'

/** Volumes are rounded to this many steps, so that they aren't set in every tick of a walk. */
const VOLUME_STEPS = 50

/** Plays the sound loops of entities: the farther the viewed role is away, the softer. */
export class DynamicSoundSystem extends NodeSystem<DynamicSoundNode> {
  protected readonly nodeClass = DynamicSoundNode

  protected updateNode({ dynamicSoundComp: { sounds }, positionComp: source }: DynamicSoundNode): void {
    const ear = CombatApi.viewEntity?.positionComp
    const distance = GlobalValue.isInSettlement ? Number.POSITIVE_INFINITY : Math.sqrt(CombatMath.getDistance(source, ear))
    for (let i = 0; i < sounds.length; i++) {
      const sound = sounds[i]
      const { item } = sound
      if (!item.loadComplete || item.disposed) continue
      const volume = Math.ceil(Math.max(0, 1 - distance / sound.range) * VOLUME_STEPS) / VOLUME_STEPS
      const isAudible = volume > 0
      if (isAudible && volume !== item.volume) item.setVolume(volume)
      if (isAudible === sound.isAudible) continue
      sound.isAudible = isAudible
      if (isAudible) item.play()
      else item.stopAllEffect()
    }
  }
}
