import { DoorNode } from '#battle/comps/nodes'
import { CombatDefine } from '#battle/define/CombatDefine'
import { DoorAniSkin } from '#battle/skins/DoorAniSkin'
import { NodeSystem } from '#battle/world/systems/NodeSystem'

/** Shows whether doors are open. A door out of sight keeps the look that it had when it was last seen. */
export class DoorSystem extends NodeSystem<DoorNode> {
  protected readonly nodeClass = DoorNode

  protected updateNode({ entity, doorComp: door }: DoorNode): void {
    const { content: skin, isLight } = entity.displayComp
    const isSeen = CombatDefine.SEE_ALL_DOOR || isLight || entity.viewVisibleComp?.isInView !== false
    // While a skeleton loads, it stores each call, which would add one in every tick.
    if (!isSeen || !(skin instanceof DoorAniSkin) || !skin.isValidate()) return
    if (door.opened) skin.openAniNow()
    else skin.closeAniNow()
  }
}
