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

export function disposeLoadingScreens(): void {
  for (const id of LOADING_SCREENS) ModuleMgr.disposeModule(id)
}

/** A screen whose code is still on its way hears nothing, and would come and wait for ever. */
export function recallLoadingScreens(): void {
  for (const id of LOADING_SCREENS) if (ModuleMgr.moduleIsOpening(id)) ModuleMgr.closeModule(id)
}

/** No battle comes of it. Left standing, `isMatching` would keep every reward from being shown. */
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

/** The one that stands since the matching began, else a new one. */
export function singleBar(): SingleBattleLoadMediator {
  const bar = MVCMgr.facade.retrieveMediator<SingleBattleLoadMediator>(SingleBattleLoadMediator.NAME) ?? new SingleBattleLoadMediator()
  MVCMgr.facade.registerMediator(bar)
  return bar
}

export function createLoadMediator(battle: BattleKind): void {
  singleBar().init(battle)
}

/** Also before the matching has led to a battle. */
export function isSingleBarStanding(): boolean {
  return MVCMgr.facade.hasMediator(SingleBattleLoadMediator.NAME)
}

export function removeSingleBar(): void {
  MVCMgr.facade.removeMediator(SingleBattleLoadMediator.NAME)
}
