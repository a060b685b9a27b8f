import type { EffectComp } from '#battle/comps/EffectComp'
import { EffectNode } from '#battle/comps/nodes'
import type { EffectEntity } from '#battle/ecs/CoreEntity'
import type { Creator } from '#battle/world/Creator'
import { createEffect, recordAfter, startEffect } from '#battle/world/create/effects'
import { NodeSystem } from '#battle/world/systems/NodeSystem'
import { DisplayComType } from '#common/define/Enums'
import type { SceneSprite } from '#widgets/skins/SceneSprite'

/** An effect that ends with its animation is removed after this time if its skeleton is missing. */
const MAX_LOAD_MS = 5000

/** Controls the course of effects: delay, animation or loop, ending, and the effect that follows. */
export class EffectSystem extends NodeSystem<EffectNode> {
  protected readonly nodeClass = EffectNode

  override initSystem(engine: Creator): void {
    super.initSystem(engine)
    this.addRemovedListner(EffectNode, this.onRemoved)
  }

  protected updateNode({ entity, effectComp: effect }: EffectNode, elapsedMs: number): void {
    const { typeData: row } = effect
    const skin = entity.displayComp.content
    effect.age += elapsedMs
    if (!effect.isStarted) {
      if (effect.age >= row.delay) startEffect(entity, effect)
      return
    }
    effect.playDueSound()
    if (row.removeTime > 0 && effect.age >= row.removeTime && !effect.willEnd) this.engine.removeEntity(entity)
    else if (effect.isInLoop) keepLooping(effect, skin)
    else if (!effect.isFinished && (effect.willEnd || !effect.outlastsAnimation) && hasEnded(effect, skin)) this.finish(entity, effect)
  }

  private finish(entity: EffectEntity, effect: EffectComp): void {
    if (!effect.typeData.completeNoRemove || effect.willEnd) {
      this.engine.removeEntity(entity)
      return
    }
    effect.isFinished = true
    effect.hide()
  }

  private onRemoved({ entity, effectComp: effect }: EffectNode): void {
    // If the entity still exists, only its `EffectComp` was removed.
    if (entity.isAlive || this.engine.isDisposed) return
    const { endSound, nextId, nextFlowParent } = effect.typeData
    this.engine.removeEntityByGroup(entity.hashCode)
    if (!effect.isStarted) return
    effect.playSound(endSound, true)
    const hasLostTarget = entity.followComp && !entity.followComp.target
    if (nextId && !hasLostTarget) createEffect(nextId, recordAfter(entity, effect, nextFlowParent))
  }
}

/** Jumps back at the end of the loop, until all rounds have been played or the effect has to end. */
function keepLooping(effect: EffectComp, skin: SceneSprite): void {
  const { loopData, gotoEndTime } = effect.typeData
  const state = skin.animationState
  if (!loopData) return
  const isRoundOver = skin.currentTime() >= loopData[1] || skin.playComplete()
  if (!effect.willEnd && !isRoundOver) return
  effect.loopsLeft = effect.willEnd ? 0 : effect.loopsLeft - 1
  if (effect.isInLoop) {
    const running = skin.playComplete() ? skin.play(skin.curretnAnimationName, 1) : state
    if (running) running.currentTime = loopData[0] / 1000
    return
  }
  if (state && effect.willEnd && gotoEndTime >= 0) state.currentTime = gotoEndTime / 1000
  effect.age = skin.currentTime()
}

function hasEnded({ typeData: row, age, willEnd }: EffectComp, skin: SceneSprite): boolean {
  if (skin.sceneSpriteType === DisplayComType.PARTICLE) return row.removeTime === 0 && row.loop >= 0 && skin.playComplete()
  const plays = row.loopData ? 1 : row.loop
  if (plays <= 0) return false
  if (skin.playComplete()) return true
  // Hidden skeletons don't play. Their effects end in time nevertheless, so that they don't play later, when they come into sight.
  const length = skin.getTotalTime()
  if (length > 0) return !skin.visible && age >= length * plays
  return willEnd || (row.removeTime === 0 && age >= MAX_LOAD_MS)
}
