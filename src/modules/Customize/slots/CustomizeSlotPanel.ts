import { DebugValue } from '#common/DebugValue'
import type { RoleType } from '#common/define/Enums'
import { LogId } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { Click, Controller } from '#framework/module/bindings'
import { Toasts } from '#framework/ui/Toasts'
import type { EntryRow } from '#modules/Customize/CustomizeData'
import { CustomizeBasePanel } from '#modules/Customize/panels/CustomizeBasePanel'
import type { CustomizeSlotItem } from '#modules/Customize/slots/CustomizeSlotItem'
import type { SlotMap } from '#modules/Customize/slots/slotMaps'
import { isSameSlots, slotsIn, withoutSlot } from '#modules/Customize/slots/slotMaps'
import type { Reply } from '#net/reply'
import { isAccepted } from '#net/reply'
import { now } from '#platform/engine/time'
import type { FuiController } from '#platform/ui/FuiController'
import type { FuiList } from '#platform/ui/FuiList'
import { Tagged } from '#platform/ui/text/Tagged'
import { CustomizeConfig } from '#tables/readers/CustomizeConfig'

const DOUBLE_TAP_MS = 400

interface Saving {
  slots: SlotMap
  answer: Promise<Reply>
  /** The player's record when the server accepted. It is outdated until a push replaces it. */
  outdated?: { record: unknown }
}

/**
 * What was sent last, by kind and camp. Until the player's record is up to date, a page that showed it would save the
 * old slots again.
 */
const savings = new Map<string, Saving>()

/** A page of slots. A tap puts the selected entry of the list into a slot, or empties it. All slots are always sent together. */
export abstract class CustomizeSlotPanel extends CustomizeBasePanel {
  @Controller('setting') private setting!: FuiController

  private items: CustomizeSlotItem[] = []
  private slots: SlotMap = {}
  /** The slot that was filled last. The second tap of a double tap doesn't empty it again. */
  private filled = { key: -1, time: 0 }
  /** The camp whose slots are shown, for a kind that has separate ones. */
  protected camp?: RoleType = undefined

  protected abstract get storedRecord(): unknown
  protected abstract get texts(): { notOwned: string; saved: string }
  /** Fills the lists with slots, and gives each its key. */
  protected abstract makeItems(): CustomizeSlotItem[]
  protected abstract send(slots: SlotMap, answered: (reply: Reply) => void): void

  /** Keys of the slots in which an entry can be only once. */
  protected readonly uniqueKeys: readonly number[] = []
  protected onSlotsChanged(): void {}
  protected log(_id: LogId): void {}

  get isSetting(): boolean {
    return this.setting.selectedIndex === 1
  }

  protected bindTaps(list: FuiList): void {
    list.onItemClick((item: CustomizeSlotItem) => this.onEmptySlot(item.pos))
  }

  protected fill<Item extends CustomizeSlotItem>(list: FuiList, keys: readonly number[]): Item[] {
    list.itemRenderer = (index, item: Item) => {
      item.pos = keys[index]
      item.onEntryTapped = (key) => this.onFilledSlot(key)
    }
    list.numItems = keys.length
    return [...list.children] as Item[]
  }

  private get recordKey(): string {
    return `${this.customizeType}/${this.camp}`
  }

  private get stored(): SlotMap {
    const keys = this.items.map(({ pos }) => pos)
    const saving = savings.get(this.recordKey)
    const isReplaced = saving?.outdated && saving.outdated.record !== this.kindRecord
    return saving && !isReplaced ? saving.slots : slotsIn(this.storedRecord, keys, (id) => !!this.rowOf(id))
  }

  /** When the server sends new data for this kind, this object is replaced. */
  private get kindRecord(): unknown {
    return GlobalValue.userInfo.useCustomize?.[this.customizeType]
  }

  /** Shows the slots as the server has them, or will have them after the request under way. */
  protected loadSlots(isSetting: boolean): void {
    this.items = this.makeItems()
    this.slots = this.stored
    this.setMode(isSetting)
  }

  private setMode(isSetting: boolean): void {
    this.setting.selectedIndex = isSetting
    this.onListItemSelected()
  }

  onListItemSelected(): void {
    for (const item of this.items) {
      item.setData({ entry: this.entryIn(item.pos), isSetting: this.isSetting, isReplace: this.replaces(item.pos) })
    }
  }

  private rowOf(id: number | undefined): EntryRow | null {
    return id ? CustomizeConfig.getCustomizeTypeData(this.customizeType, id) : null
  }

  private entryIn(key: number): EntryRow | null {
    return this.rowOf(this.slots[key])
  }

  private replaces(key: number): boolean {
    const selected = this.listPanel.selectedData
    return this.isSetting && !!selected?.isOwned && selected.customizeType === this.customizeType && this.slots[key] !== selected.id
  }

  private onEmptySlot(key: number): void {
    const selected = this.listPanel.selectedData
    if (!selected || this.entryIn(key)) return
    if (selected.isOwned) this.onReplace(key, selected.id)
    else Toasts.show(Tagged.of(this.texts.notOwned))
  }

  private onFilledSlot(key: number): void {
    if (this.replaces(key)) this.onReplace(key, this.listPanel.selectedData!.id)
    else if (key !== this.filled.key || now() - this.filled.time > DOUBLE_TAP_MS) this.onDelect(key)
  }

  private onDelect(key: number): void {
    this.change(withoutSlot(this.slots, key))
  }

  private onReplace(key: number, id: number): void {
    this.filled = { key, time: now() }
    this.change({ ...this.cleartheSame(key, id), [key]: id })
  }

  /** The slots without that entry, if `key` is among the unique ones. */
  private cleartheSame(key: number, id: number): SlotMap {
    const holders = this.uniqueKeys.includes(key) ? this.uniqueKeys.filter((other) => this.slots[other] === id) : []
    return holders.reduce(withoutSlot, this.slots)
  }

  private change(slots: SlotMap): void {
    this.slots = slots
    this.onListItemSelected()
    this.onSlotsChanged()
  }

  // --- saving

  /** Saves the slots if they have changed. Returns the server's answer to the present ones; undefined if it had them from the start. */
  protected autoSave(): Promise<Reply> | undefined {
    const { slots, recordKey: key } = this
    if (this.items.length === 0 || isSameSlots(slots, this.stored)) return savings.get(key)?.answer
    const answer = new Promise<Reply>((answered) => this.send(slots, answered))
    const saving: Saving = { slots, answer }
    savings.set(key, saving)
    void answer.then((reply) => {
      if (!reply.code) saving.outdated = { record: this.kindRecord }
      else if (savings.get(key) === saving) savings.delete(key)
    })
    return answer
  }

  override onPanelUnload(): void {
    super.onPanelUnload()
    this.autoSave()
    this.items = []
  }

  @Click('btnSetting')
  onClickSetting(): void {
    this.log(LogId.Log_3909)
    this.setMode(true)
  }

  @Click('btnSubmit')
  async onClickSubmit(): Promise<void> {
    this.log(LogId.Log_3910)
    this.setMode(false)
    const answer = this.autoSave()
    if (!answer) Toasts.show(DebugValue.isDebug ? '[DEBUG]没变化，无需保存 (正式环境会提示保存成功)' : Tagged.of(this.texts.saved))
    else if (isAccepted(await answer)) Toasts.show(Tagged.of(this.texts.saved))
    else if (this.onStage) this.loadSlots(this.isSetting)
  }

  @Click('btnCancel')
  onClickCancel(): void {
    this.log(LogId.Log_3911)
    this.loadSlots(false)
  }
}
