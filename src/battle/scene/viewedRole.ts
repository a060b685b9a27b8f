/** What changes on a role when the screen starts or stops showing what it sees. */
import { FanViewComp } from '#battle/comps/FanViewComp'
import { PointViewComp } from '#battle/comps/PointViewComp'
import { CombatApi } from '#battle/context/CombatApi'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { LightImgCam } from '#battle/light/LightImgCam'
import { LightMgr } from '#battle/light/LightMgr'
import { ShaderDefine } from '#common/define/ShaderDefine'
import { TypeDefine } from '#common/define/TypeDefine'

/**
 * Switches the views off but keeps the components, so `startViewing` can enable them again.
 * `CombatApi.viewEntity` is left untouched.
 */
export function stopViewing(role: CoreEntity): void {
  if (role.pointViewComp) role.pointViewComp.enable = false
  if (role.fanViewComp) role.fanViewComp.enable = false
  const shadow = shadowOf(role)
  // Gives the shadow back the material of its own effect type, in place of the one `startViewing`
  // has set.
  shadow?.displayComp?.content?.setMaterial(shadow.effectComp?.typeData?.shaderName)
}

export function startViewing(role: CoreEntity): void {
  const { creator } = CombatApi
  const lights = LightMgr.inst
  role.displayComp?.content?.setMaterial(ShaderDefine.MainRoleMat)
  if (role.attributeComp) {
    LightImgCam.loadLightImg(role.attributeComp.roleSkinTypeData?.lightImg)
    if (role.attributeComp.isDie) lights.offLight()
    else lights.onLight()
    shadowOf(role)?.displayComp?.content?.setMaterial(ShaderDefine.MainRoleMat)
  }
  // Components from an earlier viewing are reused; only a role viewed for the first time gets new
  // ones.
  const point = role.pointViewComp ?? role.addComponent(creator.getComp(PointViewComp))
  const fan = role.fanViewComp ?? role.addComponent(creator.getComp(FanViewComp))
  point.enable = fan.enable = true
  point.lightID = fan.lightID = lights.viewLight.id
  // Both views are enabled and share one light id, but only one supplies the light's data: the
  // point view in this battle type, the fan in others.
  lights.setViewLightData(CombatApi.battleProxy.battleType === TypeDefine.BATTLE_TYPE_BATTLE_GROUND ? point : fan)
  CombatApi.viewEntity = role
  CombatApi.viewOwnerUserId = role.ownerBattleUserId
}

function shadowOf(role: CoreEntity): CoreEntity | undefined {
  // A role without attributes has no shadow key, so the lookup is made with undefined.
  return CombatApi.creator.getEntity(role.attributeComp?.shadowKey)
}
