import { wallNow } from '#platform/engine/time'

/** What tables need of the floors above them. Their owners put it here when they load. */
export const tableHooks = {
  /** Sends a fault of a table to the log service. */
  reportFault(_message: string): void {},

  /** The server's clock, shifted so that local calendar fields read its time zone: for dates of tables. */
  serverDateValue: (): number => wallNow(),

  /** The server's clock as it is, ms: for time stamps of its records. */
  serverTime: (): number => wallNow(),
}
