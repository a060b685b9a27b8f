/** Votes for each option of a plot, which count from 1. */
export type StoryVoteInfo = Partial<Record<`option${number}Num`, number>>
