import { DateUtil } from '#common/DateUtil'

/** The end of a penalty without an end. */
export const FOR_EVER = -1

/** Whether a gag or a seal still lasts; `endTime` as the server's records have it. */
export function isPunished(endTime: number | undefined): boolean {
  return endTime === FOR_EVER || DateUtil.secondsLeft(endTime ?? 0) > 0
}
