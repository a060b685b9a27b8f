/*
 * Draws one recommended player with his places in the rankings, and lets the user follow him or
 * send him a gift. `setData` fills the row and keeps the entry and the gift's item id, which the
 * button handlers read later. The list reuses its rows for other players, so each call sets
 * everything that is shown anew.
 */
import { SEND_GIFT_TYPE } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { RecommendFollowEntry } from '#models/vo/gifts'
import { rankWords } from '#modules/Recommend/rankWords'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { FriendHandler } from '#session/handlers/FriendHandler'
import { GiftConfig } from '#tables/readers/GiftConfig'
import { RankingConfig } from '#tables/readers/RankingConfig'
import { showName } from '#widgets/features/profile/playerName'
import { PlayerRow } from '#widgets/features/social/PlayerRow'
import { showSex } from '#widgets/features/social/players'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

export class RecommendFollowItem extends PlayerRow {
  private imgHead!: FuiComponent
  private labName!: FuiTextField
  private labDesc!: FuiTextField

  /**
   * Only a type: `declare` creates no field, so there is no entry until `setData` has run.
   */
  declare private entry: RecommendFollowEntry
  private itemId: number | undefined = undefined

  /** `itemId`: the gift that the player wants to give. */
  setData(entry: RecommendFollowEntry, itemId: number | undefined): void {
    this.data = this.entry = entry
    this.itemId = itemId
    this.showHead(this.imgHead, entry)
    showName(this.labName, entry)
    showSex(this, entry.sex)
    this.labDesc.text = rankWords(entry.ranks ?? {}, (id) => RankingConfig.inst.getTypeData(id, false))
    // An item id of 0 counts as no gift, like undefined.
    selectPageIfThere(this, 'gift', !!itemId)
    selectPage(this, 'isFriend', MVCMgr.friendProxy.isInFollow(entry.userID))
  }

  @Click('btnFollow')
  onFollow(): void {
    // Read before the request starts, so a row that gets another player meanwhile still follows
    // the one who was pressed.
    const { userID } = this.entry
    void this.guarded(`follow ${userID}`, () => FriendHandler.instance.addFollow(userID))
  }

  @Click('btnSendGift')
  onSendGift(): void {
    // If no gift is found for the item, `giftID` is undefined. It stands after the spread below,
    // so it also replaces a `giftID` from the entry.
    const giftID = GiftConfig.inst.getDataByItemId(this.itemId ?? 0)?.giftID
    ModuleMgr.openModule(UIDefine.Gift, false, { type: SEND_GIFT_TYPE.Friend, ...this.entry, giftID })
  }
}
