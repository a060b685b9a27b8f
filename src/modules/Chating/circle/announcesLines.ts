import { CircleTipType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import type { SmallCircleInfo } from '#models/vo/friends'

/** Whether the player is notified of new lines in the circle. */
export function announcesLines(circle: SmallCircleInfo): boolean {
  return circle.getMemberInfo(GlobalValue.userInfo.userID)?.tipFlag === CircleTipType.tip
}
