/** The testers' tools in a battle. */
import type { BattleScope } from '#battle/context/BattleScope'
import { CombatApi } from '#battle/context/CombatApi'
import { COMMANDS } from '#battle/extras/debug/commands'
import { DebugMeshMap } from '#battle/extras/debug/DebugMeshMap'
import type { GameMainUI } from '#battle/main/GameMainUI'

export function install(scope: BattleScope, window: GameMainUI): void {
  CombatApi.debugMeshMap = scope.own(new DebugMeshMap())
  for (const [name, run] of Object.entries(COMMANDS)) scope.listen(CombatApi.facade, name, (body) => run(window, body))
}
