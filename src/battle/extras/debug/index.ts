/** The testers' tools in a battle. */
import type { BattleScope } from '#battle/context/BattleScope'
import { CombatApi } from '#battle/context/CombatApi'
import { COMMANDS } from '#battle/extras/debug/commands'
import type { GameMainUI } from '#battle/main/GameMainUI'

export function install(scope: BattleScope, window: GameMainUI): void {
  for (const [name, run] of Object.entries(COMMANDS)) scope.listen(CombatApi.facade, name, (body) => run(window, body))
}
