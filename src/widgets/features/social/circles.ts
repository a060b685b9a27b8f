/** Questions about small circles that several screens ask. */

import { askSure } from '#framework/ui/alerts'
import type { SmallCircleInfo } from '#models/vo/friends'
import { tagged } from '#platform/ui/text/Tagged'
import { ChatHandler } from '#session/handlers/ChatHandler'
import { withRefusal } from '#session/handlers/replies'
import { nameInColor } from '#widgets/features/profile/playerName'

/**
 * Nothing is sent until the player agrees; a caller with another occasion passes its own question.
 */
export function askToCreate(question = '你未拥有自己的小圈\n是否创建属于自己的小圈？'): void {
  askSure(question, () => ChatHandler.instance.createSmallCircle())
}

/**
 * The circle's id is taken when the question opens, so agreeing leaves that circle even if the
 * passed record changes meanwhile. Without a leader's record, the name is built from an empty one.
 */
export function askToLeave({ circleID, leaderUserInfo }: SmallCircleInfo): void {
  askSure(tagged`是否要退出${nameInColor(leaderUserInfo ?? {})}的小圈`, () => ChatHandler.instance.leaveSmallCircle(circleID, withRefusal()))
}
