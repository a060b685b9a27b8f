import type { FriendPage } from '#common/define/Enums'
import { isSameUser } from '#common/users'
import type { Listed } from '#modules/Friend/friendLists'
import type { FriendItemBase, RowOwner } from '#modules/Friend/rows/FriendItemBase'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { SteadyList } from '#widgets/features/social/SteadyList'

/** One virtual list of the friend window, with the mark that is shown instead while it is empty. */
export class PlayerList<Data extends Listed = Listed> {
  records: readonly Data[] = []
  private drawn: readonly Data[] = []
  private readonly steady: SteadyList

  constructor(
    readonly view: FuiList,
    private readonly emptyMark: FuiObject | null,
    { wnd, type }: { wnd: RowOwner; type?: FriendPage },
  ) {
    this.steady = new SteadyList(view)
    view.setVirtual()
    view.itemRenderer = (index, row: FriendItemBase<Data>) => {
      row.wnd = wnd
      if (type !== undefined) row.type = type
      row.setData(this.drawn[index])
    }
  }

  get isEmpty(): boolean {
    return this.records.length === 0
  }

  show(records: readonly Data[]): void {
    this.records = records
    this.steady.fill(() => {
      this.drawn = records
      this.view.numItems = records.length
    })
    if (this.emptyMark) this.emptyMark.visible = this.isEmpty
  }

  remove(userID: string): void {
    this.show(this.records.filter((record) => !isSameUser(record.userID, userID)))
  }

  /** Empties the list without showing the mark, because it isn't known yet whether there are rows. */
  clear(): void {
    this.show([])
    if (this.emptyMark) this.emptyMark.visible = false
  }
}
