import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import { NumberText } from '#battle/hud/pieces/NumberText'
import { passedTime } from '#common/BattleTime'

const LAST_MS = 5000

/** Counts down the last seconds of one status of the viewed role. */
export class BattleHuntingChangeSkinTimeUI extends BaseBattleUI {
  /** The status whose end is counted down; 0: none. */
  statusId = 0
  private seconds!: NumberText

  override onConstruct(): void {
    super.onConstruct()
    this.seconds = new NumberText(this.getChild('numTxt'))
  }

  override OnEcsUpdate(): void {
    const left = this.timeLeft()
    this.visible = left <= LAST_MS
    if (this.visible) this.seconds.show(Math.ceil(left / 1000))
  }

  /** ms; Infinity when there is nothing to count down. */
  protected timeLeft(): number {
    const status = CombatApi.viewEntity?.statusComp?.getBuff(this.statusId)
    return status ? status.endTime - passedTime() : Number.POSITIVE_INFINITY
  }
}

bindToBattleUi(BattleHuntingChangeSkinTimeUI, BATTLE_UI, 'BattleHuntingChangeSkinTimeUI')
