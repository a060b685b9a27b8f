import type { Answers } from '#server/answers'

export const friend: Answers = {
  getUnreadMsgNum: () => ({ code: 0, list: [] }),
}
