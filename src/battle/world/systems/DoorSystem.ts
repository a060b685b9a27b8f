import { DoorNode } from '#battle/comps/nodes'
import { CombatDefine } from '#battle/define/CombatDefine'
import { DoorAniSkin } from '#battle/skins/DoorAniSkin'
import { NodeSystem } from '#battle/world/systems/NodeSystem'

/** A door shows whether it is open only while it is in sight; out of sight it stays as it was last seen. */
export class DoorSystem extends NodeSystem<DoorNode> {
  protected readonly nodeClass = DoorNode

  protected updateNode({ entity, doorComp: door }: DoorNode): void {
    const { content: skin, isLight } = entity.displayComp
    const isSeen = CombatDefine.SEE_ALL_DOOR || isLight || entity.viewVisibleComp?.isInView !== false
    // A skeleton that is still loading would store the call again in every tick.
    if (!isSeen || !(skin instanceof DoorAniSkin) || !skin.isValidate()) return
    if (door.opened) skin.openAniNow()
    else skin.closeAniNow()
  }
}
