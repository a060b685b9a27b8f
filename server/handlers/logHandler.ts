import type { Answers } from '#server/answers'

/** Behaviour logs are for operators; nobody reads them here. */
export const WispwoldArea: Answers = {
  operlog() {},
  staticsIcon() {},
  bugApearLog() {},
}
