/** The parts of a role that its skin row determines. */
import { CombatApi } from '#battle/context/CombatApi'
import { showWhetherDown } from '#battle/context/downedLook'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { RoleAniSkin } from '#battle/skins/RoleAniSkin'
import { createEffect } from '#battle/world/create/effects'
import { putOnScene, takeOffScene } from '#battle/world/stage'
import { ShaderDefine } from '#common/define/ShaderDefine'
import type { RoleSkinTypeData } from '#tables/readers/RoleSkinConfig'
import { DBParser } from '#widgets/skins/DBParser'
import type { SceneSprite } from '#widgets/skins/SceneSprite'

export function createFigure(skin: RoleSkinTypeData): SceneSprite {
  const figure = DBParser.instance.getDbSkin(skin.bunldName, skin.dbRes, { skinClass: RoleAniSkin, useInBattle: true })!
  figure.roleWidth = skin.width
  figure.roleHeight = skin.height
  figure.show()
  figure.setMaterial(skin.shaderName)
  return figure
}

export function applySkin(role: RoleEntity, skin: RoleSkinTypeData): void {
  role.attributeComp.roleSkinTypeData = skin
  role.roleMoveComp.collisionRadius = skin.collision
  role.roleActionComp.useSkin(skin)
  role.displayComp.layerIndex = skin.topside > 0 ? skin.layerIndex : Number.MAX_VALUE
  role.displayComp.viewOnTopLayer = skin.topside > 0 && skin.viewOnTopLayer
}

/** The viewed role's shadow has the material of its figure. */
export function createShadow(role: RoleEntity, skin: RoleSkinTypeData): void {
  const shadow = createEffect(skin.shadowEffectId, { source: role, key: role.attributeComp.shadowKey })
  if (role === CombatApi.viewEntity) shadow?.displayComp.content.setMaterial(ShaderDefine.MainRoleMat)
}

export function addSkinEffects(role: RoleEntity, skin: RoleSkinTypeData): void {
  createShadow(role, skin)
  role.attributeComp.normalEffectKey = createEffect(skin.normalEffectId, { source: role })?.key ?? ''
  createEffect(skin.glowEffectId, { source: role, key: role.attributeComp.glowKey })
}

export function removeSkinEffects(role: RoleEntity): void {
  CombatApi.creator.removeEntityByGroup(role.attributeComp.shadowKey)
  CombatApi.creator.removeEntityByGroup(role.attributeComp.glowKey)
  role.attributeComp.removeNormalEffect()
}

/** Changes the skin without the effects of a transformation, for a hero who has changed while the client was disconnected. */
export function changeSkin(role: RoleEntity, skin: RoleSkinTypeData): void {
  removeSkinEffects(role)
  changeFigure(role, skin)
  addSkinEffects(role, skin)
}

/** Changes the skeleton and the values of the skin row. The caller has to change the skin's effects. */
export function changeFigure(role: RoleEntity, skin: RoleSkinTypeData): void {
  const { displayComp: display, positionComp: position } = role
  takeOffScene(display.content)
  display.content = createFigure(skin)
  display.content.setScale(role.attributeComp.scaling || 1, role.attributeComp.scaling || 1)
  if (role === CombatApi.viewEntity) display.content.setMaterial(ShaderDefine.MainRoleMat)
  applySkin(role, skin)
  showWhetherDown(role)
  // The pool may have returned the same skeleton, which plays nothing now.
  role.roleActionComp.skin = null
  putOnScene(display, position)
}
