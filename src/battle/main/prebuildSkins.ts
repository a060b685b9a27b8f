import type { BattleScope } from '#battle/context/BattleScope'
import { SKIN_CLASSES } from '#battle/skins/skinClasses'
import { guard } from '#platform/engine/current'
import type { PreAnalysisEntry } from '#services/preload/run/PreloadLists'
import { DBParser } from '#widgets/skins/DBParser'

const SKINS_PER_TICK = 10

/** Creates all skins of the list in advance, a few in each tick, so that none has to be parsed during the battle. Empties the list. */
export function PreParserDB(scope: BattleScope, list: (PreAnalysisEntry | null)[], done: () => void): void {
  if (list.length === 0) {
    done()
    return
  }
  for (let built = 0; built < SKINS_PER_TICK && list.length > 0; ) {
    const entry = list.shift()
    if (!entry) continue
    built++
    guard(build, null, entry)
  }
  scope.once(() => PreParserDB(scope, list, done))
}

/** Creates a skin and returns it to the pool, from which the first entity that needs it takes it. */
function build({ bundle, path, armatureName, classTypeName }: PreAnalysisEntry): void {
  const skinClass = SKIN_CLASSES[classTypeName]
  if (skinClass) DBParser.instance.getDbSkin(bundle, path, { armature: armatureName, skinClass, useInBattle: true })?.free()
}
