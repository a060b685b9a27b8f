import { CombatApi } from '#battle/context/CombatApi'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { ShaderDefine } from '#common/define/ShaderDefine'

/** Others see who is down as a shadow. */
export function showWhetherDown(role: RoleEntity, isDown: boolean): void {
  if (role !== CombatApi.viewEntity) role.displayComp.content.setMaterial(isDown ? ShaderDefine.Shadow : role.attributeComp.roleSkinTypeData.shaderName)
}
