/** The additions for tutorials and trials: `BattleGuideMgr`, role scripts, targets to reach, and a simulated server. */
import { guideClientBattle, needGuideSystem } from '#battle/context/battleKind'
import { CombatApi } from '#battle/context/CombatApi'
import { BattleGuideMgr } from '#battle/extras/guide/BattleGuideMgr'
import { GuideSystem } from '#battle/extras/guide/GuideSystem'
import { GuideClientBattleSystem } from '#battle/extras/guide/server/GuideClientBattleSystem'
import '#battle/extras/guide/scripts/botScripts'
import '#battle/extras/guide/scripts/lessonScripts'
import '#battle/extras/guide/scripts/watchScripts'

/**
 * The two priorities differ by one, and each is passed to addSystem with its own system.
 */
const TARGETS_PRIORITY = 45
const SERVER_PRIORITY = 46

/**
 * guideMgr is set in every case, while the two conditions are independent, so a battle can get
 * both systems, one or neither. The bare imports run registerScripts as this module loads.
 */
export function install(): void {
  const { creator } = CombatApi
  creator.guideMgr = BattleGuideMgr.instance
  if (needGuideSystem()) creator.addSystem(GuideSystem, TARGETS_PRIORITY)
  if (guideClientBattle()) creator.addSystem(GuideClientBattleSystem, SERVER_PRIORITY)
}
