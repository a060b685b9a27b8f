/** The screens that are shown while a battle loads. */
import { above } from '#common/above'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { BattleKind } from '#session/battle/battleRecords'
import { closeIfOpen } from '#session/closeIfOpen'
import type { ServerLogicMediator } from '#session/ServerLogicMediator'
import { SingleBattleLoadMediator } from '#session/SingleBattleLoadMediator'
import { InstanceConfig } from '#tables/readers/InstanceConfig'

/** By battle type. */
export const SCREEN_OF_TYPE: Readonly<Record<number, string>> = {
  [TypeDefine.BATTLE_TYPE_NORMAL]: UIDefine.BattleLoadModule,
  [TypeDefine.BATTLE_TYPE_BATTLE_GROUND]: UIDefine.BattlegroundLoad,
  [TypeDefine.BATTLE_TYPE_BATTLE_HUNTING]: UIDefine.BattleHuntingLoad,
}

const LOADING_SCREENS = Object.values(SCREEN_OF_TYPE)

/** Types without a screen of their own use that of ordinary battles. */
export function loadingScreenOf({ battleType }: BattleKind): string {
  return SCREEN_OF_TYPE[battleType] ?? UIDefine.BattleLoadModule
}

export function isLoadingScreenOpen(): boolean {
  return LOADING_SCREENS.some((id) => ModuleMgr.moduleIsOpen(id))
}

export function isLoadingScreenOpenOrOpening(): boolean {
  return wantedLoadingScreen() !== undefined
}

/** The loading screen that is open or being opened. It loads the battle as soon as it is open. */
export function wantedLoadingScreen(): string | undefined {
  return LOADING_SCREENS.find((id) => ModuleMgr.isWanted(id))
}

/** Whether any loading screen or the plain bar is shown. */
export function isLoadingBattle(): boolean {
  return isLoadingScreenOpenOrOpening() || isSingleBarShown()
}

/**
 * Call this for a loading screen that is being opened: if its files don't come, the plain bar takes its place, and the player still gets into his match.
 * `battle`: unknown while the match is being made.
 */
export function replaceIfMissing(screen: string, battle?: BattleKind): void {
  ModuleMgr.afterOpening(screen, (_isOpen, hasFailed) => {
    if (hasFailed && battle) createLoadMediator(battle)
    // Not over his room, where the player can still chat while the match is being made. A tutorial that waits for the match has a view of its own.
    else if (hasFailed && tutorialLoaders.size === 0 && !ModuleMgr.moduleIsOpen(UIDefine.RoomModule)) singleBar().showLoading()
  })
}

/** Cancels loading screens that are still being opened. They don't receive notifications yet, so they would open later and wait for ever. */
export function cancelOpeningScreens(): void {
  for (const id of LOADING_SCREENS) if (ModuleMgr.moduleWillOpen(id)) ModuleMgr.closeModule(id)
}

/** A tutorial's own loading view for a battle. */
export interface TutorialLoader {
  /** false while the match is still being made. */
  readonly isLoading: boolean
  /** The battle won't come. */
  abandon(): void
}

export const tutorialLoaders = new Set<TutorialLoader>()

/** No battle will start: removes all loading screens. `isMatching` is reset too, because rewards aren't shown while it is set. */
export function abandonLoading(): void {
  closeIfOpen(...LOADING_SCREENS)
  removeSingleBar()
  for (const loader of tutorialLoaders) loader.abandon()
  above.RecordPlayer?.inst.abandon()
  // Or the next match's loading screen would load this battle.
  MVCMgr.facade.retrieveMediator<ServerLogicMediator>('GameLoginMediator')?.clearLoadData()
  MVCMgr.roomProxy.isMatching = false
}

// --- the plain bar, for battles without a loading screen

export function hasSingleBar({ mode = 0, battleType = 0 }: Partial<BattleKind>): boolean {
  return !!InstanceConfig.inst.getTypeDataEx(mode, battleType)?.singleLoadBar
}

/** The bar that is shown already, or a new one. */
export function singleBar(): SingleBattleLoadMediator {
  const bar = MVCMgr.facade.retrieveMediator<SingleBattleLoadMediator>(SingleBattleLoadMediator.NAME) ?? new SingleBattleLoadMediator()
  MVCMgr.facade.registerMediator(bar)
  return bar
}

export function createLoadMediator(battle: BattleKind): void {
  singleBar().init(battle)
}

/** Whether the plain bar is shown. It may be, before a battle was found. */
export function isSingleBarShown(): boolean {
  return MVCMgr.facade.hasMediator(SingleBattleLoadMediator.NAME)
}

/** No match has come of the matching: removes the bar, or a tutorial's loading view, unless it loads a battle already. */
export function removeWaitingBar(): void {
  const bar = MVCMgr.facade.retrieveMediator<SingleBattleLoadMediator>(SingleBattleLoadMediator.NAME)
  if (bar && !bar.isLoading) removeSingleBar()
  for (const loader of tutorialLoaders) if (!loader.isLoading) loader.abandon()
}

export function removeSingleBar(): void {
  MVCMgr.facade.removeMediator(SingleBattleLoadMediator.NAME)
}
