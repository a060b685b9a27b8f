import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatDefine } from '#battle/define/CombatDefine'
import type { CoreEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import { LabelledMapPointComp } from '#battle/hud/minimap/marks/LabelledMapPointComp'
import { StatusDefine } from '#common/define/StatusDefine'

/** Pages of the controller "type". */
enum GhostLook {
  /** The role's place is known, but its figure can't be seen. */
  SENSED,
  GHOST,
  /** The point looks like that of the human whose seat the role shows. */
  DISGUISED,
  TEAMMATE,
}

export class BattleGhostMapPointComp extends LabelledMapPointComp {
  protected override updateLook(role: RoleEntity, viewer: CoreEntity): void {
    const look = lookOf(role, viewer)
    this.look.selectedIndex = look
    this.setLabTxt(look === GhostLook.DISGUISED ? role.attributeComp.index : '')
    this.know.selectedIndex = role.visibleComp.getShowInSceneByKey(viewer.ownerBattleUserId, CombatDefine.SCENE_SHOW_BY_STATUS)
  }
}

function lookOf(role: RoleEntity, viewer: CoreEntity): GhostLook {
  if (role.attributeComp.tragetUserId) return GhostLook.DISGUISED
  if (role === viewer) return GhostLook.GHOST
  if (role.camp === viewer.camp) return GhostLook.TEAMMATE
  return role.statusComp.hasClientRuleType(StatusDefine.STATUS_SHOW_DIFF_CAMP_POS_IN_SMALLMAP) ? GhostLook.SENSED : GhostLook.GHOST
}

bindToBattleUi(BattleGhostMapPointComp, BATTLE_UI, 'GhostPointUI')
