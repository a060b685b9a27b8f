/** An older page with four kinds of decorations side by side. No tab opens it at present. */

import { FrameType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { Click, Controller } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { Toasts } from '#framework/ui/Toasts'
import { DECORATION_KINDS, FrameLock, getFrameInfo, isFrameUsed } from '#modules/PersonalSet/decorations/frameInfo'
import { isAccepted } from '#net/reply'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { Tagged } from '#platform/ui/text/Tagged'
import { FrameHandler } from '#session/handlers/FrameHandler'
import type { FrameTypeData } from '#tables/readers/FrameConfig'
import { FrameConfig } from '#tables/readers/FrameConfig'
import { FrameMgr } from '#widgets/frames/FrameMgr'
import { selectPage } from '#widgets/selectPage'

/**
 * The keys are the names of the page's child lists, and the values are the kinds they show.
 * `initData` of the page looks up each key, so an entry added here needs a child of that name.
 */
const LISTS = { headList: FrameType.Head, chatList: FrameType.Chat, barrageList: FrameType.Barrage, chatColorList: FrameType.ChatColor }

/** Whether the decoration is worn. Players without a chosen colour wear the default one. */
function isWorn(row: FrameTypeData): boolean {
  // If `chatContentFrameID` is 0, the default chat colour with id 7 counts as worn although 0 is
  // not 7. Default rows of other kinds need their own id to be set.
  return isFrameUsed(row) || (row.type === FrameType.ChatColor && !GlobalValue.userInfo.chatContentFrameID && !!row.isDefault)
}

/**
 * One cell class for all four lists; the page of `type` follows the row's kind. `onPress` doesn't
 * work out the lock again but goes by the controllers that `initData` has set.
 */
export class PersonalHeadItemCom extends MyFuiComponent {
  @Controller('isLocked') private lock!: FuiController
  @Controller('state') private worn!: FuiController
  private nameTxt!: FuiTextField
  private timeTxt!: FuiTextField
  private srcTxt!: FuiTextField
  private chatTxt!: FuiTextField
  private chatTxt2!: FuiTextField
  private barrageTxt!: FuiTextField
  private iconHeadCom!: FuiComponent
  private iconFrameCom!: FuiComponent
  declare private row: FrameTypeData

  get isLocked(): boolean {
    return this.lock.selectedIndex === 1
  }

  get isSelected(): boolean {
    return this.worn.selectedIndex === 1
  }

  initData(row: FrameTypeData): void {
    const { frames, noble } = GlobalValue.userInfo
    const { isLocked, dayStr } = getFrameInfo(row)
    // A noble level can stand in for a record: with `nobleLv` 3, no record and a player at level
    // 4, the row counts as owned. The test for `nobleLv` above 0 keeps out rows without a level,
    // which 0 >= 0 would let in. Any record, even one that has run out, rules this out.
    const comesWithLevel = !frames[row.id] && row.nobleLv > 0 && (noble?.level ?? 0) >= row.nobleLv
    this.row = row
    this.nameTxt.text = row.name
    // Without a record `dayStr` comes from the table's `time`, so a row with 30 would show 30 days
    // although the level grants it.
    this.timeTxt.text = comesWithLevel ? '永久' : dayStr
    this.srcTxt.text = Tagged.of(row.getSource)
    this.chatTxt.visible = !!row.isDefault
    this.lock.selectedIndex = isLocked !== FrameLock.Owned && !comesWithLevel
    this.worn.selectedIndex = isWorn(row)
    selectPage(this, 'type', row.type)
    // The two colour kinds set text colours, and the other kinds put a frame into their own box.
    if (row.type === FrameType.ChatColor) this.chatTxt2.color = row.ccColor
    else if (row.type === FrameType.Barrage) {
      this.barrageTxt.text = `弹幕:${row.colorName}`
      this.barrageTxt.color = row.ccColor
    } else FrameMgr.instance.setFrameUi(row.type === FrameType.Head ? this.iconHeadCom : this.iconFrameCom, row.id)
  }

  @Click()
  async onPress(): Promise<void> {
    // Read before the await, because the cell may be bound to another row by the time the server
    // answers.
    const word = DECORATION_KINDS[this.row.type as FrameType].name
    if (this.isLocked) Toasts.show(`该${word}未解锁,无法装上`)
    else if (!this.isSelected && (await isAccepted(FrameHandler.instance.setFrame(this.row.id)))) Toasts.show(`成功设置${word}`)
  }

  override dispose(): void {
    // Clears both boxes, whichever kind the cell showed last.
    for (const box of [this.iconHeadCom, this.iconFrameCom]) FrameMgr.instance.removeFrameUi(box)
    super.dispose()
  }
}

export class PersonalDecorateCom extends FuiComponent {
  initData(): void {
    const { frames } = GlobalValue.userInfo
    const order = (a: FrameTypeData, b: FrameTypeData) => Number(isWorn(b)) - Number(isWorn(a)) || (frames[a.id] && frames[b.id] ? a.id - b.id : 0)
    for (const [name, kind] of Object.entries(LISTS)) {
      const rows = FrameConfig.inst.getDatasByType(kind).sort(order)
      const list = this.getChild<FuiList>(name)
      // Set before `numItems`, which makes the list ask for its cells. `rows` belongs to this turn
      // of the loop, so each list keeps its own.
      list.itemRenderer = (index, cell) => (cell as PersonalHeadItemCom).initData(rows[index])
      list.numItems = rows.length
    }
  }
}
