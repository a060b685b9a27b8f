/*
 * Shows a page from which the player sends a picture of a card, and lets him claim the day's
 * reward for it. The server's status for SHARE_ID drives the page: a successful share is reported,
 * the changed record comes back as a user update, and that switches the footer to the claim
 * button. Until then a claim is not on offer. The page and the card have footers with the same
 * content, which are filled once at the start and give up their avatar frames at the end.
 */
import { DayShareGiftStatus, ItemId } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { SensitiveWordMgr } from '#framework/host/SensitiveWordMgr'
import { Click } from '#framework/module/bindings'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import type { Reward } from '#modules/ShareGift/ShareGiftItemBox'
import { ShareGiftItemBox } from '#modules/ShareGift/ShareGiftItemBox'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { ShareADHandler } from '#session/handlers/ShareADHandler'
import type { Bonus } from '#session/rules/RewardUtil'
import { listOf } from '#tables/listOf'
import { ShareADConfig } from '#tables/readers/ShareADConfig'
import { sharePicture } from '#widgets/capture/CaptureUtil'
import { fillList } from '#widgets/features/offers/fillList'
import { FrameMgr } from '#widgets/frames/FrameMgr'
import { selectPage } from '#widgets/selectPage'

/** The row of the table "shareAD", and the key of the day's status. */
const SHARE_ID = 5

/** From a gift's id to that of its item. */
const GIFT_ITEMS = 100

/**
 * Currencies come first, then items, then gifts. A currency of 0 is left out, while an item or
 * gift without an amount counts as 1. For example, money 300 with gift 3 gives 300 of ItemId.MONEY
 * and one of item 103.
 */
function rewardsIn({ money = 0, smoney = 0, emoney = 0, itemList, giftList }: Bonus): Reward[] {
  const currencies = [
    { id: ItemId.MONEY, amount: money },
    { id: ItemId.SMONEY, amount: smoney },
    { id: ItemId.EMONEY, amount: emoney },
  ]
  const gifts = listOf(giftList).map(({ id, amount = 1 }) => ({ id: id + GIFT_ITEMS, amount }))
  return [...currencies.filter(({ amount }) => amount), ...listOf(itemList).map(({ id, amount = 1 }) => ({ id, amount })), ...gifts]
}

/**
 * Undefined until the day has a status. This counts as not received, so the reward is shown but
 * can't be claimed yet.
 */
const todaysStatus = () => GlobalValue.userInfo.dayShareGift?.[SHARE_ID]

/** Shows the sharing player. The page and the card that is sent have the same footer. */
async function fillFooter(footer: FuiComponent): Promise<void> {
  const { userID, userName, avatar, headFrameID, inviteCode } = GlobalValue.userInfo
  const userText = footer.getChild<FuiTextField>('txtUserInfo')
  FrameMgr.instance.setFrameUi(footer.getChild<FuiComponent>('avatarBox'), headFrameID, avatar)
  footer.getChild('lblInviteCode').text = inviteCode
  // The id can be shown at once, but the name has to pass the word filter first, so a loading text
  // holds its place.
  userText.setVar('username', '加载中...').setVar('id', userID).flushVars()
  const name = await SensitiveWordMgr.instance.replaceSensitiveWord(userName, true)
  // The page may have been closed while the filter was working, and a disposed text must not be
  // written to.
  if (!userText.isDisposed) userText.setVar('username', name).flushVars()
}

/** A card that the player can send to friends, and the day's reward for that. */
export class ShareGiftUI extends MyModuleWindow {
  override _autoSize = false
  override showModal = false
  override centerDisplay = false
  private captureCom!: FuiComponent
  private lstReward!: FuiList

  /** The footer of the page and that of the card. */
  private get footers(): FuiComponent[] {
    return [this.getComponent('bottomCom'), this.captureCom.getChild('bottomCom')]
  }

  protected override initComponents(): void {
    this.registerComponent('ItemBox', ShareGiftItemBox)
  }

  override onStartUp(): void {
    const bonus = ShareADConfig.inst.getTypeData(SHARE_ID)?.args?.bonus
    if (!bonus) Log.w('ShareGift', '没有找到分享有礼奖励配置')
    fillList(this.lstReward, 'ShareGift/ItemBox', rewardsIn(bonus ?? {}), (cell: ShareGiftItemBox, reward) => cell.setData(reward))
    for (const footer of this.footers) void fillFooter(footer)
    this.$USER_DATA_UPDATE()
  }

  $USER_DATA_UPDATE(): void {
    // Just the page's own footer changes with the status. The one on the card keeps its look, so
    // it doesn't affect the picture that is sent.
    const [footer] = this.footers
    selectPage(footer, 'hasReward', todaysStatus() !== DayShareGiftStatus.Received)
    selectPage(footer, 'canGetReward', todaysStatus() === DayShareGiftStatus.Shared)
  }

  @Click('btnShare')
  doShare(): void {
    sharePicture(this.captureCom, (isShared) => {
      // A cancelled share isn't reported, nor is another one after the reward was received.
      if (isShared && todaysStatus() !== DayShareGiftStatus.Received) ShareADHandler.instance.watchShare(SHARE_ID)
    })
  }

  @Click('btnGetReward')
  doGetReward(): void {
    // The promise ends when getReward calls back, so the guard lasts as long as the request.
    void this.guarded('claim', () => new Promise((answered) => ShareADHandler.instance.getReward(SHARE_ID, answered)))
  }

  protected override removeEvent(): void {
    // Without a content pane there are no footers to look up.
    if (this.contentPane) for (const footer of this.footers) FrameMgr.instance.removeFrameUi(footer.getChild<FuiComponent>('avatarBox'))
  }
}
