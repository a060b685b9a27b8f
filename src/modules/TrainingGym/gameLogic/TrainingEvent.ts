import type { Id } from '#battle/define/snapshot'

/** Where a line is shown: on the event board, in the director's box, or on both. The tables use the values as keys. */
export enum TrainingEventType {
  WORD = 'word',
  DIRECTOR = 'director',
  WORD_AND_DIRECTOR = 'wordAndDirector',
}

/** One line of commentary. */
export interface TrainingEvent {
  type: TrainingEventType
  evtStr: string
  timeStr: string
  /** The heroes whom the line is about. */
  affectHeroIdArr: readonly (Id | undefined)[]
}
