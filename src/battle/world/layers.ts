import type { DisplayComp } from '#battle/comps/DisplayComp'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import { SceneDefine } from '#battle/define/SceneDefine'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { TypeDefine } from '#common/define/TypeDefine'

/** The scene's layers by the codes of the tables. */
const LAYERS: Readonly<Record<number, string | undefined>> = {
  [CombatDefine.UI_LAYER]: SceneDefine.SCENE_UI_LAYER,
  [CombatDefine.SKILL_UP_LAYER]: SceneDefine.SKILL_FORNT_LAYER,
  [CombatDefine.ITEM_LAYER]: SceneDefine.ITEM_LAYER,
  [CombatDefine.MAP_UP_LAYER]: SceneDefine.SCENE_FORNT_LAYER,
  [CombatDefine.MAP_DOWN_LAYER]: SceneDefine.SCENE_BG_LAYER,
  [CombatDefine.SKILL_DOWN_LAYER]: SceneDefine.SKILL_BG_LAYER,
  [CombatDefine.MY_PLAYER_LAYER]: SceneDefine.PLAYER_MYSELF_LAYER,
  [CombatDefine.PLAYER_UP_LAYER]: SceneDefine.PLAYER_FORNT_LAYER,
  [CombatDefine.MAP_DOWN_LAYER_ZERO]: SceneDefine.SCENE_BG_LAYER_ZERO,
}

export function layerOf(code: number, otherwise: string = SceneDefine.ITEM_LAYER): string {
  return LAYERS[code] ?? otherwise
}

/** The viewed role is drawn above the others, and standing roles above downed ones. */
export function layerOfRole(role: RoleEntity): string {
  const { attributeComp: attributes, displayComp: display } = role
  const { topside } = attributes.roleSkinTypeData
  const isViewed = role === CombatApi.viewEntity
  if (topside > 0) return isViewed && display.viewOnTopLayer ? SceneDefine.PLAYER_FORNT_LAYER : layerOf(topside, display.layer)
  if (attributes.isDie) return SceneDefine.PLAYER_DIE_LAYER
  // In the hunting mode the player is disguised as a thing. If he were drawn above the others, he could be recognised.
  if (isViewed && CombatApi.battleProxy.battleType !== TypeDefine.BATTLE_TYPE_BATTLE_HUNTING) return SceneDefine.PLAYER_MYSELF_LAYER
  return attributes.hurtInfloor ? SceneDefine.PLAYER_FLOOR_LAYER : SceneDefine.PLAYER_LIVE_LAYER
}

export function moveToItsLayer(role: RoleEntity): void {
  const { displayComp: display } = role
  const { layer: oldLayer } = display
  display.layer = layerOfRole(role)
  changeLayer(display, oldLayer)
}

/** Moves a display in the scene to its present layer, and to its place among the others there. */
export function changeLayer({ content, layer: newLayer, addInBg, layerIndex }: DisplayComp, oldLayer: string, wasInBg = addInBg): void {
  const isElsewhere = newLayer !== oldLayer || addInBg !== wasInBg
  if (isElsewhere) CombatApi.facade.sendNotification(SceneDefine.CHANGE_ITEM_LAYER, { display: content, oldLayer, newLayer, addInBg })
  if (content.parent && layerIndex < content.parent.numChildren) content.parent.setChildIndex(content, layerIndex)
}
