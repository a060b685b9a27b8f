import { UIDefine } from '#common/define/UIDefine'
import { isMe } from '#common/users'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { RankItem, RankItemMy } from '#modules/Rank/rankItems'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiList } from '#platform/ui/FuiList'
import type { RankEntry, RankPage } from '#session/handlers/RankHandler'
import { RankHandler } from '#session/handlers/RankHandler'
import type { RankingTypeData } from '#tables/readers/RankingConfig'
import { RankingConfig } from '#tables/readers/RankingConfig'
import { PagedList } from '#widgets/features/PagedList'
import { selectPage } from '#widgets/selectPage'

/** What has been fetched of one list. */
class RankList extends PagedList<RankEntry> {
  declare readonly head: { page?: RankPage }

  constructor(rankName: string) {
    const head: RankList['head'] = {}
    super(async (page) => {
      const answer = await RankHandler.instance.getRanking(rankName, page)
      if (answer && page === 1) head.page = answer
      return answer ? { rows: answer.ranklist, isLast: answer.curPage >= answer.maxPage } : null
    })
    this.head = head
  }
}

/** A list with the player's own row below it. It keeps every list that it has shown. */
export class RankBoard {
  rankName = ''
  private readonly _lists = new Map<string, RankList>()

  /** `_owner` has the controller "empty"; `_shown` hears which list it is. */
  constructor(
    private readonly _owner: FuiComponent,
    private readonly _list: FuiList,
    private readonly _ownRow: RankItemMy,
    private readonly _shown: (row: RankingTypeData) => void,
  ) {
    _list.setVirtual()
    _list.itemRenderer = (i, row: RankItem) => {
      const entry = this._lists.get(this.rankName)?.rows[i]
      if (entry) row.setData(entry, this.rankName)
    }
    _list.on(FuiEvents.PULL_UP_RELEASE, () => void this._loadMore())
    _list.onItemClick(({ entry }: RankItem) => {
      if (entry && !isMe(entry.userID))
        ModuleMgr.openModule(UIDefine.PersonalInfo, true, { userID: entry.userID, userName: entry.userName, from: UIDefine.Rank })
    })
  }

  clear(): void {
    this._lists.clear()
    this.rankName = ''
    this._list.numItems = 0
  }

  /** From the top. true: a new list has arrived. */
  async show(rankName: string, isFresh: boolean): Promise<boolean> {
    const list = this._lists.get(rankName) ?? new RankList(rankName)
    this._lists.set(rankName, list)
    this.rankName = rankName
    this._draw(list, true)
    if (!isFresh && list.head.page) return false
    return (await list.reload()) && this._draw(list, true)
  }

  updateFriends(): void {
    for (const row of this._list.children) (row as RankItem).updateFriend()
  }

  private async _loadMore(): Promise<void> {
    const list = this._lists.get(this.rankName)
    if (await list?.more()) this._draw(list!, false)
  }

  /** false: the player has moved on. */
  private _draw(list: RankList, fromTop: boolean): boolean {
    const row = RankingConfig.inst.getTypeData(this.rankName, false)
    if (this._owner.isDisposed || list !== this._lists.get(this.rankName)) return false
    const { page } = list.head
    this._list.numItems = list.rows.length
    if (fromTop && list.rows.length > 0) this._list.scrollToView(0)
    selectPage(this._owner, 'empty', page !== undefined && list.rows.length === 0)
    this._ownRow.visible = page !== undefined
    if (!row) return true
    if (page) this._ownRow.setMyData(page.info, row, requirementOf(page, row))
    this._shown(row)
    return true
  }
}

/** Into a full list only who beats its last. */
function requirementOf({ count = 0, maxCount = Number.POSITIVE_INFINITY, last_score = 0 }: RankPage, row: RankingTypeData): number {
  return count >= maxCount ? last_score + 1 : row.requirement
}
