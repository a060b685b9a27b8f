/** Used both for who may hear a player and for whom he listens to; 0 in a record: not told yet. */
export enum MicroStatus {
  Mute = 1,
  Team,
  Camp,
  All,
}

export enum VoiceType {
  /** The microphone. */
  Micro = 1,
  /** The speaker. */
  Radio,
}
