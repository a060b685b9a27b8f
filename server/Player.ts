import type { Body } from '#server/answers'
import type { GuestKind } from '#server/guestKinds'

/** What is kept of a player between two runs of the server. */
export interface PlayerRecord {
  userInfo: Body
  parts: Record<string, unknown>
}

/** Plain data only: everything here may be written into a file. */
export class Player {
  readonly userID: string
  /** The account that signs in. */
  readonly uid: string
  /** The kind of guest that the account began as. */
  readonly kind: GuestKind
  /** The second of his last request in the lobby. */
  lastSeen: number
  private writtenDown = ''
  /** Whether somebody has had the record in his hands, and may have changed it, since it was written down. */
  private isTouched = true

  constructor(private readonly data: PlayerRecord) {
    const { userInfo, parts } = data
    this.userID = userInfo.userID
    this.uid = userInfo.uid
    this.kind = (parts.kind as GuestKind | undefined) ?? 'plain'
    this.lastSeen = userInfo.lastLogoutTime ?? 0
  }

  /** Every change goes through here. */
  get record(): PlayerRecord {
    this.isTouched = true
    return this.data
  }

  /** Only to be read, so that a look at everybody changes nobody. */
  get name(): string {
    return this.data.userInfo.userName
  }

  /** The record as JSON. */
  get text(): string {
    if (this.isTouched) this.writtenDown = JSON.stringify(this.data)
    this.isTouched = false
    return this.writtenDown
  }

  /** The record that the login sends; its fields are those that the client knows. */
  get userInfo(): Body {
    return this.record.userInfo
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
