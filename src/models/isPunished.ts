import { DateUtil } from '#common/DateUtil'

/** The end time of a gag or a seal without an end, and its length in requests. */
export const PUNISHED_FOR_EVER = -1

/** Whether a gag or a seal still lasts; `endTime` as the server's records have it. */
export function isPunished(endTime: number | undefined): boolean {
  return endTime === PUNISHED_FOR_EVER || DateUtil.secondsLeft(endTime ?? 0) > 0
}
