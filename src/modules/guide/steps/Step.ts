import type { Id } from '#battle/define/snapshot'
import type { DirectorStep } from '#battle/extras/guide/DirectorStep'
import type { BaseGuideMediator } from '#modules/guide/BaseGuideMediator'
import type { Progress } from '#modules/guide/battle/snapshots'
import type { ScreenParam } from '#modules/guide/screens/GuideBaseComp'
import type { MaskParam } from '#modules/guide/screens/GuideMdouleMask'
import type { GuideTypeData } from '#tables/BaseGuideConfig'

/** All that a step's `param` may hold; its kind tells which fields count. A switch of type `unknown` counts when its key is there. */
export interface StepParam extends Omit<DirectorStep, 'data' | 'add' | 'param'>, MaskParam, ScreenParam, Progress {
  /** 1: it only ends while the lobby's connection is up. */
  socket?: number
  /** Name of a package item, a sound or a check. */
  name?: string
  pcName?: string
  storage?: unknown
  left?: unknown
  /** The step ends first, and then acts. */
  end?: unknown
  add?: number
  noticeName?: string
  module?: string
  /** The module waits for the popups that are due before it. */
  inTurn?: unknown
  /** The module takes its turn among the lobby's greetings. In a wait: `popups` have no way out of their own, so a room or a match closes them. */
  inLobby?: number
  param?: Record<string, unknown>
  cmd?: string
  data?: Record<string, unknown>
  isEnd?: number
  url?: string

  // --- waits
  noticeList?: string[]
  moduleList?: string[]
  battleType?: number
  funName?: string
  /** Opened once more, in turn, when a match has swept them away while the step waits. */
  popups?: Pick<StepParam, 'module' | 'param'>[]
  /** Shown when the player taps the stored screen while the step waits for something else. */
  clickDesc?: string

  // --- checks
  roleId?: number
  itemId?: number
  boxId?: number
  trueJump?: unknown
  flaseJump?: unknown

  // --- ids of steps to go on with; `removeUI`: the removals of the steps in between are carried out
  step?: Id
  skinStep?: Id
  battleFail?: Id
  isBattle?: Id
  isNoBattle?: Id
  guideGhost?: Id
  getGhost?: Id
  guideHuman?: Id
  getHuman?: Id
  removeUI?: unknown
}

export type Step = GuideTypeData

/** What a kind of step does when it starts. It ends the step itself, unless it leaves it waiting. */
export type StepKind = (param: StepParam, guide: BaseGuideMediator, step: Step) => void

export type StepKinds = Record<string, StepKind | undefined>

export function paramOf(step: Step | undefined): StepParam {
  return step?.param ?? {}
}

/** For the many kinds that act and end at once. */
export function actThenEnd(act: StepKind): StepKind {
  return (param, guide, step) => {
    act(param, guide, step)
    guide.endCurGuideNode(step)
  }
}

/** By the time it acts, the next step is the current one, and so can wait for the result. */
export function endThenAct(act: StepKind): StepKind {
  return (param, guide, step) => {
    guide.endCurGuideNode(step)
    act(param, guide, step)
  }
}

/** Ends the step first if that has `end`, else acts first. */
export function actAndEnd(act: StepKind): StepKind {
  return (param, guide, step) => ('end' in param ? endThenAct : actThenEnd)(act)(param, guide, step)
}

/** For a check: `decide` returns the step to go on with, or false for the next one. */
export function branch(decide: (param: StepParam) => { to: Id | undefined; removeUI: unknown } | false): StepKind {
  return (param, guide, step) => {
    const jump = decide(param)
    if (jump) guide.jumpTo(jump.to, jump.removeUI)
    else guide.endCurGuideNode(step)
  }
}

/** Jumps to the step's `step` if the condition holds. */
export function jumpIf(holds: (param: StepParam) => boolean): StepKind {
  return branch((param) => holds(param) && { to: param.step, removeUI: param.removeUI })
}
