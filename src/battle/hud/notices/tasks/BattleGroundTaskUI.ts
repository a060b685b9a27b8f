/*
 * Counts the roles of other camps that are not out and shows the number in a text field of its
 * own, without the goal line of the base class.
 */
import { bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { BattleBaseTaskUI } from '#battle/hud/notices/tasks/BattleBaseTaskUI'
import { NumberText } from '#battle/hud/pieces/NumberText'
import { BattlePlugPkgName } from '#common/define/Enums'

/** How many opponents are left. */
export class BattleGroundTaskUI extends BattleBaseTaskUI {
  private opponents!: NumberText

  override onConstruct(): void {
    super.onConstruct()
    this.opponents = new NumberText(this.getChild('numtxt'))
  }

  onEcsUpdate(): void {
    const me = CombatApi.battleProxy.getMyRoleInfo()
    // Without the player's own role there is no camp to compare with, so the last number stays.
    if (!me) return
    let left = 0
    // Health plays no part, only `isOver`. For a player in camp 1 and opponents in camps 2, 2 and
    // 3, with one of camp 2 out, this gives 2.
    for (const { camp, isOver } of CombatApi.battleProxy.roles) if (camp !== me.camp && !isOver) left++
    this.opponents.show(left)
  }
}

bindToBattleUi(BattleGroundTaskUI, BattlePlugPkgName.BattleGroundUI, 'BattleGroundTaskUI')
