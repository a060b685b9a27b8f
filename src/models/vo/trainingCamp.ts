import type { TrainingCampTaskState, TrainingSpeedUpType, TrainingStatus } from '#common/define/Enums'
import type { TrainingCampTaskTypeData } from '#tables/readers/TrainingCampTaskConfig'

/** A battle that the server plays for one of the player's roles. Times are in seconds. */
export interface Training {
  startTime: number
  trainingTime: number
  videoId: number | string
  /** The length of its record. */
  videoTime?: number
  /** When the player began to watch it. */
  startTrainingTime?: number
  roleList?: number[]
  roleIdMapHeroUid?: Record<number, number | string>
  speedUp?: TrainingSpeedUpType[]
  /** By seat, from 0. */
  AINames?: string[]
  /** JSON: each role's counts. */
  settlement?: string
  /** 1: won. */
  result?: number
}

/** A line-up of several roles. It gets a new id when it is renewed. */
export interface TrainingOption {
  trainingId: number
  roleList: number[]
}

export interface TrainingCampRecord {
  trainingStatus: TrainingStatus
  training: Training
  options?: TrainingOption[]
  /** When the options are renewed for free, and until when they can't be for money. */
  refreshTime?: number
  refreshCoolTime?: number
  /** These three are added for the gym's screen. */
  isTraining?: boolean
  videoUrl?: string
  trainingFinish?: boolean
}

export interface TrainingTaskProgress {
  /** By task id. */
  task?: Record<number, { value: number }>
  /** Tasks whose reward is taken. */
  finishTask?: number[]
}

export interface TrainingCampTaskEntry {
  typeData: TrainingCampTaskTypeData
  progress: number
  state: TrainingCampTaskState
}
