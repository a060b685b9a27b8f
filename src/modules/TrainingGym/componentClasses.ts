import { UiExitableTips } from '#modules/TrainingGym/ending/UiExitableTips'
import { UiExitConfirm } from '#modules/TrainingGym/ending/UiExitConfirm'
import { UiTrainingEndPanel } from '#modules/TrainingGym/ending/UiTrainingEndPanel'
import { UiTrainingSettleInfoContent } from '#modules/TrainingGym/ending/UiTrainingSettleInfoContent'
import { UiTrainingSettlementPanel } from '#modules/TrainingGym/ending/UiTrainingSettlementPanel'
import { UiGhostTrainingEnter, UiHumanTrainingEnter } from '#modules/TrainingGym/idle/entryArt'
import { UiIdlePanel } from '#modules/TrainingGym/idle/UiIdlePanel'
import { UiMultiHeroTraining } from '#modules/TrainingGym/idle/UiMultiHeroTraining'
import { UiRulePanel } from '#modules/TrainingGym/idle/UiRulePanel'
import { UiTaskInfo } from '#modules/TrainingGym/idle/UiTaskInfo'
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

/** The classes of the gym's package items. */
export const componentClasses: Record<string, FuiClass> = {
  LoadingPanel,
  IdlePanel: UiIdlePanel,
  MultiHeroTraining: UiMultiHeroTraining,
  HumanTrainingEnter: UiHumanTrainingEnter,
  GhostTrainingEnter: UiGhostTrainingEnter,
  RulePanel: UiRulePanel,
  TaskInfo: UiTaskInfo,
  TrainingPanel: UiTrainingPanel,
  GymMap: UiGymMap,
  HeroIcon: UiHeroIcon,
  ...Object.fromEntries([1, 2, 3, 4, 5].map((color) => [`CofferBox${color}`, UiCofferBox])),
  OpenCofferBoxProgress: UiOpenCofferBoxProgress,
  HeroStateList: UiHeroStateList,
  HumanState: UiHumanState,
  HumanFiveComp: UiHumanFiveComp,
  TagFiveElement: UiTagFiveElement,
  HumanScoreRank: UiHumanScoreRank,
  EventBoard: UiEventBoard,
  DirectorBrocast: UiDirectorBrocast,
  SpeedUpCardCom: UiSpeedUpCardCom,
  TrainingEndPanel: UiTrainingEndPanel,
  SettlementPanel: UiTrainingSettlementPanel,
  SettleInfoContent: UiTrainingSettleInfoContent,
  ExitableTips: UiExitableTips,
  ExitConfirm: UiExitConfirm,
}
