/*
 * Shows two counters taken from the viewed player's evaluation records. setData pairs each text
 * with a record id from the instance table, and each update reads the current numbers.
 */
import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import { NumberText } from '#battle/hud/pieces/NumberText'

/** How often the viewed player has hit, and how many he has caught. */
export class BattleShootOutUI extends BaseBattleUI {
  private counters: { evaluateId: number; text: NumberText }[] = []

  override setData(): void {
    const kinds = CombatApi.battleProxy.instanceTypeData?.shootOutList
    // Paired by position: the first id belongs to shootNumTxt, the second to outNumTxt. Without
    // the list there are no counters to update.
    if (kinds) this.counters = ['shootNumTxt', 'outNumTxt'].map((name, i) => ({ evaluateId: kinds[i], text: new NumberText(this.getChild(name)) }))
  }

  override OnEcsUpdate(): void {
    const player = CombatApi.battleProxy.getRoleInfo(CombatApi.viewEntity?.ownerBattleUserId)
    // A kind without a record yet shows 0.
    if (player) for (const { evaluateId, text } of this.counters) text.show(player.evaluate?.[evaluateId]?.[0] ?? 0)
  }
}

bindToBattleUi(BattleShootOutUI, BATTLE_UI, 'ShootOutUI')
