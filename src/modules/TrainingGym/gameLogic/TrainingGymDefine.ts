export const TrainingGymDefine = {
  /** How many times faster than real time the replay runs. */
  TIME_SCALE: 1,
  /** Stored under this and the user's id: the rules have been shown. */
  FST_OPEN_TRAINING_GYM: 'FST_OPEN_TRAINING_GYM',
}
