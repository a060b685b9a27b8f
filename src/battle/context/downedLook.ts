import { CombatApi } from '#battle/context/CombatApi'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { ShaderDefine } from '#common/define/ShaderDefine'
import { StatusDefine } from '#common/define/StatusDefine'

/** A role that is down looks like a shadow, unless it has turned into a spirit. The viewed role doesn't: it has a material of its own. */
export function showWhetherDown(role: RoleEntity, isDown = isDowned(role)): void {
  if (role !== CombatApi.viewEntity) role.displayComp.content.setMaterial(isDown ? ShaderDefine.Shadow : role.attributeComp.roleSkinTypeData.shaderName)
}

function isDowned({ attributeComp: { hp, maxHp }, statusComp }: RoleEntity): boolean {
  return hp <= 0 && maxHp > 0 && !statusComp.hasClientRuleType(StatusDefine.STATUS_TYPE_GHOST_STATE)
}
