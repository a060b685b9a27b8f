import type { MoveState } from '#battle/define/BattleEnums'
import type { Pos } from '#battle/define/snapshot'
import type { ATGuideInfo } from '#battle/extras/trial/ATGuideInfo'
import type { TrialStage } from '#battle/extras/trial/TrialStage'
import type { ATGuideTypeData } from '#tables/readers/ATGuideConfig'

/** The `param` of a step's row. Each kind reads a few of them. A switch of type `unknown` counts when its key is there. */
export interface TrialStep {
  guideUid?: number
  targetGuideUid?: number
  followGuideUid?: number
  /** Left out once the battle has been restarted. */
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
  pos?: Pos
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
  /** A step that waits for arrivals includes this walk. */
  add?: unknown
  /** Snapshots leave the role's place alone from now on. */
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
  /** What a skill, and what an item, sends wherever the player aims. */
  param?: Record<string, unknown>
  sendData?: Record<string, unknown>
}

export type ListStep<Entry = number> = TrialStep & { list?: readonly Entry[] }

/** What a step can work with beside the battle. */
export interface StepContext {
  row: ATGuideTypeData
  run: ATGuideInfo
  stage: TrialStage
  /** Ends the row later, unless the trial has been restarted by then. */
  endLater(ms: number | undefined): void
}

/** The result of a step that isn't over when its function returns. */
export const WAITS = 'waits'

/** Each action says itself what its `list` holds. */
export type StepAction = (step: ListStep<never>, context: StepContext) => unknown
