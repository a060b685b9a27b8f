/*
 * Offers one gift, in a chosen number, to the players whom the user follows. onStartUp looks up
 * the item and its gift, then resets the count and the search. The list is drawn from the field
 * shown, which searching and clearing replace through showPlayers. A tap in a row arrives as an
 * event in onGive, which asks for confirmation, sends the gift and closes the window on success.
 */
import { UIDefine } from '#common/define/UIDefine'
import { LocalEventDispatcher } from '#framework/LocalEventDispatcher'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { Toasts } from '#framework/ui/Toasts'
import type { UIInputText } from '#framework/ui/UIInputText'
import type { FriendInfo } from '#models/vo/friends'
import { UseGiftDefine } from '#modules/UseGift/UseGiftDefine'
import { UseGiftFriendItem } from '#modules/UseGift/UseGiftFriendItem'
import { isAccepted } from '#net/reply'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { Tagged } from '#platform/ui/text/Tagged'
import { GiftHandler } from '#session/handlers/GiftHandler'
import type { GiftTypeData } from '#tables/readers/GiftConfig'
import { GiftConfig } from '#tables/readers/GiftConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'
import { GiftCountBox } from '#widgets/features/social/GiftCountBox'
import { showGiftIcon } from '#widgets/features/social/giftIcon'
import { confirmGift } from '#widgets/features/social/giftPurchase'
import { SocialDialog } from '#widgets/features/social/SocialDialog'

export interface UseGiftParams {
  itemId?: number
}

const DEFAULT_ITEM = 102
const ICON_SCALE = 1.3
/**
 * The keys become the captions of btnGroup and the values its counts. Both are listed in the order
 * written here, so they stay in step.
 */
const WISHES = { 一心一意: 1, 十全十美: 10, 六六大顺: 66, 天长地久: 99, 我喜欢你: 520, 一生一世: 1314 }

/**
 * Sorts by charm and then by maxStar, both descending. The second difference counts only if the
 * first is 0.
 */
function rankFriend(a: FriendInfo, b: FriendInfo): number {
  return b.charm - a.charm || b.maxStar - a.maxStar
}

/** Shows a gift from the bag and a list of the followed players, to choose who gets it. */
export class UseGiftWindow extends SocialDialog {
  private imgBox!: FuiComponent
  private txtName!: FuiTextField
  private txtDesc!: FuiTextField
  private txtSent!: FuiTextField
  private txtHaoqi!: FuiTextField
  private btnGroup!: GiftCountBox
  private txtFind!: UIInputText
  private btnClear!: FuiButton
  private userList!: FuiList

  private gift: GiftTypeData | null = null
  private shown: FriendInfo[] = []
  private lastSearch = ''

  protected override initComponents(): void {
    this.registerComponent('UseGiftFindItem', UseGiftFriendItem)
    this.registerChild('btnGroup', GiftCountBox)
  }

  protected override initView(): void {
    super.initView()
    this.trShow = this.getTransition('t0')
    this.trHide = this.getTransition('t1')
  }

  protected override initEvent(): void {
    this.userList.setVirtual()
    // Reads the field at drawing time, so showPlayers has to replace it before it sets numItems.
    this.userList.itemRenderer = (index, row: UseGiftFriendItem) => row.setFriendItemData(this.shown[index])
    this.btnGroup.items = Object.keys(WISHES)
    this.btnGroup.values = Object.values(WISHES).map(String)
    this.btnGroup.on(FuiEvents.STATUS_CHANGED, this.showCount, this)
    this.txtFind.onEditingDidBegan = () => this.showClearButton(true)
    // After editing, the clear button stays as long as there is text to clear.
    this.txtFind.onEditingDidEnded = (text) => this.showClearButton(text !== '')
    this.txtFind.onEditingReturn = () => this.onFind()
    LocalEventDispatcher.getInst(UIDefine.UseGift).addEventListener(UseGiftDefine.SEND_GIFT_EVENT, this.onGive, this)
  }

  override onStartUp({ itemId = DEFAULT_ITEM }: UseGiftParams = {}): void {
    const item = ItemConfig.inst.getTypeData(itemId)
    this.gift = GiftConfig.inst.getDataByItemId(itemId)
    this.txtName.text = item?.name
    this.txtDesc.text = Tagged.of(item?.desc)
    // For an item without a gift the icon is left alone, the heroism shows as 0 and onGive returns
    // early.
    if (this.gift) showGiftIcon(this.imgBox, this.gift.giftID, ICON_SCALE)
    this.btnGroup.reset()
    this.showCount()
    // This also fills the list, so an opening starts with all followed players.
    this.onClear()
  }

  private showCount(): void {
    const heroism = this.gift?.heroism ?? 0
    // With a heroism of 10 and a count of 66 this reads +660, while the text below keeps the 10 of
    // a single gift.
    this.txtSent.text = `+${heroism * this.btnGroup.count}`
    this.txtHaoqi.text = `壕气值:${heroism}`
  }

  // --- searching

  private get follows(): FriendInfo[] {
    // A new array for each caller, so the sorting in showPlayers does not disturb the proxy's own
    // collection.
    return [...MVCMgr.friendProxy.getFollowDic().values()]
  }

  private showPlayers(players: FriendInfo[]): void {
    this.shown = players.sort(rankFriend)
    this.userList.numItems = players.length
    this.userList.scrollToView(0)
  }

  private showClearButton(isOffered: boolean): void {
    this.btnClear.visible = isOffered
  }

  @Click('btnFind')
  onFind(): void {
    // Phones' keyboards add a blank.
    const text = this.txtFind.text.trim()
    // Repeating the last search does nothing, but an empty text goes on, so that its toast appears
    // each time.
    if (text && text === this.lastSearch) return
    this.lastSearch = text
    // An ID has to match as a whole, a name only in part: "12" finds the ID 12 and the name
    // "ab12", but not the ID 123. An empty text is part of every name, which is why it is tested
    // before the result is used. If nobody is found, the list stays as it was.
    const found = this.follows.filter(({ userID, userName }) => String(userID) === text || userName.includes(text))
    if (!text) Toasts.show('请先输入要查找的玩家昵称/ID')
    else if (found.length === 0) Toasts.show('请输入已关注的玩家昵称/ID')
    else this.showPlayers(found)
  }

  @Click('btnClear')
  onClear(): void {
    this.txtFind.text = ''
    this.lastSearch = ''
    this.showClearButton(false)
    this.showPlayers(this.follows)
  }

  // --- giving

  @Click('btnClose')
  onCloseButton(): void {
    this.close()
  }

  private onGive({ friendInfo }: { friendInfo?: FriendInfo }): void {
    const { gift } = this
    // Read before the confirmation, so the number that the player confirms is the number that is
    // sent.
    const { count } = this.btnGroup
    if (!gift || !friendInfo) return
    const { userID } = friendInfo
    const name = `give ${gift.giftID} to ${userID}`
    // Remembered before the dialog appears. An answer that arrives in a later opening then does
    // not close that one.
    const isSameOpening = this.rememberOpening()
    const send = async () => {
      if ((await this.send(gift, userID, count)) && isSameOpening()) this.close()
    }
    // The name combines gift and player, so a gift under way to one player does not hold up the
    // same gift to another.
    if (!this.isUnderWay(name)) confirmGift(gift, count, () => this.guarded(name, send))
  }

  private async send({ giftID, charm }: GiftTypeData, userID: string, count: number): Promise<boolean> {
    const isSent = await isAccepted((answered) => GiftHandler.instance.sendGift(giftID, userID, count, undefined, null, null, answered))
    // Passed on only after the server has accepted: 10 gifts with a charm of 5 give 50.
    if (isSent) MVCMgr.friendProxy.setFriendCharm(userID, count * charm)
    return isSent
  }
}
