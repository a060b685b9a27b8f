/** Code that only some battles need. Each folder of `extras/` is a download of its own. */
import type { BattleScope } from '#battle/context/BattleScope'
import type { BattleData } from '#battle/define/snapshot'
import type { GameMainUI } from '#battle/main/GameMainUI'
import { DebugValue } from '#common/DebugValue'
import { TypeDefine } from '#common/define/TypeDefine'
import { GlobalValue } from '#common/GlobalValue'
import { settings } from '#common/settings'
import { loadScript } from '#framework/load/loadScript'
import { InstanceConfig } from '#tables/readers/InstanceConfig'

/** The exports of an extra's `index.ts`. */
export interface BattleExtra {
  /** Called when the models, the engine and the HUD panels exist, but not yet the map and its entities. */
  install(scope: BattleScope, window: GameMainUI): void
}

const GUIDED_TYPES: readonly number[] = [TypeDefine.BATTLE_TYPE_GUIDEHUMAN, TypeDefine.BATTLE_TYPE_GUIDEGHOST, TypeDefine.BATTLE_TYPE_ATGUIDE]

/** By folder, in the order of installation. */
const NEEDED_WHEN: Record<string, (battle: BattleData) => boolean> = {
  guide(battle) {
    const row = InstanceConfig.inst.getTypeDataEx(battle.mode, battle.battleType)
    return Boolean(row?.needGuideSys || row?.guideClientBattle) || GUIDED_TYPES.includes(battle.battleType) || isTrial(battle)
  },
  trial: isTrial,
  tv: () => GlobalValue.isAudience,
  // In test builds, the page has a button for the debug window.
  debug: () => DebugValue.isDebug || settings.isTestBuild,
}

const loaders = import.meta.glob<BattleExtra>('../extras/*/index.ts')

/** Even a task id of 0 makes the battle a trial. */
function isTrial(battle: BattleData): boolean {
  return 'ATtaskId' in battle
}

/** Extras that this client doesn't have are left out. */
export function loadExtras(battle: BattleData): Promise<BattleExtra[]> {
  const needed = Object.keys(NEEDED_WHEN).filter((name) => NEEDED_WHEN[name](battle))
  const loads = needed.flatMap((name) => loaders[`../extras/${name}/index.ts`] ?? [])
  return Promise.all(loads.map((load) => loadScript(load)))
}
