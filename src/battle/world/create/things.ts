/** Creates the things on the map: boxes, ground items, doors and scene elements. Each one is created as an effect and gets further components. */
import { BoxComp } from '#battle/comps/BoxComp'
import { CollisionComp } from '#battle/comps/CollisionComp'
import { DoorComp } from '#battle/comps/DoorComp'
import { EffectComp } from '#battle/comps/EffectComp'
import { ItemComp } from '#battle/comps/ItemComp'
import { ObstacleComp } from '#battle/comps/ObstacleComp'
import { SceneElementComp } from '#battle/comps/SceneElementComp'
import { ScriptComp } from '#battle/comps/ScriptComp'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatUtil } from '#battle/context/CombatUtil'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EntitySubType, EntityType } from '#battle/define/EntityType'
import type { BoxEntry, ElementEntry, GroundItemEntry } from '#battle/define/snapshot'
import type { EffectEntity } from '#battle/ecs/CoreEntity'
import type { SceneInfo } from '#battle/model/mapRecords'
import { BoxAniSkin } from '#battle/skins/BoxAniSkin'
import { CofferBoxAniSkin } from '#battle/skins/CofferBoxAniSkin'
import { DoorAniSkin } from '#battle/skins/DoorAniSkin'
import { ItemAniSkin } from '#battle/skins/ItemAniSkin'
import { createEffect } from '#battle/world/create/effects'
import { battleTimeOf, battleTimeOfFrame } from '#common/BattleTime'
import { RoleType } from '#common/define/Enums'
import { listOf } from '#tables/listOf'
import { BattleBoxConfig } from '#tables/readers/BattleBoxConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'
import { SceneElementConfig } from '#tables/readers/SceneElementConfig'

/** The size of a box's obstacle, in scene units. */
const BOX_OBSTACLE = { width: 44, height: 28 }

/** Of all boxes, a ghost's client only has the coffers. */
export function viewerHasBox({ cid }: BoxEntry): boolean {
  // An unknown cid leaves the type undefined, and such a box exists for nobody.
  const type = BattleBoxConfig.inst.getTypeData(cid)?.type
  return type === EntityType.CofferBox || (type !== undefined && !isGhostViewer())
}

/** A ghost's client has the items on the ground only in some battles. */
export function viewerHasItem({ cid }: GroundItemEntry): boolean {
  // The item must have a row in any case. A ghost also needs a battle whose ghostItemType is set.
  return Boolean(ItemConfig.inst.getTypeData(cid)) && (!isGhostViewer() || Boolean(CombatApi.battleProxy.instanceTypeData?.ghostItemType))
}

/**
 * Returns undefined if the row is unknown, if the viewer doesn't have such a box or if no effect
 * can be made. Nothing is registered in these cases.
 */
export function createrBox(entry: BoxEntry): EffectEntity | undefined {
  const { creator, battleProxy } = CombatApi
  const row = BattleBoxConfig.inst.getTypeData(entry.cid)
  if (!row || !viewerHasBox(entry)) return undefined
  const isCoffer = row.type === EntityType.CofferBox
  const key = String(entry.boxId)
  const record = { key, posX: entry.pos.x, posY: entry.pos.y }
  // A coffer's look depends on its colour, that of any other box on the skin in its row.
  const entity = isCoffer ? createEffect(CombatDefine.COFFER_EFFECT_IDS[entry.color], record, CofferBoxAniSkin) : createEffect(row.skinId, record, BoxAniSkin)
  if (!entity) return undefined
  // The entity was made as an effect, so its type has to be set afterwards. The row tells coffers
  // from other boxes.
  entity.type = row.type
  entity.guideUid = entry.guideUid ?? 0
  // firstViewDic comes from the battle proxy by the key of the box, so it is not tied to the life
  // of this entity.
  const state = {
    boxTypeData: row,
    color: entry.color,
    guideHand: row.guideHand,
    showUserIDs: entry.showUserIDs ?? [],
    firstViewDic: battleProxy.getCofferViewByBoxKey(key),
  }
  const box = creator.getComp(BoxComp, state)
  // Set before the skin is handled below, where the star depends on it.
  box.openCount = entry.openedCount ?? 0
  box.preItems = entry.preItems?.preItem ?? null
  // 0 stands for no end time. It goes together with preItems being null.
  box.preEndTime = entry.preItems ? battleTimeOf(entry.preItems.endTime) : 0
  entity.addComponent(box)
  entity.addComponent(creator.getComp(CollisionComp))
  entity.addComponent(creator.getComp(ObstacleComp, BOX_OBSTACLE))

  const skin = entity.displayComp.content
  // The skin is made inside createEffect, before the entity can be handed to it, so the link is
  // set here.
  if (skin instanceof BoxAniSkin) skin.entity = entity
  // Only a coffer that has never been opened starts with its star.
  if (skin instanceof CofferBoxAniSkin && box.openCount === 0) skin.showStar(0)
  if (isCoffer) battleProxy.addCofferBoxId(key)
  return entity
}

export function createItem(entry: GroundItemEntry): EffectEntity | undefined {
  const { creator } = CombatApi
  // These defaults apply to undefined alone. An entry without a number counts as one item, but a
  // given 0 stays 0.
  const { uid, cid, pos, color = 0, num = 1, dropedBy = '', showUserIDs = [] } = entry
  const row = ItemConfig.inst.getTypeData(cid)
  // viewerHasItem already covers a missing row; the extra test lets the code below use the row
  // without further checks.
  if (!row || !viewerHasItem(entry)) return undefined
  const entity = createEffect(row.skinId, { key: String(uid), posX: pos.x, posY: pos.y }, ItemAniSkin)
  if (!entity) return undefined
  // Replaces the type that the entity had as an effect.
  entity.type = EntityType.Item
  entity.addComponent(creator.getComp(ItemComp, { typeData: row, color, num, dropedBy, showUserIDs, tyroItem: Boolean(entry.tyroItem) }))
  entity.addComponent(creator.getComp(CollisionComp))
  if (entity.displayComp.content instanceof ItemAniSkin) entity.displayComp.content.entity = entity
  return entity
}

/** A new door is closed. */
export function createDoorItem(door: SceneInfo): EffectEntity | undefined {
  const { creator } = CombatApi
  // The door's record gives a corner, while the entity stands at the middle. A door at x 100 with
  // a width of 60 is placed at x 130.
  const place = { key: door.id, posX: door.xpos + door.width / 2, posY: door.ypos + door.height / 2 }
  const entity = door.skinId > 0 ? createEffect(door.skinId, place, DoorAniSkin) : undefined
  // A door without a skin id gets no entity at all, and the caller receives undefined.
  if (!entity?.effectComp) return undefined
  // Has to be read now, because the component with this row is removed a few lines below.
  const { animation, misc } = entity.effectComp.typeData
  // `misc` may be missing, and then the angle is 0.
  const { close_ani: closing = '', angle = 0 } = (misc ?? {}) as { close_ani?: string; angle?: number }
  // A door's animations belong to its skin, and their end must not remove the door.
  entity.removeComponent(EffectComp)
  entity.type = EntityType.Door
  const state = entity.addComponent(creator.getComp(DoorComp, { type: door.type, list: door.tiledList, shaderInfo: door.shaderInfo, angle }))
  // The state must be complete at this point, as addDoor works from it. The polygon it returns is
  // kept there.
  state.poly = CombatUtil.addDoor(state)
  entity.addComponent(creator.getComp(CollisionComp))

  const skin = entity.displayComp.content
  // With any other kind of skin the door still works as an entity but has no animations to name.
  if (!(skin instanceof DoorAniSkin)) return entity
  skin.openAniName = animation
  // The variant without a transition has the same name with 'Now' at the end: 'open' gives
  // 'openNow'.
  skin.openAniNameNow = `${animation}Now`
  skin.closeAniName = closing
  skin.closeAniNameNow = `${closing}Now`
  // Comes last, after the names are set, and puts the new door into its closed state at once.
  skin.closeAniNow()
  return entity
}

/** Without an entry, the element is created at the place in its row. */
export function createSceneElement(rowId: number, given?: Partial<ElementEntry> | null): EffectEntity | undefined {
  const { creator } = CombatApi
  const row = SceneElementConfig.inst.getTypeData(rowId)
  // An escape door is left out altogether while hideEscapeDoor is set; the caller gets undefined,
  // as for an unknown row.
  if (!row || (row.type === EntitySubType.EscapeDoor && CombatApi.hideEscapeDoor)) return undefined
  // Null and undefined are treated alike, and every field below then takes its fallback.
  const entry = given ?? {}
  // The place in the entry goes first. Otherwise the first two numbers of the row's list are used.
  const [posX, posY] = entry.pos ? [entry.pos.x, entry.pos.y] : listOf(row.pos)
  // An effectId of 0 falls back to the row, but a uid of 0 is kept. Without a uid the row's id is
  // the key, so two elements of one row would share it.
  const entity = createEffect(entry.effectId || row.effectId, { key: String(entry.uid ?? row.id), posX, posY })
  if (!entity) return undefined
  entity.type = EntityType.ELEMENT
  entity.subType = row.type
  entity.id = row.id
  // The distance is passed squared: 150 becomes 22500. An element without a trigger distance gets
  // no collision component.
  if (row.triggerDistance > 0)
    entity.addComponent(creator.getComp(CollisionComp)).addCollision(CombatDefine.COLLISION_SCENE_ITEM, 0, 0, row.triggerDistance ** 2)
  // An empty list or a side of 0 means that one can walk through the element.
  const [width, height] = listOf(row.collider)
  if (width && height) entity.addComponent(creator.getComp(ObstacleComp, { width, height, crossRange: row.crossRange }))
  entity.addComponent(
    creator.getComp(SceneElementComp, {
      typeData: row,
      sentPos: { x: posX, y: posY },
      status: entry.status ?? 0,
      igniteEndTime: battleTimeOf(entry.igniteEndTime),
      handleUserID: entry.handleUserID ? String(entry.handleUserID) : null,
      handleStartTime: entry.handleStartTime ?? 0,
      handleEndTime: entry.handleEndTime ?? 0,
      batFly: entry.flyFlag ?? false,
      createTime: battleTimeOfFrame(entry.createFrameId),
    }),
  )
  // The effect may have brought a script component along. It is reused, so that its scripts stay.
  const scripts = entity.scriptComp ?? entity.addComponent(creator.getComp(ScriptComp))
  scripts.addScripts(row.clientScripts, { td: row })
  return entity
}

/**
 * As long as the player's role info is missing this is false, so he is treated like a human
 * viewer.
 */
function isGhostViewer(): boolean {
  return CombatApi.battleProxy.getMyRoleInfo()?.roleType === RoleType.GHOST
}
