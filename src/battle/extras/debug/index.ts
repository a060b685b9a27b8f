/** The testers' tools in a battle. */
import type { BattleScope } from '#battle/context/BattleScope'
import { CombatApi } from '#battle/context/CombatApi'
import { COMMANDS, GUARDED_COMMANDS } from '#battle/extras/debug/commands'
import { DebugMeshMap } from '#battle/extras/debug/DebugMeshMap'
import type { GameMainUI } from '#battle/main/GameMainUI'
import { DebugValue } from '#common/DebugValue'

export function install(scope: BattleScope, window: GameMainUI): void {
  // Set before the commands are subscribed, since one of them draws on this map.
  CombatApi.debugMeshMap = scope.own(new DebugMeshMap())
  // Read once per battle: switching debugging on later doesn't add the guarded commands to a
  // battle that is already running.
  const commands = DebugValue.isDebug ? { ...COMMANDS, ...GUARDED_COMMANDS } : COMMANDS
  for (const [name, run] of Object.entries(commands)) scope.listen(CombatApi.facade, name, (body) => run(window, body))
}
