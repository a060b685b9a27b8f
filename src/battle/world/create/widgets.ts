/** Creates entities for widgets, so that `UISystem` updates them. */
import { DisplayComp } from '#battle/comps/DisplayComp'
import { FollowComp } from '#battle/comps/FollowComp'
import { PositionComp } from '#battle/comps/PositionComp'
import { UIComp } from '#battle/comps/UIComp'
import { VisibleComp } from '#battle/comps/VisibleComp'
import { CombatApi } from '#battle/context/CombatApi'
import { EntityType } from '#battle/define/EntityType'
import type { SceneOffset } from '#battle/define/SceneOffset'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import type { BaseBattleUI } from '#battle/hud/BaseBattleUI'

export interface PlaceInScene extends SceneOffset {
  layer: string
  source: CoreEntity
}

/** `setData` of the widget is called only if `state` has the field `data`, even if that is null. */
export function createUIEntity(skin: BaseBattleUI, key: string, state?: { data?: unknown; visible?: boolean } | null): CoreEntity {
  const entity = newWidgetEntity(skin, state)
  entity.key = key
  CombatApi.creator.addEntity(entity)
  return entity
}

/** The widget is shown in a layer of the scene, follows its source and is removed together with it. */
export function createUIEntityInLayer(skin: BaseBattleUI, data: unknown, { layer, source, offsetX = 0, offsetY = 0 }: PlaceInScene): CoreEntity {
  const { creator } = CombatApi
  const entity = newWidgetEntity(skin, { data })
  const { sceneX, sceneY } = source.positionComp!
  entity.addComponent(creator.getComp(PositionComp, { x: sceneX + offsetX, y: sceneY - offsetY }))
  entity.addComponent(creator.getComp(DisplayComp, { content: skin, layer }))
  entity.addComponent(creator.getComp(VisibleComp, { delayShowFrame: 0 }))
  entity.addComponent(creator.getComp(FollowComp, { disX: offsetX, disY: -offsetY, flowAngle: false, flowAlpha: false })).follow(source)
  creator.addEntity(entity)
  return entity
}

function newWidgetEntity(skin: BaseBattleUI, state: object | null | undefined): CoreEntity {
  const { creator } = CombatApi
  const entity = creator.getNewEntity()
  entity.type = EntityType.UI
  entity.addComponent(creator.getComp(UIComp, { skin, ...state }))
  return entity
}
