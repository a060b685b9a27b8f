/** What tables need of the running client. Those who own it stand above the tables and put it here when they start. */
export const client = {
  /** Sends a fault of a table to the log service. */
  reportFault(_message: string): void {},

  /** The signed-in user, once there is one. */
  userInfo: (): { noble?: { level?: number } } | undefined => undefined,
}
