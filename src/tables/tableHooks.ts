/** What tables need of the floors above them. Their owners put it here when they load. */
export const tableHooks = {
  /** Sends a fault of a table to the log service. */
  reportFault(_message: string): void {},

  /** The signed-in user, once there is one. */
  userInfo: (): { noble?: { level?: number } } | undefined => undefined,
}
