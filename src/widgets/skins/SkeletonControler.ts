import { NodeComponent } from '#platform/engine/NodeComponent'
import type { AniDbSkin } from '#widgets/skins/AniDbSkin'

/** On a skin's node: advances the animation by the time in which the skin was hidden, as soon as it is shown again. */
export class SkeletonControler extends NodeComponent {
  override onEnable(): void {
    const skin = this.node.owner as AniDbSkin
    if (!skin.armature) return
    const hidden = skin.backGroundPassTime
    skin.backGroundPassTime = 0
    skin.armature.advanceTime(hidden)
  }
}
