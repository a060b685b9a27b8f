import { UIDefine } from '#common/define/UIDefine'
import { isMe } from '#common/users'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { RankItemBase, RankItemMy } from '#modules/Rank/rankItems'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiList } from '#platform/ui/FuiList'
import type { RankEntry, RankPage } from '#session/handlers/RankHandler'
import { RankHandler } from '#session/handlers/RankHandler'
import type { RankingTypeData } from '#tables/readers/RankingConfig'
import { RankingConfig } from '#tables/readers/RankingConfig'
import { PagedList } from '#widgets/features/PagedList'
import { selectPage } from '#widgets/selectPage'

/** The part of one ranking that has been loaded. */
class RankList extends PagedList<RankEntry> {
  /** `page`: the last answer with the first page. */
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

/** Shows a ranking, with the player's own row below it. Loaded rankings are kept. */
export class RankBoard {
  rankName = ''
  private readonly lists = new Map<string, RankList>()

  /** `owner` has the controller "empty"; `shown` is called with the ranking's row whenever it is drawn. */
  constructor(
    private readonly owner: FuiComponent,
    private readonly list: FuiList,
    private readonly ownRow: RankItemMy,
    private readonly shown: (row: RankingTypeData) => void,
  ) {
    list.setVirtual()
    list.itemRenderer = (i, row: RankItemBase) => {
      const entry = this.lists.get(this.rankName)?.rows[i]
      if (entry) row.setData(entry, this.rankName)
    }
    list.on(FuiEvents.PULL_UP_RELEASE, () => void this.loadMore())
    list.onItemClick(({ entry }: RankItemBase) => {
      if (entry && !isMe(entry.userID))
        ModuleMgr.openModule(UIDefine.PersonalInfo, true, { userID: entry.userID, userName: entry.userName, from: UIDefine.Rank })
    })
  }

  clear(): void {
    this.lists.clear()
    this.rankName = ''
    this.list.numItems = 0
  }

  /** Shows a ranking from its first row. With `isFresh` it is loaded again, and what is known of it stays until the answer comes. true: it was loaded. */
  async show(rankName: string, isFresh: boolean): Promise<boolean> {
    const list = this.lists.get(rankName) ?? new RankList(rankName)
    this.lists.set(rankName, list)
    this.rankName = rankName
    this.showList(list, true)
    if (list.head.page && !isFresh) return false
    return (await list.reload()) && this.showList(list, true)
  }

  updateFriends(): void {
    for (const row of this.list.children) (row as RankItemBase).updateFriend()
  }

  private async loadMore(): Promise<void> {
    const list = this.lists.get(this.rankName)
    if (await list?.loadMore()) this.showList(list!, false)
  }

  /** false: the player has chosen another ranking meanwhile. */
  private showList(list: RankList, fromTop: boolean): boolean {
    const row = RankingConfig.inst.getTypeData(this.rankName, false)
    if (this.owner.isDisposed || list !== this.lists.get(this.rankName)) return false
    const { page } = list.head
    this.list.numItems = list.rows.length
    if (fromTop && list.rows.length > 0) this.list.scrollToView(0)
    selectPage(this.owner, 'empty', page !== undefined && list.rows.length === 0)
    this.ownRow.visible = page !== undefined
    if (!row) return true
    if (page) this.ownRow.setMyData(page.info, row, scoreToBeListed(page, row))
    this.shown(row)
    return true
  }
}

/** The score that the player needs. In a full ranking this is one more than the last player has. */
function scoreToBeListed({ count = 0, maxCount = Number.POSITIVE_INFINITY, last_score = 0 }: RankPage, row: RankingTypeData): number {
  return count >= maxCount ? last_score + 1 : row.requirement
}
