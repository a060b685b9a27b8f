import { NodeComponent } from '#platform/engine/NodeComponent'
import type { AniDbSkin } from '#widgets/skins/AniDbSkin'

/** Component on a skin's node, which makes up for the time in which the skin was hidden. */
export class SkeletonControler extends NodeComponent {
  override onEnable(): void {
    const skin = this.node.owner as AniDbSkin
    if (!skin.armature) return
    const hidden = skin.backGroundPassTime
    skin.backGroundPassTime = 0
    skin.armature.advanceTime(hidden)
  }
}
