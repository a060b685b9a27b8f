import { COFFER_STAGES } from '#battle/comps/BoxComp'
import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { BattleBaseTaskUI } from '#battle/hud/notices/tasks/BattleBaseTaskUI'
import { RoleType } from '#common/define/Enums'

const COFFERS_TO_WIN = 3

/** What the viewed side has to do to win a standard battle, and how far it is. */
export class BattleNormalTaskUI extends BattleBaseTaskUI {
  private cofferKeys: readonly string[] = []

  onEcsUpdate(): void {
    const me = CombatApi.battleProxy.getMyRoleInfo()
    if (me?.roleType === RoleType.HUMAN) this.showHumanGoal(me.isOver)
    else if (me) this.showGhostGoal()
  }

  /** A player who is out can't do more for the goal, but wins with his teammates. */
  private showHumanGoal(isOut: boolean): void {
    if (this.cofferKeys.length === 0) this.cofferKeys = CombatApi.battleProxy.getCofferboxIdList()
    let full = 0
    for (const key of this.cofferKeys) if ((CombatApi.creator.getEntity(key)?.boxComp?.openCount ?? 0) >= COFFER_STAGES) full++
    this.showProgress(isOut ? '[队友]开启任意3座玄关' : '[目标]开启任意3座玄关', full, COFFERS_TO_WIN)
  }

  /** When no human stands, the ghost has won, so downed ones are counted too. */
  private showGhostGoal(): void {
    let total = 0
    let out = 0
    let standing = 0
    for (const { roleType, isOver, heroUid } of CombatApi.battleProxy.roles) {
      if (roleType !== RoleType.HUMAN) continue
      total++
      if (isOver) out++
      else if ((CombatApi.creator.getEntity(heroUid)?.attributeComp?.hp ?? 0) > 0) standing++
    }
    this.showProgress('[目标]淘汰所有五行者', standing > 0 ? out : total, total)
  }
}

bindToBattleUi(BattleNormalTaskUI, BATTLE_UI, 'BattleNormalTaskUI')
