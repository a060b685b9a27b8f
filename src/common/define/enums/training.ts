export enum TrainingCampTaskProgressStyle {
  NONE,
  NUMBER,
  TIME,
}

/** Pages of a task item's controller; page 3 is an open task that leads to its screen. */
export enum TrainingCampTaskState {
  UNDONE,
  COMPLETED,
  OVER,
}

export enum TrainingSpeedUpType {
  ITEM_SPEED_UP = 1,
  VIP_SPEED_UP,
}

export enum TrainingStateInHud {
  IDLE,
  TRAINING,
  BONUS,
}

export enum TrainingStatus {
  RUNNING = 1,
  IDLE,
  /** Over, and not settled yet. */
  FINISHED,
}
