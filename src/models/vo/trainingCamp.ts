import type { TrainingCampTaskState, TrainingStatus } from '#common/define/Enums'
import type { TrainingCampTaskTypeData } from '#tables/readers/TrainingCampTaskConfig'

/** A battle that the server plays for one of the player's roles. Times are in seconds. */
export interface Training {
  startTime: number
  trainingTime: number
  videoId: number | string
}

export interface TrainingCampRecord {
  trainingStatus: TrainingStatus
  training: Training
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
