import type { Body } from '#server/answers'
import type { GuestKind } from '#server/guestKinds'

/** What is kept of a player between two runs of the server. */
export interface PlayerRecord {
  userInfo: Body
  parts: Record<string, unknown>
}

/** Plain data only: everything here may be written into a file. */
export class Player {
  constructor(readonly record: PlayerRecord) {}

  /** The record that the login sends; its fields are those that the client knows. */
  get userInfo(): Body {
    return this.record.userInfo
  }

  get userID(): string {
    return this.userInfo.userID
  }

  /** The account that signs in. */
  get uid(): string {
    return this.userInfo.uid
  }

  /** The kind of guest that the account began as. */
  get kind(): GuestKind {
    return (this.record.parts.kind as GuestKind | undefined) ?? 'plain'
  }

  /** Other data that a feature keeps of the player, made on first use. */
  part<T>(name: string, make: () => T): T {
    const { parts } = this.record
    if (!Object.hasOwn(parts, name)) parts[name] = make()
    return parts[name] as T
  }

  /** Notes that something has happened to the player. Returns whether it is the first time. */
  markOnce(name: string): boolean {
    const { parts } = this.record
    if (Object.hasOwn(parts, name)) return false
    parts[name] = true
    return true
  }
}
