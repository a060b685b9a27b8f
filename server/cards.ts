import type { Body } from '#server/answers'
import type { Player } from '#server/Player'

/** How a player looks to the others: in a chat, on a seat. */
export function cardOf({ userInfo }: Player): Body {
  const { userID, uid, userName, sex, avatar, headFrameID, chatFrameID, chatContentFrameID, noble, displayType } = userInfo
  return { userID, uid, userName, sex, avatar, headFrameID, chatFrameID, chatContentFrameID, noble, displayType }
}
