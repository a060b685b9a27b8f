/*
 * Shows one batch of recommended players and replaces it on request. `getNextRecommList` takes the
 * next batch from the proxy and asks the server only when the proxy has none. The rows read
 * `recommendList` through the renderer, and changes of the follows redraw them without loading
 * another batch.
 */
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { Toasts } from '#framework/ui/Toasts'
import type { RecommendFollowEntry } from '#models/vo/gifts'
import { RecommendFollowItem } from '#modules/Recommend/RecommendFollowItem'
import { isAccepted } from '#net/reply'
import type { FuiList } from '#platform/ui/FuiList'
import { FriendHandler } from '#session/handlers/FriendHandler'
import { GiftHandler } from '#session/handlers/GiftHandler'
import { Cooldown } from '#widgets/features/Cooldown'
import { LatestRequest } from '#widgets/features/LatestRequest'
import { SocialDialog } from '#widgets/features/social/SocialDialog'
import { haveSamePlayers } from '#widgets/features/social/sorting'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

export interface RecommendParams {
  /** A gift in the bag that the player wants to send, but follows nobody who could get it. */
  itemId?: number
}

/** Recommends players from the rankings, ten at a time. Shown to players who don't follow anybody. */
export class RecommendWindow extends SocialDialog {
  override _autoSize = false

  private lstRecommend!: FuiList

  private recommendList: RecommendFollowEntry[] = []
  private itemId: number | undefined = undefined
  private readonly changes = Cooldown.of('recommendCD')
  private readonly batch = new LatestRequest()

  protected override initComponents(): void {
    this.registerComponent('item', RecommendFollowItem)
  }

  protected override initEvent(): void {
    // A virtual list has rows only for the visible part and reuses them, so the renderer must fill
    // a row completely from its index.
    this.lstRecommend.setVirtual()
    this.lstRecommend.itemRenderer = (index, row: RecommendFollowItem) => row.setData(this.recommendList[index], this.itemId)
  }

  override onStartUp(params?: RecommendParams): void {
    this.itemId = params?.itemId
    this.changes.reset()
    selectPage(this, 'gift', !!this.itemId)
    // Clears the batch of an earlier start, so the "empty" page shows until players arrive.
    this.showBatch([])
    // The follows and the batch are requested side by side. Rows that are drawn before the follows
    // are known get their right state when `onFollowsChanged` redraws them.
    void FriendHandler.instance.getFollow()
    void this.getNextRecommList()
  }

  onFollowsChanged(): void {
    this.lstRecommend.refresh()
  }

  /**
   * These fields hold the unbound method, so they have to be called with the window as `this`.
   */
  $FRIEND_FOLLOW_UPDATE = this.onFollowsChanged
  $FRIEND_FOLLOW_ADD = this.onFollowsChanged

  private async getNextRecommList(): Promise<void> {
    const isCurrent = this.batch.begin()
    let batch = MVCMgr.giftProxy.getNextRankRecommendFollow()
    if (batch.length === 0) {
      const isFetched = await isAccepted(GiftHandler.instance.getRankRecommendFollow())
      // The answer is dropped if the request failed, if a newer one has begun or if the window is
      // gone.
      if (!isFetched || !isCurrent() || this.isDisposed) return
      batch = MVCMgr.giftProxy.getNextRankRecommendFollow()
    }
    // The same players again mean that there is nobody new to show. The current list then stays as
    // it is, and only the toast appears.
    if (batch.length === 0 || haveSamePlayers(batch, this.recommendList)) Toasts.show('暂时没有玩家可推荐，请稍后再试')
    else this.showBatch(batch)
  }

  private showBatch(batch: RecommendFollowEntry[]): void {
    this.recommendList = batch
    // The renderer reads `recommendList`, so the new batch must be stored before the list is told
    // its length.
    this.lstRecommend.numItems = batch.length
    this.lstRecommend.scrollToView(0)
    selectPageIfThere(this, 'empty', batch.length === 0)
  }

  @Click('btnChange')
  onChange(): void {
    if (this.changes.accepts()) void this.getNextRecommList()
  }

  @Click('btnFollowAll')
  onFollowAll(): void {
    void this.guarded('follow all', () => followAll(this.recommendList))
  }
}

async function followAll(players: readonly RecommendFollowEntry[]): Promise<void> {
  // Without fresh follows, players who are already followed could be requested again.
  await FriendHandler.instance.getFollow()
  const strangers = players.filter(({ userID }) => !MVCMgr.friendProxy.isInFollow(userID))
  let followed = 0
  // The requests run one after the other, and only accepted ones count: with 10 strangers and 3
  // accepted requests, the toast below says 3.
  for (const { userID } of strangers) if (await isAccepted(FriendHandler.instance.addFollow(userID))) followed++
  // If every request was refused, the limit is given as the reason. If all players were followed
  // already, there is no toast.
  if (followed > 0) Toasts.show(`成功关注${followed}个好友`)
  else if (strangers.length > 0) Toasts.show('关注的玩家已达上限')
}
