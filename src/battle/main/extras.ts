/** Code that only some battles need. Each folder of `extras/` is a download of its own. */
import type { BattleScope } from '#battle/context/BattleScope'
import type { BattleData } from '#battle/define/snapshot'
import type { GameMainUI } from '#battle/main/GameMainUI'
import { DebugValue } from '#common/DebugValue'
import { TypeDefine } from '#common/define/TypeDefine'
import { GlobalValue } from '#common/GlobalValue'
import { loadScript } from '#framework/load/loadScript'
import { InstanceConfig } from '#tables/readers/InstanceConfig'

/** What the `index.ts` of an extra exports. */
export interface BattleExtra {
  /** Runs when models, engine and HUD panels exist, and before the map and its entities do. */
  install(scope: BattleScope, window: GameMainUI): void
}

const GUIDED_TYPES: readonly number[] = [TypeDefine.BATTLE_TYPE_GUIDEHUMAN, TypeDefine.BATTLE_TYPE_GUIDEGHOST, TypeDefine.BATTLE_TYPE_ATGUIDE]

/** By folder, in the order of installing. */
const NEEDED_WHEN: Record<string, (battle: BattleData) => boolean> = {
  guide(battle) {
    const row = InstanceConfig.inst.getTypeDataEx(battle.mode, battle.battleType)
    return Boolean(row?.needGuideSys || row?.guideClientBattle) || GUIDED_TYPES.includes(battle.battleType) || isTrial(battle)
  },
  trial: isTrial,
  tv: () => GlobalValue.isAudience,
  debug: () => DebugValue.isDebug,
}

const loaders = import.meta.glob<BattleExtra>('../extras/*/index.ts')

/** Only asks whether the field is there; a 0 counts too. */
function isTrial(battle: BattleData): boolean {
  return 'ATtaskId' in battle
}

/** A battle goes on without an extra that this client doesn't have. */
export function loadExtras(battle: BattleData): Promise<BattleExtra[]> {
  const needed = Object.keys(NEEDED_WHEN).filter((name) => NEEDED_WHEN[name](battle))
  const loads = needed.flatMap((name) => loaders[`../extras/${name}/index.ts`] ?? [])
  return Promise.all(loads.map((load) => loadScript(load)))
}
