/** The sets of components that systems work on. */
import { AttributeComp } from '#battle/comps/AttributeComp'
import { BoxComp } from '#battle/comps/BoxComp'
import { DisplayComp } from '#battle/comps/DisplayComp'
import { DoorComp } from '#battle/comps/DoorComp'
import { DynamicSoundComp } from '#battle/comps/DynamicSoundComp'
import { EffectComp } from '#battle/comps/EffectComp'
import { FollowComp } from '#battle/comps/FollowComp'
import { ItemComp } from '#battle/comps/ItemComp'
import { PositionComp } from '#battle/comps/PositionComp'
import { SceneElementComp } from '#battle/comps/SceneElementComp'
import { ScriptComp } from '#battle/comps/ScriptComp'
import { SkillItemEffectComp } from '#battle/comps/SkillItemEffectComp'
import { CompNode } from '#battle/ecs/CompNode'
import type { EffectEntity, RoleEntity } from '#battle/ecs/CoreEntity'

/**
 * The keys that `getDefine` returns are the names of the fields declared beside it, so renaming
 * one means renaming both. The `!` fields aren't assigned in this class; whoever builds the node
 * has to fill them before a system reads them.
 */
export class RenderNode extends CompNode {
  displayComp!: DisplayComp
  positionComp!: PositionComp

  getDefine() {
    return { displayComp: DisplayComp, positionComp: PositionComp }
  }
}

/** A role. It has all its components from its creation. */
export class RoleNode extends CompNode {
  /**
   * `declare` only narrows the type and emits no field, so it can't overwrite an inherited value.
   */
  declare entity: RoleEntity

  /**
   * This class declares no field for `attributeComp`; the typed way to a role's components is
   * `entity`.
   */
  getDefine() {
    return { attributeComp: AttributeComp }
  }
}

export class ScriptNode extends CompNode {
  scriptComp!: ScriptComp
  displayComp!: DisplayComp

  getDefine() {
    return { scriptComp: ScriptComp, displayComp: DisplayComp }
  }
}

export class FollowNode extends CompNode {
  followComp!: FollowComp
  positionComp!: PositionComp

  getDefine() {
    return { followComp: FollowComp, positionComp: PositionComp }
  }
}

/** The base for things that are created as effects. */
abstract class ThingNode extends CompNode {
  /**
   * Narrows `entity` for the subclasses at compile time only. Nothing here checks at run time that
   * it is an effect entity.
   */
  declare entity: EffectEntity
}

export class EffectNode extends ThingNode {
  effectComp!: EffectComp

  getDefine() {
    return { effectComp: EffectComp }
  }
}

export class BoxNode extends ThingNode {
  boxComp!: BoxComp

  getDefine() {
    return { boxComp: BoxComp }
  }
}

export class DoorNode extends ThingNode {
  doorComp!: DoorComp

  getDefine() {
    return { doorComp: DoorComp }
  }
}

export class ItemNode extends ThingNode {
  itemComp!: ItemComp

  getDefine() {
    return { itemComp: ItemComp }
  }
}

export class SceneElementNode extends ThingNode {
  /**
   * Unlike the box, door and item nodes, this one has a key without a declared field.
   */
  getDefine() {
    return { sceneElementComp: SceneElementComp }
  }
}

export class SkillItemEffectNode extends ThingNode {
  getDefine() {
    return { skillItemEffectComp: SkillItemEffectComp }
  }
}

/**
 * Has `positionComp` under the same key as `RenderNode` and `FollowNode`, so a function that needs
 * only the position can take any of the three.
 */
export class DynamicSoundNode extends CompNode {
  dynamicSoundComp!: DynamicSoundComp
  positionComp!: PositionComp

  getDefine() {
    return { dynamicSoundComp: DynamicSoundComp, positionComp: PositionComp }
  }
}
