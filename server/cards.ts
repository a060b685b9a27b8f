import type { Body } from '#server/answers'
import type { Player } from '#server/Player'

/** No service checks it here, but clients that have left a voice room come back only with a token. */
export const VOICE_TOKEN = 'local'

/** How a player looks to the others: in a chat, on a seat. */
export function cardOf({ userInfo }: Player): Body {
  const { userID, uid, userName, sex, avatar, headFrameID, chatFrameID, chatContentFrameID, noble, displayType } = userInfo
  return { userID, uid, userName, sex, avatar, headFrameID, chatFrameID, chatContentFrameID, noble, displayType }
}
