import { GlobalValue } from '#common/GlobalValue'

type UserID = string | number | null | undefined

/** Compares ids that may be numbers or texts. */
export function isSameUser(a: UserID, b: UserID): boolean {
  return a !== undefined && a !== null && String(a) === String(b)
}

/** Whether the id is the player's own. */
export function isMe(userID: UserID): boolean {
  return isSameUser(userID, GlobalValue.userInfo?.userID)
}
