/** Skills whose target is chosen in the map window. That window also requests the cast. */
import type { BattleSkillInfo } from '#battle/comps/BattleSkillInfo'
import { CombatApi } from '#battle/context/CombatApi'
import { hasRule, refuse } from '#battle/context/player'
import { registerScripts } from '#battle/context/ScriptDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import { EntitySubType } from '#battle/define/EntityType'
import { BaseCast } from '#battle/scripts/cast/BaseCast'
import { OpenMapType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { StatusDefine } from '#common/define/StatusDefine'

/**
 * Hands the skill to the map window, which needs it to request the cast later. Without that HUD
 * nothing opens.
 */
function openMap(skill: BattleSkillInfo, data: object | null, kind: OpenMapType): void {
  CombatApi.hud(EcsDefine.HUD_MISC_UI)?.openMap4Skill(skill, data, kind)
}

/** The target can be any place. */
class Cast_1005 extends BaseCast {
  /**
   * Returns false even on success, here and in the classes below, because the touch itself must
   * not send a request: the target isn't known until the player has chosen it on the map.
   */
  protected override checkUserTouchEndOther(): boolean {
    openMap(this.m_pInfo, null, OpenMapType.DELIVER)
    CombatApi.facade.sendNotification(MainNotes.GUIDE_OPEN_MINMAP)
    return false
  }
}

/** From one teleport point to another. */
class Cast_1007 extends BaseCast {
  protected override checkUserTouchEndOther(): boolean {
    // Outside a teleport area the touch ends without a toast.
    if (!hasRule(CombatApi.viewEntity, StatusDefine.STATUS_TYPE_IN_CHUANGSONG_AREA)) return false
    // One point is where the hero stands, so a journey needs at least a second: 1 is refused, 2
    // opens the map.
    if (CombatApi.creator.getEntitysBysubType(EntitySubType.Chuansongdian).length < 2) return refuse('场上没有可传送的对象')
    openMap(this.m_pInfo, this.m_pExData, OpenMapType.TAG_CLICK)
    return false
  }
}

/** Changes places with a statue. */
class Cast_1019 extends BaseCast {
  protected override checkUserTouchEndOther(): boolean {
    // Checked before the map opens, so the player never faces a map without a statue to choose.
    if (CombatApi.creator.getEntitysBysubType(EntitySubType.SandStatue).length === 0) return refuse('当前场上无石像，无法使用技能')
    openMap(this.m_pInfo, { need: 1, title: '点击目标石像进行换位' }, OpenMapType.TAG_CLICK)
    CombatApi.facade.sendNotification(MainNotes.GUIDE_OPEN_MINMAP)
    return false
  }
}

registerScripts({ Cast_1005, Cast_1007, Cast_1019 })
