/** The additions for trials: the list of steps, the scripts that observe the player, and the panels. */
import type { BattleScope } from '#battle/context/BattleScope'
import { CombatApi } from '#battle/context/CombatApi'
import { ATGuideMediator } from '#battle/extras/trial/ATGuideMediator'
import type { GameMainUI } from '#battle/main/GameMainUI'
import { CallBackVo } from '#common/CallBackVo'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { ATTaskConfig } from '#tables/readers/ATTaskConfig'
import '#battle/extras/trial/scripts/botScripts'
import '#battle/extras/trial/scripts/hintScripts'
import '#battle/extras/trial/scripts/objectives'
import '#battle/extras/trial/scripts/routes'
import '#battle/extras/trial/scripts/stepScripts'

export function install(scope: BattleScope, { snapshot, panel }: GameMainUI): void {
  const taskId = Number(snapshot.ATtaskId)
  const mediator = new ATGuideMediator()
  CombatApi.facade.registerMediator(mediator)
  scope.onClose(() => CombatApi.facade.removeMediator(mediator.getMediatorName()))
  mediator.onInitData(taskId, panel)
  returnToTrials(taskId)
}

/** Lets the lobby open the list of trials after this battle. Set when the battle starts, because without one it would happen after another battle. */
function returnToTrials(taskId: number): void {
  const tab = ATTaskConfig.inst.getTypeData(taskId, false)?.tab
  GlobalValue.leaveInstanceCBList.push(new CallBackVo(() => ModuleMgr.openModule(UIDefine.AdvancedTest, true, { tab, taskId })))
}
