/** The lobby's icons of activities and modules, each with its name. */
import type { Picture } from '#content/ui/kit/Book'
import { lobbyIcon } from '#content/ui/kit/lobbyIcon'

/**
 * Each key is the picture's path in the bundle, while the first argument picks the drawing. The
 * two may differ: `discount` shows `coupon`. Renaming a key therefore changes the path, not the
 * picture.
 */
export default {
  activity: lobbyIcon('activity', '活动'),
  discount: lobbyIcon('coupon', '特惠'),
  newYear: lobbyIcon('drum', '新春'),
  voucher: lobbyIcon('rmbTicket', '抵用金'),
  friend: lobbyIcon('friends', '好友'),
  daily: lobbyIcon('signIn', '每日'),
  growth: lobbyIcon('levelUp', '成长'),
  firstWin: lobbyIcon('luck', '首胜'),
  rewardGuide: lobbyIcon('achieve', '奖励'),
  trials: lobbyIcon('fast', '试炼'),
  newPlayer: lobbyIcon('firework', '新手礼'),
} satisfies Record<string, Picture>
