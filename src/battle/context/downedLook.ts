import { CombatApi } from '#battle/context/CombatApi'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { ShaderDefine } from '#common/define/ShaderDefine'

/** A role that is down looks like a shadow. The viewed role doesn't: it has a material of its own. */
export function showWhetherDown(role: RoleEntity, isDown = role.attributeComp.hp <= 0 && role.attributeComp.maxHp > 0): void {
  if (role !== CombatApi.viewEntity) role.displayComp.content.setMaterial(isDown ? ShaderDefine.Shadow : role.attributeComp.roleSkinTypeData.shaderName)
}
