/** How an activity opens: by itself, or on a page of one of the centers, whose controller has these pages. */
export enum ActivityModuleType {
  STANDALONE,
  ACTIVITY_CENTER,
  DISCOUNT_CENTER,
  NEWYEAR_CENTER,
}

/** Pages of the badge on a center's tab. */
export enum ActivityListBadgeType {
  NONE,
  TIME_LIMIT,
}

/** Pages of a task item's controller, too. */
export enum TaskState {
  IN_PROGRESS,
  COMPLETED,
  RECEIVED_REWARD,
}
