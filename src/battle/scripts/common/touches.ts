/** Small scripts for any skill or item. */

import { CombatApi } from '#battle/context/CombatApi'
import { isViewedUser } from '#battle/context/player'
import { registerScripts } from '#battle/context/ScriptDefine'
import { playSound } from '#battle/context/sounds'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { hasEarlier, isOwnHeroInView } from '#battle/scripts/common/viewers'
import { OneShotScript } from '#battle/scripts/OneShotScript'
import { Log } from '#common/Log'
import { ShakeViewPortMgr } from '#services/scene/ShakeViewPortMgr'
import { listOf } from '#tables/listOf'
import { MusicConfig } from '#tables/readers/MusicConfig'

/** Plays a sound at the entity. */
class comm_1003 extends OneShotScript<{ musicId: number }> {
  protected run(): void {
    const { musicId } = this.m_pParam
    const source = this.m_pEntity
    const row = MusicConfig.inst.getTypeData(musicId, false)
    // A dynamic loop would go on as long as the role exists.
    if (row?.isDynamic && source.isRole()) Log.e(this.scriptName, `该脚本不支持对人添加动态控制音效！！！！！！，请在声音挂在特效上！声音ID：${musicId}`)
    else if (row) playSound(musicId, { source, checkHidden: true })
  }
}

/** Removes another script of the entity. */
class comm_1004 extends OneShotScript<{ script_name: string }> {
  protected run(): void {
    this.m_pEntity.scriptComp?.removeScript(this.m_pParam.script_name)
  }
}

/** Extends the range of the player's sight to at least `viewScope`. */
class comm_1007 extends OneShotScript<{ viewScope: number }> {
  protected run(): void {
    const hero = this.m_pEntity
    if (!hero.isRole() || !isOwnHeroInView(hero)) return
    // A script that has been waiting to end the last extension would end this one.
    if (hasEarlier(hero, 'comm_1008')) hero.scriptComp.removeScript('comm_1008')
    hero.fanViewComp?.setFanScope(this.m_pParam.viewScope / hero.attributeComp.scaling, CombatDefine.VIEW_SCOPE_TYPE_BY_SCRIPT)
  }
}

/** Removes a prompt. */
class comm_1009 extends OneShotScript<{ id: number }> {
  protected run(): void {
    if (isViewedUser(this.m_pEntity.ownerBattleUserId)) CombatApi.hud(EcsDefine.HUD_PROMPT_UI)?.removeInfo(this.m_pParam.id)
  }
}

/** Shakes the view for `duration` seconds. */
class comm_1010 extends OneShotScript<{ range: number; duration: number }> {
  protected run(): void {
    if (isViewedUser(this.m_pEntity.ownerBattleUserId)) ShakeViewPortMgr.inst.randomShake(this.scriptName, this.m_pParam.range, this.m_pParam.duration)
  }
}

function effectKey(owner: CoreEntity, effectId: number): string {
  return `comm_1012${owner.key}${effectId}`
}

/** Removes the effects of `comm_1012`. */
class comm_1011 extends OneShotScript<{ effect_list?: number[] }> {
  protected run(): void {
    for (const id of listOf(this.m_pParam.effect_list)) this.m_pCreator.removeEntityByGroup(effectKey(this.m_pEntity, id))
  }
}

/** Shows effects on the entity. */
class comm_1012 extends OneShotScript<{ effect_list?: number[] }> {
  protected run(): void {
    const source = this.m_pEntity
    for (const id of listOf(this.m_pParam.effect_list)) this.m_pCreator.createEffect(id, { source, key: effectKey(source, id) })
  }
}

registerScripts({ comm_1003, comm_1004, comm_1007, comm_1009, comm_1010, comm_1011, comm_1012 })
