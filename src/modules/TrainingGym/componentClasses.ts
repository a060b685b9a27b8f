/*
 * Tells which class stands behind each item and child of the gym's user interface. One table goes
 * by the name of a package item, the other by an item's name and then by the name or path of a
 * child in it. Both are plain data, filled once when the module loads; two small helpers write out
 * the runs of numbered names that share one class. The names have to match those in the interface
 * package exactly, and as plain strings they get no type check against it.
 */
import { UiExitableTips } from '#modules/TrainingGym/ending/UiExitableTips'
import { UiExitConfirm } from '#modules/TrainingGym/ending/UiExitConfirm'
import { UiTrainingEndPanel } from '#modules/TrainingGym/ending/UiTrainingEndPanel'
import { UiTrainingSettleInfoContent } from '#modules/TrainingGym/ending/UiTrainingSettleInfoContent'
import { UiTrainingSettlementPanel } from '#modules/TrainingGym/ending/UiTrainingSettlementPanel'
import { UiGhostTrainingEnter, UiHumanTrainingEnter } from '#modules/TrainingGym/idle/entryArt'
import { UiIdlePanel } from '#modules/TrainingGym/idle/UiIdlePanel'
import { UiMultiHeroTraining } from '#modules/TrainingGym/idle/UiMultiHeroTraining'
import { UiRulePanel } from '#modules/TrainingGym/idle/UiRulePanel'
import { LoadingPanel } from '#modules/TrainingGym/LoadingPanel'
import { UiCofferBox } from '#modules/TrainingGym/replay/UiCofferBox'
import { UiDirectorBrocast } from '#modules/TrainingGym/replay/UiDirectorBrocast'
import { UiEventBoard } from '#modules/TrainingGym/replay/UiEventBoard'
import { UiGymMap } from '#modules/TrainingGym/replay/UiGymMap'
import { UiHeroIcon } from '#modules/TrainingGym/replay/UiHeroIcon'
import { UiHeroStateList } from '#modules/TrainingGym/replay/UiHeroStateList'
import { UiHumanFiveComp } from '#modules/TrainingGym/replay/UiHumanFiveComp'
import { UiHumanScoreRank } from '#modules/TrainingGym/replay/UiHumanScoreRank'
import { UiHumanState } from '#modules/TrainingGym/replay/UiHumanState'
import { UiOpenCofferBoxProgress } from '#modules/TrainingGym/replay/UiOpenCofferBoxProgress'
import { UiSpeedUpCardCom } from '#modules/TrainingGym/replay/UiSpeedUpCardCom'
import { UiTagFiveElement } from '#modules/TrainingGym/replay/UiTagFiveElement'
import { UiTrainingPanel } from '#modules/TrainingGym/replay/UiTrainingPanel'
import type { FuiClass } from '#platform/ui/kinds'

/**
 * Gives one entry per name, all with the same class, ready to be spread into a larger table. In
 * such a spread a later key replaces an equal earlier one.
 */
const inAll = (names: readonly string[], type: FuiClass) => Object.fromEntries(names.map((name) => [name, type]))
/**
 * Both ends are included: numbered('human', 0, 4) makes 4 - 0 + 1 = 5 names, human0 to human4. The
 * caller gives the first number because some runs start at 0 and others at 1.
 */
const numbered = (name: string, first: number, last: number) => Array.from({ length: last - first + 1 }, (_, i) => `${name}${first + i}`)

/**
 * Used for the items' own classes and for the `progress` child inside each of them, so a coffer
 * added here gets both entries. The children of MainWindow, coffer1 to coffer5, are listed
 * separately.
 */
const COFFERS = numbered('CofferBox', 1, 5)

/** The classes of the gym's package items. */
export const componentClasses: Record<string, FuiClass> = {
  LoadingPanel,
  IdlePanel: UiIdlePanel,
  HumanTrainingEnter: UiHumanTrainingEnter,
  GhostTrainingEnter: UiGhostTrainingEnter,
  RulePanel: UiRulePanel,
  TrainingPanel: UiTrainingPanel,
  HeroIcon: UiHeroIcon,
  ...inAll(COFFERS, UiCofferBox),
  TrainingEndPanel: UiTrainingEndPanel,
  SettlementPanel: UiTrainingSettlementPanel,
  ExitableTips: UiExitableTips,
  ExitConfirm: UiExitConfirm,
}

/** By package item: the classes of what stands at its children, whatever that is called. */
export const childClasses: Record<string, Record<string, FuiClass>> = {
  MainWindow: {
    multiOption0: UiMultiHeroTraining,
    map: UiGymMap,
    ...inAll(numbered('coffer', 1, 5), UiCofferBox),
    ...inAll(numbered('scoreRank', 0, 4), UiHumanScoreRank),
    heroStateList: UiHeroStateList,
    ...inAll(numbered('human', 0, 4), UiHumanState),
    fiveComp: UiHumanFiveComp,
    tagFiveElement: UiTagFiveElement,
    eventBoard: UiEventBoard,
    directorBrocast: UiDirectorBrocast,
    btnSpeedUpNor: UiSpeedUpCardCom,
    progress: UiOpenCofferBoxProgress,
  },
  ...Object.fromEntries(COFFERS.map((item) => [item, { progress: UiOpenCofferBoxProgress }])),
  SettlementPanel: inAll(
    numbered('settleInfoBox', 1, 3).map((box) => `${box}/content`),
    UiTrainingSettleInfoContent,
  ),
}
