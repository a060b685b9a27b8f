import type { Answers } from '#server/answers'

export const WispwoldArea: Answers = {
  friendWinningStreak: () => ({ code: 0, list: [] }),
}
