import type { MoveState } from '#battle/define/BattleEnums'
import type { ATGuideInfo } from '#battle/extras/trial/ATGuideInfo'
import type { TrialScreen } from '#battle/extras/trial/TrialScreen'
import type { Vec2 } from '#platform/util/geometry'
import type { ATGuideTypeData } from '#tables/readers/ATGuideConfig'

/** The `param` of a step's row. Each kind of step reads a few fields. Fields of type `unknown` are switches: only their presence counts. */
export interface TrialStep {
  guideUid?: number
  targetGuideUid?: number
  followGuideUid?: number
  /** Whether the step is skipped after a restart of the battle. */
  reSetNoPlay?: unknown

  // --- waiting; times are ms
  noticeList?: readonly string[]
  delayTime?: number
  lastTime?: number
  time?: number
  type?: number
  distance?: number

  // --- what is shown and heard
  name?: string
  msg?: string
  desc?: string
  resName?: string
  soundId?: number
  volume?: number
  key?: string
  effectId?: number
  threeOpen?: unknown
  hideEscapeDoor?: unknown
  hideDieKnowColor?: unknown

  // --- places and walks
  pos?: Vec2
  posX?: number
  posY?: number
  xpos?: number
  ypos?: number
  width?: number
  height?: number
  /** Degrees. */
  angle?: number
  speed?: number
  moveState?: MoveState
  /** Whether a step that waits for arrivals also waits for this walk. */
  add?: unknown
  /** From now on, snapshots don't change the role's place. */
  reconnectPos?: unknown
  /** The role vanishes on arrival. */
  guideHide?: unknown

  // --- states and things
  hp?: number
  statusId?: number
  skillId?: number
  itemId?: number
  doorId?: number
  color?: number
  num?: number
  /** What a skill and an item send, wherever the player aims. */
  param?: Record<string, unknown>
  sendData?: Record<string, unknown>
}

export type ListStep<Entry = number> = TrialStep & { list?: readonly Entry[] }

/** The parameters of a step beside its record. */
export interface StepContext {
  row: ATGuideTypeData
  run: ATGuideInfo
  screen: TrialScreen
  /** Ends the row after some time, unless the trial was restarted. */
  endLater(ms: number | undefined): void
}

/** Returned by a step that ends later. */
export const WAITS = 'waits'

/** The type of the `list`'s entries depends on the action. */
export type StepAction = (step: ListStep<never>, context: StepContext) => unknown
