import { GameModeID, RoleType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { BattleLoadMainWindow } from '#modules/BattleLoadModule/BattleLoadMainWindow'
import { BattleLoadSpecialMainWindow } from '#modules/BattleLoadModule/BattleLoadSpecialMainWindow'
import type { LoadScreen } from '#services/battleLoad/LoadModuleMediator'
import { LoadModuleMediator } from '#services/battleLoad/LoadModuleMediator'
import type { BattleData } from '#session/battle/battleRecords'
import { CommConfig } from '#tables/readers/CommConfig'
import { Star2Config } from '#tables/readers/Star2Config'

/** Loads battles of five against one. Beginners of the free mode read the rules meanwhile; all others see who plays. */
export class BattleLoadModuleMediator extends LoadModuleMediator {
  protected override chooseScreen(battleData: BattleData | null): LoadScreen {
    const mode = battleData?.mode ?? MVCMgr.roomProxy.mode
    const showsRules = mode === GameModeID.free && !GlobalValue.isAudience && isBeginner()
    return showsRules ? [BattleLoadSpecialMainWindow, 'SpecialLoadUI'] : [BattleLoadMainWindow, 'UISkin']
  }
}

/** Whether the player is a beginner on the side that he is about to play. */
function isBeginner(): boolean {
  const { humanStar, ghostStar } = GlobalValue.userInfo.getModeData(GameModeID.free)
  const band = Star2Config.inst.getInfoByStar(MVCMgr.roomProxy.camp === RoleType.GHOST ? ghostStar : humanStar)?.typeData
  return !!band && band.id <= CommConfig.inst.specialLoadOpenStarId
}
