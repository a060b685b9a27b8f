import { RoleNode } from '#battle/comps/nodes'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { playSound } from '#battle/context/sounds'
import type { CoreEntity, EffectEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import { LastingScript } from '#battle/scripts/LastingScript'
import type { SceneElementTypeData } from '#tables/readers/SceneElementConfig'
import type { SceneSprite } from '#widgets/skins/SceneSprite'

type ExData = { td?: SceneElementTypeData } | null

/** How often an animation is played. */
export const [LOOPED, ONCE] = [-1, 1]
const FADE_MS = 500

/** A script of a scene element. It only shows the element's state, which comes from the server. */
export abstract class ElementScript<Param = unknown> extends LastingScript<Param, ExData, EffectEntity> {
  private fadedMs = 0

  /** What has faded away stays so while its effect plays its ending. */
  protected override release(): void {
    if (this.fadedMs < FADE_MS) this.m_pEntity.displayComp?.alphaInt.unflag(this.scriptName)
  }

  protected get skin(): SceneSprite {
    return this.m_pEntity.displayComp.content
  }

  protected squaredDistanceTo(other: CoreEntity | null | undefined): number {
    return CombatMath.getDistance(this.m_pEntity.positionComp, other?.positionComp)
  }

  /** The first hero within `radius`. Summoned roles are ignored. */
  protected heroWithin(radius: number): RoleEntity | undefined {
    for (let node = this.m_pCreator.getNodeList(RoleNode).head; node; node = node.next) {
      const role = node.entity
      if (this.squaredDistanceTo(role) < radius ** 2 && CombatApi.battleProxy.getRoleInfo(role.ownerBattleUserId)?.heroUid === role.key) return role
    }
    return undefined
  }

  protected playHere(soundId: number | undefined): void {
    if (soundId && soundId > 0) playSound(soundId, { source: this.m_pEntity })
  }

  /** To be called in every update of the element's last half second. Returns true at the end of that. */
  protected fadeAway(sliceMs: number): boolean {
    this.fadedMs += sliceMs
    this.m_pEntity.displayComp.alphaInt.setFlagValue(this.scriptName, Math.max(0, 1 - this.fadedMs / FADE_MS))
    return this.fadedMs >= FADE_MS && this.endWithEntity()
  }
}

/** Plays an animation only when it changes. The name is kept here, because a skin has none while its skeleton is loading. */
export class Animator {
  private current = ''

  switchTo(skin: SceneSprite, name: string, playTimes = LOOPED): void {
    if (name !== this.current && name !== skin.curretnAnimationName) skin.play(name, playTimes)
    this.current = name
  }
}
