import type { Answers } from '#server/answers'

export const WispwoldArea: Answers = {
  updatePingList() {},
  triggerNewPlayerAIInvite() {},
}
