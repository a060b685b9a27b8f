/** What tables need of the floors above them. Their owners put it here when they load. */
export const tableHooks = {
  /** Sends what is wrong with a table to the log service. */
  reportFault(_memo: Record<string, unknown>): void {},
}
