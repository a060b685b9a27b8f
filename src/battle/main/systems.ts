/*
 * Registers the battle's systems with the engine. The table pairs each system class with a
 * priority, and addSystems passes the pairs on one by one, so the numbers rather than the imports
 * decide the order of running. Afterwards it fetches the box system back from the engine and
 * adjusts it for the humans' tutorial.
 */
import { isHumanGuide } from '#battle/context/battleKind'
import type { BaseSystem } from '#battle/ecs/BaseSystem'
import { UISystem } from '#battle/hud/UISystem'
import { MapMoveSystem } from '#battle/scene/MapMoveSystem'
import { SightParclosesSystem } from '#battle/scene/sight/SightParclosesSystem'
import { ViewSystem } from '#battle/scene/sight/ViewSystem'
import { VisibleSystem } from '#battle/scene/sight/VisibleSystem'
import type { Creator } from '#battle/world/Creator'
import { ApertureSystem } from '#battle/world/systems/ApertureSystem'
import { AuToMoveSystem } from '#battle/world/systems/AuToMoveSystem'
import { BoxSystem } from '#battle/world/systems/BoxSystem'
import { CollisionSystem } from '#battle/world/systems/CollisionSystem'
import { DoorSystem } from '#battle/world/systems/DoorSystem'
import { DynamicSoundSystem } from '#battle/world/systems/DynamicSoundSystem'
import { EffectSystem } from '#battle/world/systems/EffectSystem'
import { FollowSystem } from '#battle/world/systems/FollowSystem'
import { ItemSystem } from '#battle/world/systems/ItemSystem'
import { LandformSystem } from '#battle/world/systems/LandformSystem'
import { MoveSystem } from '#battle/world/systems/MoveSystem'
import { RenderSystem } from '#battle/world/systems/RenderSystem'
import { RoleActionSystem } from '#battle/world/systems/RoleActionSystem'
import { ScriptSystem } from '#battle/world/systems/ScriptSystem'
import { SoundSystem } from '#battle/world/systems/SoundSystem'
import { StatusSystem } from '#battle/world/systems/StatusSystem'

/** Systems with a lower priority run first. The tutorial adds its systems with 45 and 46. */
const SYSTEMS: readonly [priority: number, system: new () => BaseSystem][] = [
  [0, MoveSystem],
  [1, EffectSystem],
  [3, RoleActionSystem],
  [4, StatusSystem],
  [5, UISystem],
  [7, CollisionSystem],
  [8, BoxSystem],
  [9, FollowSystem],
  [10, ScriptSystem],
  [11, DoorSystem],
  [19, RenderSystem],
  [20, MapMoveSystem],
  [21, ViewSystem],
  [22, SightParclosesSystem],
  [23, ItemSystem],
  [24, VisibleSystem],
  [25, LandformSystem],
  [31, ApertureSystem],
  [33, SoundSystem],
  [51, AuToMoveSystem],
  [52, DynamicSoundSystem],
]

export function addSystems(engine: Creator): void {
  // The engine gets the class, not an instance. The gap between 33 and 51 is where the tutorial's
  // 45 and 46 fit in, after SoundSystem and before AuToMoveSystem, so renumbering these rows can
  // move the tutorial's systems relative to them.
  for (const [priority, system] of SYSTEMS) engine.addSystem(system, priority)
  // The humans' tutorial reacts in the same slice in which a box opens.
  const boxes = engine.getSystem(BoxSystem)
  // This has to follow the loop, because BoxSystem is only known to the engine once it has been
  // added. In other battles the flag keeps the value that BoxSystem gave it.
  if (boxes && isHumanGuide()) boxes.lazy = false
}
