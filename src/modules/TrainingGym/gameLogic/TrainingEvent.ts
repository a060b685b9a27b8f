import type { Id } from '#battle/define/snapshot'

/** Where a line goes: to the event board, to the director's box, or to both. Also the keys of a commentary cell. */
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
