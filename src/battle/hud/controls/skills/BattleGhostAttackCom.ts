/*
 * Drives the ghost's attack button, from its cool-down ring to the cast script behind it. setData
 * swaps in a skill together with its script, and update redraws the ring and the forbidden look
 * from that skill. A touch and the key both end in press, which gives the script the end of a
 * touch straight away. Without a skill, update does nothing and there is no script for a press to
 * reach.
 */
import type { BattleSkillInfo } from '#battle/comps/BattleSkillInfo'
import { bindToBattleChild } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import type { BattleCircleBarUI } from '#battle/hud/controls/bars/BattleCircleBarUI'
import { clockwiseRing } from '#battle/hud/controls/bars/BattleCircleBarUI'
import { createScript, listenToSpace } from '#battle/hud/controls/pieces/touchControls'
import { onTouches } from '#battle/hud/pieces/touches'
import type { BaseCast } from '#battle/scripts/cast/BaseCast'
import { Cast_Attack_01 } from '#battle/scripts/cast/tapCasts'
import { passedTime } from '#common/BattleTime'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import type { RawTouch } from '#platform/engine/input'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { selectPage } from '#widgets/selectPage'

/** The ghost's attack button. Each press sends one attack at once, without aiming. */
export class BattleGhostAttackCom extends FuiComponent {
  private m_pInfo: BattleSkillInfo | undefined
  private m_pBaseCastSrpit: BaseCast | null = null
  private bar!: BattleCircleBarUI

  override onConstruct(): void {
    super.onConstruct()
    this.bar = clockwiseRing(this, 'bar')
    onTouches(this, this, this.press, this.release)
    listenToSpace(this, this.pressByKey, this.release)
  }

  setData(info: BattleSkillInfo | undefined, entity: CoreEntity | null): void {
    const cell = info?.skillTypeData.castClientScripts
    // The old script goes before the early return below, so setting undefined leaves neither a
    // script nor a skill behind.
    this.m_pBaseCastSrpit?.destory()
    this.m_pBaseCastSrpit = null
    this.m_pInfo = info
    if (!info) return
    this.m_pBaseCastSrpit = cell ? createScript<BaseCast>(cell, 'BattleBaseSkillItem/createScript/') : new Cast_Attack_01()
    this.m_pBaseCastSrpit.initData(info, cell?.param ?? null, null, entity, null)
  }

  update(): void {
    const skill = this.m_pInfo
    if (!skill) return
    // The share still to wait: 3000 left of a CD of 12000 fills 0.25. A CD of 0 counts as 1, which
    // avoids a division by zero.
    this.bar.showFill((skill.endTime - passedTime()) / (skill.skillTypeData.CD || 1))
    selectPage(this, 'c1', skill.isCd)
    // press refuses to attack while this controller is on page 1, so the look set here is also the
    // lock.
    selectPage(this, 'forbid', !skill.isCd && skill.isForbided.value)
  }

  private press(touch?: RawTouch): void {
    // Only the left mouse button, which is 0, attacks.
    if (touch?.button || !GlobalValue.gameStart || this.getController('forbid').selectedIndex === 1) return
    selectPage(this, 'btnC', 1)
    this.m_pBaseCastSrpit?.OnUserTouchEnd()
  }

  private pressByKey(): void {
    // Sent before press checks anything, so it goes out even if the attack is then refused.
    CombatApi.facade.sendNotification(MainNotes.ATTACK_KEY_BOARD_DOWN)
    this.press()
  }

  private release(): void {
    selectPage(this, 'btnC', 0)
  }
}

bindToBattleChild(BattleGhostAttackCom, 'GhostControlUI', 'attackComp')
