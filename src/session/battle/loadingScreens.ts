/** The screens behind which battles load. */
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { BattleKind } from '#session/battle/battleRecords'
import { SingleBattleLoadMediator } from '#session/SingleBattleLoadMediator'
import { InstanceConfig } from '#tables/readers/InstanceConfig'

export const LOADING_SCREENS = [UIDefine.BattleLoadModule, UIDefine.BattlegroundLoad, UIDefine.BattleHuntingLoad]

export function loadingScreenOf({ battleType }: BattleKind): string {
  if (battleType === TypeDefine.BATTLE_TYPE_BATTLE_GROUND) return UIDefine.BattlegroundLoad
  return battleType === TypeDefine.BATTLE_TYPE_BATTLE_HUNTING ? UIDefine.BattleHuntingLoad : UIDefine.BattleLoadModule
}

export function closeOpen(...ids: string[]): void {
  for (const id of ids) if (ModuleMgr.moduleIsOpen(id)) ModuleMgr.closeModule(id)
}

export function closeLoadingScreens(): void {
  closeOpen(...LOADING_SCREENS)
}

export function hasSingleBar({ mode, battleType }: BattleKind): boolean {
  return !!InstanceConfig.inst.getTypeDataEx(mode, battleType)?.singleLoadBar
}

/** The bar may stand since the matching began. */
export function createLoadMediator(battle: BattleKind): void {
  let mediator = MVCMgr.facade.retrieveMediator<SingleBattleLoadMediator>(SingleBattleLoadMediator.NAME)
  if (!mediator) {
    mediator = new SingleBattleLoadMediator()
    MVCMgr.facade.registerMediator(mediator)
  }
  mediator.init(battle)
}
