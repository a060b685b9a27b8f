/*
 * Gives the entities of a battle one typed field for each kind of component, so that systems and
 * scripts can read `entity.positionComp` directly instead of calling `getComponent`. The base
 * class does the storing: `addComponent` and `removeComponent` write to these fields under the
 * name that the component's class gives in its static `field`. The types built on `EntityWith`
 * describe entities on which certain fields are known to be filled, and `isRole` narrows to such a
 * type at run time. The component classes are imported as types only, so loading this code doesn't
 * load theirs.
 */
import type { ApertureComp } from '#battle/comps/ApertureComp'
import type { AttributeComp } from '#battle/comps/AttributeComp'
import type { AuToMoveComp } from '#battle/comps/AuToMoveComp'
import type { BoxComp } from '#battle/comps/BoxComp'
import type { CollisionComp } from '#battle/comps/CollisionComp'
import type { DisplayComp } from '#battle/comps/DisplayComp'
import type { DoorComp } from '#battle/comps/DoorComp'
import type { DynamicSoundComp } from '#battle/comps/DynamicSoundComp'
import type { EffectComp } from '#battle/comps/EffectComp'
import type { FanViewComp } from '#battle/comps/FanViewComp'
import type { FollowComp } from '#battle/comps/FollowComp'
import type { GuideClientBattleComp } from '#battle/comps/GuideClientBattleComp'
import type { GuideComp } from '#battle/comps/GuideComp'
import type { ItemComp } from '#battle/comps/ItemComp'
import type { ObstacleComp } from '#battle/comps/ObstacleComp'
import type { ParclosesComp } from '#battle/comps/ParclosesComp'
import type { PointViewComp } from '#battle/comps/PointViewComp'
import type { PositionComp } from '#battle/comps/PositionComp'
import type { RoleActionComp } from '#battle/comps/RoleActionComp'
import type { RoleMoveComp } from '#battle/comps/RoleMoveComp'
import type { SceneElementComp } from '#battle/comps/SceneElementComp'
import type { ScriptComp } from '#battle/comps/ScriptComp'
import type { SkillComp } from '#battle/comps/SkillComp'
import type { SkillItemEffectComp } from '#battle/comps/SkillItemEffectComp'
import type { SoundComp } from '#battle/comps/SoundComp'
import type { StatusComp } from '#battle/comps/StatusComp'
import type { UIComp } from '#battle/comps/UIComp'
import type { ViewVisibleComp } from '#battle/comps/ViewVisibleComp'
import type { VisibleComp } from '#battle/comps/VisibleComp'
import { EntityType } from '#battle/define/EntityType'
import { BaseGameEntity } from '#battle/ecs/BaseGameEntity'

/** An entity that has these components. */
export type EntityWith<Field extends keyof CoreEntity> = CoreEntity & { [F in Field]: NonNullable<CoreEntity[F]> }

/** The components of every effect. Boxes, items, doors and scene elements are created as effects, too. */
export type EffectEntity = EntityWith<'displayComp' | 'positionComp' | 'visibleComp'>

/**
 * Code that holds this type reads the listed components without checking them, so a name belongs
 * here only if every role gets that component. Fields that aren't listed, such as `uiComp` or
 * `fanViewComp`, still have to be checked.
 */
export type RoleEntity = EntityWith<
  | 'attributeComp'
  | 'auToMoveComp'
  | 'collisionComp'
  | 'displayComp'
  | 'positionComp'
  | 'roleActionComp'
  | 'roleMoveComp'
  | 'scriptComp'
  | 'skillComp'
  | 'soundComp'
  | 'statusComp'
  | 'viewVisibleComp'
  | 'visibleComp'
>

/** Anything in a battle: a role, an effect, a box, a door, a widget. Its component fields are emptied when it is removed. */
export class CoreEntity extends BaseGameEntity {
  /** `EntityType` */
  type = 0
  /** `EntitySubType` */
  subType = 0
  camp = 0
  roleType = 0
  ownerBattleUserId = ''
  /** The entity's id in the tutorial's steps; 0: none. */
  guideUid = 0
  /** The table row of a scene element. */
  id = 0

  /**
   * Each name from here on must equal the static `field` of its component class. A class with the
   * field "boxComp" lands in `boxComp`, and adding a second one throws until the first is removed.
   * A direct assignment would bypass the `components` list and the update of the node lists.
   */
  apertureComp: ApertureComp | undefined = undefined
  attributeComp: AttributeComp | undefined = undefined
  auToMoveComp: AuToMoveComp | undefined = undefined
  boxComp: BoxComp | undefined = undefined
  collisionComp: CollisionComp | undefined = undefined
  displayComp: DisplayComp | undefined = undefined
  doorComp: DoorComp | undefined = undefined
  dynamicSoundComp: DynamicSoundComp | undefined = undefined
  effectComp: EffectComp | undefined = undefined
  fanViewComp: FanViewComp | undefined = undefined
  followComp: FollowComp | undefined = undefined
  guideComp: GuideComp | undefined = undefined
  guideClientBattleComp: GuideClientBattleComp | undefined = undefined
  itemComp: ItemComp | undefined = undefined
  obstacleComp: ObstacleComp | undefined = undefined
  parclosesComp: ParclosesComp | undefined = undefined
  pointViewComp: PointViewComp | undefined = undefined
  positionComp: PositionComp | undefined = undefined
  roleActionComp: RoleActionComp | undefined = undefined
  roleMoveComp: RoleMoveComp | undefined = undefined
  sceneElementComp: SceneElementComp | undefined = undefined
  scriptComp: ScriptComp | undefined = undefined
  skillComp: SkillComp | undefined = undefined
  skillItemEffectComp: SkillItemEffectComp | undefined = undefined
  soundComp: SoundComp | undefined = undefined
  statusComp: StatusComp | undefined = undefined
  uiComp: UIComp | undefined = undefined
  viewVisibleComp: ViewVisibleComp | undefined = undefined
  visibleComp: VisibleComp | undefined = undefined

  isRole(): this is RoleEntity {
    // Only `attributeComp` is tested, and it stands for the whole set in `RoleEntity`. While the
    // engine releases a role, the field stays filled until all components are disposed, so the
    // answer remains true for scripts that are ending; once the fields are emptied, it is false
    // even if `type` still says Role.
    return this.type === EntityType.Role && this.attributeComp !== undefined
  }
}
