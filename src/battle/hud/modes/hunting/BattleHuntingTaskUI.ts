/*
 * Shows one line with the current round, the viewed player's task and the time left, and plays a
 * sign when the round changes. setData takes the starting values. Each update then compares round,
 * seconds and task with what was last shown, and touches the text only when one of them differs.
 */
import { bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import { clockText, prepareTime, roundSecondsLeft } from '#battle/hud/pieces/time'
import { BattlePlugPkgName, RoleType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import type { FuiComponent } from '#platform/ui/FuiComponent'

const TASKS: Partial<Record<RoleType, string>> = { [RoleType.GHOST]: '攻击躲藏者', [RoleType.HUMAN]: '躲避审判者' }

/** The round of a hunt, what the viewed player has to do in it, and for how long. */
export class BattleHuntingTaskUI extends BaseBattleUI {
  private m_pTeamNum = 3
  private m_pOldRoundNum = 0
  private prepareTime = 0
  /**
   * NaN equals nothing, so the first update after the game starts gets past the comparison and
   * tries to write the line.
   */
  private shownSeconds = Number.NaN
  private shownTask: string | undefined

  override onConstruct(): void {
    super.onConstruct()
    this.getChild('mc').visible = false
  }

  override setData(): void {
    this.m_pTeamNum = CombatApi.battleProxy.getCampNum()
    // Starting from the current round keeps the sign from playing for a round that was already
    // running.
    this.m_pOldRoundNum = CombatApi.battleProxy.huntingRoundNum
    this.prepareTime = prepareTime()
  }

  override OnEcsUpdate(): void {
    if (!GlobalValue.gameStart) return
    const round = CombatApi.battleProxy.huntingRoundNum
    const seconds = roundSecondsLeft(this.prepareTime)
    // Without role info the role falls back to ALL, which has no task, so no round line is
    // written.
    const task = TASKS[CombatApi.battleProxy.getMyRoleInfo()?.roleType ?? RoleType.ALL]
    if (round !== this.m_pOldRoundNum) this.announceRound()
    else if (seconds === this.shownSeconds && task === this.shownTask) return
    this.m_pOldRoundNum = round
    this.shownSeconds = seconds
    this.shownTask = task
    const line = this.getChild('descTxt')
    // In round 2 of 3 the line begins with 第2/3回合. Round 0 is the time before the first round and
    // has a text of its own.
    if (round > 0 && task) line.text = `第${round}/${this.m_pTeamNum}回合：${task} ${clockText(seconds)}`
    else if (round === 0 && this.prepareTime) line.text = `即将随机恢复审判者${clockText(seconds)}`
  }

  private announceRound(): void {
    const sign = this.getChild<FuiComponent>('mc')
    // A sign that is still playing isn't started again.
    if (sign.visible) return
    sign.visible = true
    sign.getTransition('t0').play(() => {
      sign.visible = false
    })
  }
}

bindToBattleUi(BattleHuntingTaskUI, BattlePlugPkgName.HuntingUI, 'BattleHuntingTaskUI')
