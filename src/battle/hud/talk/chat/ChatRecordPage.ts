import { createBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import type { ChatLine } from '#battle/model/BattleChat'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { MyScrollList } from '#widgets/lists/MyScrollList'

/** Each row of the package ends in this much empty room, which the next one covers. */
const OVERLAP = 50
/** A reader who is nearer to the end than this stays at the end. */
const NEAR_END = 80
const LAYOUT_EVERY_MS = 50

/** The chat panel's list of all that has been said in this battle. */
export class ChatRecordPage {
  private updateTime = 0

  constructor(private readonly list: MyScrollList<FuiComponent>) {
    list.rowSpacing = -OVERLAP
    list.itemProvider = () => createBattleUi<FuiComponent>('ChatRecordListItem')!
    list.itemRenderer = (index, row) => fill(row, CombatApi.battleProxy.chat.chatRecord[index])
  }

  rebuild(toEnd: boolean): void {
    const view = this.list.scrollView
    const offset = view.scrollOffset
    const followsEnd = toEnd || view.maxScrollOffset.y - offset.y < NEAR_END
    this.list.numItems = CombatApi.battleProxy.chat.chatRecord.length
    if (followsEnd) view.scrollToBottom()
    else view.scrollToOffset(offset)
  }

  /** Places the rows again, because their height changes when the characters of rare fonts have arrived. */
  keepLaidOut(engineTime: number): void {
    if (engineTime < this.updateTime) return
    this.updateTime = engineTime + LAYOUT_EVERY_MS
    this.list.updateContentLayout()
  }
}

/** Both fields are plain text, so typed tags are shown as text. */
function fill(row: FuiComponent, { name, content }: ChatLine): void {
  row.getChild('txtName').text = name
  row.getChild('txtContent').text = content
}
