import { NodeComponent } from '#platform/engine/NodeComponent'
import type { AniDbSkin } from '#widgets/skins/AniDbSkin'

/** On the node of a skin: makes up for the time that it has gathered while it was hidden. */
export class SkeletonControler extends NodeComponent {
  override onEnable(): void {
    const skin = this.node.owner as AniDbSkin
    if (!skin.armature) return
    const hidden = skin.backGroundPassTime
    skin.backGroundPassTime = 0
    skin.armature.advanceTime(hidden)
  }
}
