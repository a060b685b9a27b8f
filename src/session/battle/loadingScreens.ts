/** The screens behind which battles load. */
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { BattleKind } from '#session/battle/battleRecords'
import { closeIfOpen } from '#session/closeIfOpen'
import { SingleBattleLoadMediator } from '#session/SingleBattleLoadMediator'
import { InstanceConfig } from '#tables/readers/InstanceConfig'

/** By battle type. */
export const SCREEN_OF_TYPE: Readonly<Record<number, string>> = {
  [TypeDefine.BATTLE_TYPE_NORMAL]: UIDefine.BattleLoadModule,
  [TypeDefine.BATTLE_TYPE_BATTLE_GROUND]: UIDefine.BattlegroundLoad,
  [TypeDefine.BATTLE_TYPE_BATTLE_HUNTING]: UIDefine.BattleHuntingLoad,
}

const LOADING_SCREENS = Object.values(SCREEN_OF_TYPE)

/** A type without a screen of its own borrows the plain one. */
export function loadingScreenOf({ battleType }: BattleKind): string {
  return SCREEN_OF_TYPE[battleType] ?? UIDefine.BattleLoadModule
}

export function isLoadingScreenOpen(): boolean {
  return LOADING_SCREENS.some((id) => ModuleMgr.moduleIsOpen(id))
}

/** Or on its way: it loads the battle by itself once it is there. */
export function isLoadingScreenComing(): boolean {
  return isLoadingScreenOpen() || LOADING_SCREENS.some((id) => ModuleMgr.moduleIsOpening(id))
}

/** Behind any of the screens. */
export function isLoadingBattle(): boolean {
  return isLoadingScreenComing() || isSingleBarStanding()
}

export function disposeLoadingScreens(): void {
  for (const id of LOADING_SCREENS) ModuleMgr.disposeModule(id)
}

/** Closes loading screens whose code is still loading: these hear no notifications, and would open later and wait for ever. */
export function recallLoadingScreens(): void {
  for (const id of LOADING_SCREENS) if (ModuleMgr.moduleIsOpening(id)) ModuleMgr.closeModule(id)
}

/** No battle will come. `isMatching` is reset too, because it keeps rewards from being shown. */
export function abandonLoading(): void {
  closeIfOpen(...LOADING_SCREENS)
  recallLoadingScreens()
  removeSingleBar()
  MVCMgr.roomProxy.isMatching = false
}

// --- the plain bar

export function hasSingleBar({ mode = 0, battleType = 0 }: Partial<BattleKind>): boolean {
  return !!InstanceConfig.inst.getTypeDataEx(mode, battleType)?.singleLoadBar
}

/** The bar that is shown since the matching began, or a new one. */
export function singleBar(): SingleBattleLoadMediator {
  const bar = MVCMgr.facade.retrieveMediator<SingleBattleLoadMediator>(SingleBattleLoadMediator.NAME) ?? new SingleBattleLoadMediator()
  MVCMgr.facade.registerMediator(bar)
  return bar
}

export function createLoadMediator(battle: BattleKind): void {
  singleBar().init(battle)
}

/** Whether the plain bar is shown, also before a battle was found. */
export function isSingleBarStanding(): boolean {
  return MVCMgr.facade.hasMediator(SingleBattleLoadMediator.NAME)
}

export function removeSingleBar(): void {
  MVCMgr.facade.removeMediator(SingleBattleLoadMediator.NAME)
}
