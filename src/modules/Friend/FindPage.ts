/*
 * Runs the page for finding players, with its two lists, the search field and the buttons.
 * FriendWindow loads the recommendations and passes them in, while searches are requested here.
 * Whether results are showing isn't stored in a flag: update derives it from findList, so a change
 * to either list has to be followed by update.
 */
import { LogId } from '#common/define/Enums'
import type { BaseWindow } from '#framework/module/BaseWindow'
import { askSure } from '#framework/ui/alerts'
import { Toasts } from '#framework/ui/Toasts'
import type { UIInputText } from '#framework/ui/UIInputText'
import type { RecommendRecord } from '#models/vo/friends'
import { PlayerList } from '#modules/Friend/PlayerList'
import type { RowOwner } from '#modules/Friend/rows/FriendItemBase'
import { CMD } from '#net/CMD'
import { isAccepted } from '#net/reply'
import type { FuiList } from '#platform/ui/FuiList'
import { FriendHandler } from '#session/handlers/FriendHandler'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { LatestRequest } from '#widgets/features/LatestRequest'
import { NOT_DONE } from '#widgets/features/social/players'

/** The parts of the window that the page "找朋友" is made of. */
function partsOf(window: BaseWindow) {
  return {
    lstRecommend: window.getChildRecursive<FuiList>('lstRecommend'),
    lstFind: window.getChildRecursive<FuiList>('lstFind'),
    grpRecomEmpty: window.getChildRecursive('grpRecomEmpty'),
    txtFind: window.getChildRecursive<UIInputText>('txtFind'),
    btnFind: window.getChildRecursive('btnFind'),
    btnFindReset: window.getChildRecursive('btnFindReset'),
    btnClear: window.getChildRecursive('btnClear'),
  }
}

/** The server's recommendations, or in their place the results of a search. */
export class FindPage {
  readonly recommendList: PlayerList<RecommendRecord>
  private readonly findList: PlayerList
  private readonly latestSearch = new LatestRequest()
  /** Before, it isn't known whether there are recommendations. */
  private isLoaded = false
  private readonly parts: ReturnType<typeof partsOf>

  constructor(wnd: BaseWindow & RowOwner) {
    const parts = partsOf(wnd)
    this.parts = parts
    this.recommendList = new PlayerList(parts.lstRecommend, null, { wnd })
    this.findList = new PlayerList(parts.lstFind, null, { wnd })
    parts.btnFind.onClick(this.search, this)
    parts.txtFind.onEditingReturn = () => this.search()
    parts.btnFindReset.onClick(this.endSearch, this)
    parts.btnClear.onClick(() => askSure('是否清空所有推荐玩家？', () => this.clearAll()))
  }

  reset(): void {
    // The flag and the recommendations are cleared before endSearch, because its update reads
    // both. In the other order the notice about an empty list could stay visible although nothing
    // is loaded yet.
    this.isLoaded = false
    this.recommendList.clear()
    this.endSearch()
  }

  showRecommendations(records: readonly RecommendRecord[]): void {
    this.isLoaded = true
    this.recommendList.show(records)
    this.update()
  }

  async delRecommend(userID: string): Promise<void> {
    // The row is removed only after the server has accepted; otherwise the list stays as it was.
    if (!(await isAccepted(FriendHandler.instance.delRecommend(userID), NOT_DONE))) return
    this.recommendList.remove(userID)
    this.update()
  }

  private async clearAll(): Promise<void> {
    if (await isAccepted(FriendHandler.instance.clearRecommendList(), NOT_DONE)) this.showRecommendations([])
  }

  private async search(): Promise<void> {
    const { text } = this.parts.txtFind
    CMD.instance.operlog(LogId.Log_3212)
    if (!text.trim()) {
      Toasts.show('请先输入要查找的玩家昵称/ID')
      return
    }
    const isCurrent = this.latestSearch.begin()
    const reply = await PlayerHandler.instance.getUserDetailsEx(text)
    // During the request a newer search may have begun, endSearch may have cancelled this one, or
    // the window may have closed. Such an answer is dropped.
    if (!isAccepted(reply) || !isCurrent() || this.findList.view.isDisposed) return
    const { userInfos = [], tip } = reply
    // Without a hit only the server's tip appears. Earlier results stay on the screen, or the
    // recommendations if there were none.
    if (userInfos.length === 0) {
      Toasts.show(tip)
      return
    }
    this.findList.show(userInfos)
    this.findList.view.scrollToView(0)
    this.update()
  }

  private endSearch(): void {
    // Otherwise a late answer could fill findList again and hide the recommendations.
    this.latestSearch.cancel()
    this.parts.txtFind.text = ''
    this.findList.clear()
    this.update()
  }

  private update(): void {
    const { lstRecommend, lstFind, grpRecomEmpty, btnFindReset, btnClear } = this.parts
    // With 3 results and no recommendations, the results and the reset button show, while the
    // clear button and the empty notice stay hidden.
    const isSearching = !this.findList.isEmpty
    lstFind.visible = isSearching
    btnFindReset.visible = isSearching
    lstRecommend.visible = !isSearching
    btnClear.visible = !isSearching && !this.recommendList.isEmpty
    grpRecomEmpty.visible = this.isLoaded && !isSearching && this.recommendList.isEmpty
  }
}
