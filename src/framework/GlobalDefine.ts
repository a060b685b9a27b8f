import type { CallBackVo } from '#common/CallBackVo'
import { CharBitOperation } from '#common/CharBitOperation'
import { GameModeID } from '#common/define/Enums'
import { FrontIndexDefine } from '#common/define/FrontIndexDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { Toasts } from '#framework/ui/Toasts'
import type { RoleLevelUpData } from '#models/RoleProxy'
import { storage } from '#platform/engine/storage'
import { CommConfig } from '#tables/readers/CommConfig'
import type { ShopTypeData } from '#tables/readers/ShopConfig'
import { Star2Config } from '#tables/readers/Star2Config'

/** Values that several screens share during a run, and the flags that the server keeps for them. */
export class GlobalDefine {
  /** Players count as new until they have played about this many free games. The exact condition is up to each rule. */
  static readonly newPlayerMatchCnt = 2
  static readonly ghostPlayerMatchCnt = 2
  static readonly h5SpeechToTextTips = '功能暂未开启'
  static readonly h5microTips = '语音功能正在开发中，敬请期待'
  /** Features that can be switched off. */
  static readonly openRoleSkin = true
  static readonly openCommentator = false

  /** The red dot on the month card was cleared today. */
  static monthCardRedFlag = false
  /** The room's owner is shown where to start. */
  static noGhostGuideHand = false
  /** The player has used the joystick in a battle. */
  static joyStickMoved = false
  /** Skins that were won in this run: the list of avatars marks theirs as new. */
  static newHeadList: number[] = []
  /** The newest level-up of a role that is still to be shown to the player. */
  static roleLevelUpData: RoleLevelUpData | undefined

  private static _openIOSReview: boolean | undefined

  /** Read from the storage once, on the first request. */
  static get openIOSReview(): boolean {
    GlobalDefine._openIOSReview ??= storage.getItem('IOSReview') === 'open_ios_review'
    return GlobalDefine._openIOSReview
  }

  // --- flags of the player, at the positions of `FrontIndexDefine`

  static getFrontFlag(position: number): boolean {
    return hasFlag(GlobalValue.userInfo.frontIndex, position)
  }

  static getFrontDayFlag(position: number): boolean {
    return hasFlag(GlobalValue.userInfo.frontDayIndex, position)
  }

  static getRedIndexFlag(position: number): boolean {
    return hasFlag(GlobalValue.userInfo.redIndex, position)
  }

  static selectItemCompose(): boolean {
    return GlobalDefine.getFrontFlag(FrontIndexDefine.selectItemCompose)
  }

  static equipUpdateRedPoint(): boolean {
    return GlobalDefine.getFrontDayFlag(FrontIndexDefine.equipUpdateRedPoint)
  }

  // --- questions to the player before something happens

  /** Lets the player choose coupons and then calls `buyCb`. false: the player has none, and `buyCb` isn't called. */
  static createCouponsWin(shopTD: ShopTypeData | null | undefined, buyCb: CallBackVo): boolean {
    if (!shopTD) return false
    const own = (ids: readonly number[] | null | undefined) => (ids ?? []).flatMap((id) => MVCMgr.itemProxy.getItemListByItemId(id))
    const hasCoupon = own(shopTD.coupons).some((item) => item.hasTypeData && !item.expried) || own(shopTD.couponsMixList).some((item) => !item.expried)
    if (hasCoupon) ModuleMgr.openModule(UIDefine.SelectCoupons, false, { shopTD, buyCb })
    return hasCoupon
  }

  /** Whether the player may show a card in the chat; if not, a toast says why. */
  static canChatShareNum(): boolean {
    const { shareStar, shareTimes } = CommConfig.inst
    const { userInfo } = GlobalValue
    if (userInfo.getModeData(GameModeID.free).maxStar < shareStar) {
      Toasts.show(`自由赛任意阵营等级达到${Star2Config.inst.getDataByStar(shareStar)?.name ?? ''},才能分享哦`)
      return false
    }
    if (userInfo.shareTimes < shareTimes) return true
    Toasts.show(`今天已分享${shareTimes}次名片,明天再继续分享哦!`)
    return false
  }
}

function hasFlag(text: string, position: number): boolean {
  return new CharBitOperation(text).GetBit(position) === 1
}
