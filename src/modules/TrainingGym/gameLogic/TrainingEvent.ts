import type { Id } from '#battle/define/snapshot'

/** The place of a line: the event board, the director's box, or both. Also the keys of a commentary cell. */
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
  /** The heroes whom it concerns. */
  affectHeroIdArr: readonly (Id | undefined)[]
}
