import { GlobalValue } from '#common/GlobalValue'
import { appendBounded } from '#models/chat/history'
import { copyInto } from '#models/copyInto'
import type { CircleMessage } from '#models/vo/chat'
import type { CircleID, CircleMemberRecord, CircleRecord } from '#models/vo/friends'
import { SmallCircleInfo, SmallCircleMemberInfo } from '#models/vo/friends'

const MAX_LINES = 100

/** The circles that the player belongs to, their lines, and invitations to others. */
export class SmallCircles {
  /** By leader: nobody leads two. */
  private readonly smallCircleDic = new Map<string, SmallCircleInfo>()
  /** By circle id. */
  private readonly littleCircleListDic = new Map<string, CircleMessage[]>()
  /** By circle id and inviter. */
  private readonly inviteCircleData = new Map<string, SmallCircleMemberInfo>()

  // --- circles

  join(record: CircleRecord): SmallCircleInfo {
    const circle = copyInto(this.ledBy(record.leaderUserID) ?? new SmallCircleInfo(), record)
    const members = Object.entries(record.users ?? circle.users)
    circle.users = Object.fromEntries(members.map(([userID, member]) => [userID, copyInto(new SmallCircleMemberInfo(), member)]))
    this.smallCircleDic.set(String(record.leaderUserID), circle)
    return circle
  }

  leave(leaderUserID: string): void {
    this.smallCircleDic.delete(String(leaderUserID))
  }

  ledBy(leaderUserID: string): SmallCircleInfo | undefined {
    return this.smallCircleDic.get(String(leaderUserID))
  }

  find(circleID: CircleID): SmallCircleInfo | undefined {
    return [...this.smallCircleDic.values()].find((circle) => isCircle(circle, circleID))
  }

  /** undefined before the login's reply, because circles and their messages can arrive earlier. */
  ownMember(circleID: CircleID): SmallCircleMemberInfo | undefined {
    return GlobalValue.userInfo && this.find(circleID)?.getMemberInfo(GlobalValue.userInfo.userID)
  }

  /** The player's own first, then as they were joined. */
  sorted(): SmallCircleInfo[] {
    const { userID } = GlobalValue.userInfo
    const joinedAt = (circle: SmallCircleInfo) => (circle === this.ledBy(userID) ? -1 : (circle.getMemberInfo(userID)?.createTime ?? 0))
    return [...this.smallCircleDic.values()].sort((a, b) => joinedAt(a) - joinedAt(b))
  }

  // --- lines

  linesOf(circleID: CircleID): CircleMessage[] {
    return this.littleCircleListDic.get(String(circleID)) ?? []
  }

  get allLines(): CircleMessage[][] {
    return [...this.littleCircleListDic.values()]
  }

  addLine(message: CircleMessage): void {
    const lines = this.linesOf(message.circleID)
    appendBounded(lines, [message], MAX_LINES)
    this.littleCircleListDic.set(String(message.circleID), lines)
  }

  /** Without an id, the lines of all circles are deleted. */
  deleteLines(circleID?: CircleID | null): void {
    if (circleID == null) this.littleCircleListDic.clear()
    else this.littleCircleListDic.delete(String(circleID))
  }

  // --- invitations

  /** The oldest first. */
  get invitations(): SmallCircleMemberInfo[] {
    return [...this.inviteCircleData.values()].sort((a, b) => (a.createTime ?? 0) - (b.createTime ?? 0))
  }

  addInvitation(circleID: CircleID, inviter: string, record: CircleMemberRecord): void {
    const key = `${circleID}-${inviter}`
    this.inviteCircleData.set(key, copyInto(this.inviteCircleData.get(key) ?? new SmallCircleMemberInfo(), record))
  }

  deleteInvitation(circleID: CircleID, inviter: string): void {
    this.inviteCircleData.delete(`${circleID}-${inviter}`)
  }

  deleteInvitations(): void {
    this.inviteCircleData.clear()
  }
}

/** Ids come as numbers and as texts. */
export function isCircle(circle: SmallCircleInfo | undefined, circleID: CircleID): boolean {
  return !!circle && String(circle.circleID) === String(circleID)
}
