import type { Answers } from '#server/answers'

/** Behaviour logs are meant for operators; this server drops them. */
export const WispwoldArea: Answers = {
  operlog() {},
  staticsIcon() {},
  bugApearLog() {},
}
