import { copyInto } from '#models/copyInto'
import { RoomMemberVo } from '#models/vo/RoomMemberVo'
import type { MemberRecord } from '#models/vo/rooms'

/** Members by user id, in the order in which they came. */
export type MemberDic = ReadonlyMap<string, RoomMemberVo>

/** Seats of one kind in a room: the players', the spectators' or the commentators'. */
export class Seats {
  private readonly members = new Map<string, RoomMemberVo>()

  get dic(): MemberDic {
    return this.members
  }

  get list(): RoomMemberVo[] {
    return [...this.members.values()]
  }

  /** Some servers send user ids as numbers. */
  get(userID: string): RoomMemberVo | undefined {
    return this.members.get(String(userID))
  }

  /** Replaces all members. */
  reset(records?: readonly MemberRecord[] | null): void {
    this.members.clear()
    for (const record of records ?? []) this.members.set(String(record.userID), copyInto(new RoomMemberVo(), record))
  }

  /** Adds a member, or updates one who has a seat already. */
  enter(record: MemberRecord): RoomMemberVo {
    const member = copyInto(this.get(record.userID) ?? new RoomMemberVo(), record)
    this.members.set(String(record.userID), member)
    return member
  }

  leave(userID: string): RoomMemberVo | undefined {
    const member = this.get(userID)
    this.members.delete(String(userID))
    return member
  }
}
