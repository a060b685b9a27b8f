import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import { BattleTime } from '#common/BattleTime'

const LAST_MS = 5000

/** Counts down the last seconds of one status of the viewed role. */
export class BattleHuntingChangeSkinTimeUI extends BaseBattleUI {
  /** The status whose end is counted down; 0: none. */
  statusId = 0
  private shownSeconds = Number.NaN

  override OnEcsUpdate(): void {
    const left = this.timeLeft()
    this.visible = left <= LAST_MS
    const seconds = Math.ceil(left / 1000)
    if (!this.visible || seconds === this.shownSeconds) return
    this.shownSeconds = seconds
    this.getChild('numTxt').text = seconds
  }

  /** ms; Infinity when there is nothing to count down. */
  protected timeLeft(): number {
    const status = CombatApi.viewEntity?.statusComp?.getBuff(this.statusId)
    return status ? status.endTime - BattleTime.inst.passedTime : Number.POSITIVE_INFINITY
  }
}

bindToBattleUi(BattleHuntingChangeSkinTimeUI, BATTLE_UI, 'BattleHuntingChangeSkinTimeUI')
