import { DebugValue } from '#common/DebugValue'
import { CustomizeType, FixType } from '#common/define/Enums'
import { Click } from '#framework/module/bindings'
import { MyComponent } from '#framework/module/MyComponent'
import type { EntryRow } from '#modules/Customize/CustomizeData'
import { showEntryIcon } from '#modules/Customize/list/CustomizeListItem'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { Tagged } from '#platform/ui/text/Tagged'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'
import { selectPage } from '#widgets/selectPage'

export interface SlotLook {
  entry: EntryRow | null
  isSetting: boolean
  /** A tap replaces this entry by the selected one. */
  isReplace: boolean
}

abstract class SlotItem extends MyComponent(FuiButton) {
  protected abstract readonly kind: CustomizeType
  /** The key of the slot. */
  pos = 0
  /** A tap on the entry in the slot. */
  onEntryTapped: (key: number) => void = () => {}
  /** What is in the slot. */
  typeData: EntryRow | null = null
  private dbgTxt!: FuiTextField

  setData({ entry, isSetting, isReplace }: SlotLook): void {
    const box = this.getChild<FuiComponent>('icon')
    if (entry) showEntryIcon(box, this.kind, entry).setFixed(FixType.SHOW_ALL)
    else ImageLoaderCom.inside(box).clear()
    this.typeData = entry
    this.touchable = isSetting
    this.dbgTxt.text = `${this.pos}:${entry?.id ?? '-'}`
    selectPage(this, 'isEmpty', !entry)
    selectPage(this, 'setting', isSetting)
    selectPage(this, 'replace', isReplace)
    selectPage(this, 'debug', DebugValue.isDebugOnUI)
  }

  /** An empty slot leaves the tap to its list. */
  @Click('btn')
  onBtnClick(event: FuiEvent): void {
    if (!this.typeData) return
    event.stopPropagation()
    this.onEntryTapped(this.pos)
  }
}

export type CustomizeSlotItem = SlotItem

export class CustomizeStickerItem extends SlotItem {
  protected readonly kind = CustomizeType.sticker

  get stickerTD(): EntryRow | null {
    return this.typeData
  }

  /** The sticker is sent by itself at that occasion. */
  setOccasion(desc: string): void {
    this.title = Tagged.of(desc)
    selectPage(this, 'useType', 1)
  }
}

export class CustomizeSprayPaintItem extends SlotItem {
  protected readonly kind = CustomizeType.sprayPaint
}
