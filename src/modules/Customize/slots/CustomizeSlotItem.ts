import { DebugValue } from '#common/DebugValue'
import { CustomizeType } from '#common/define/Enums'
import { MyComponent } from '#framework/module/MyComponent'
import type { EntryRow } from '#modules/Customize/CustomizeData'
import { showEntryIcon } from '#modules/Customize/list/CustomizeListItem'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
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
  private dbgTxt!: FuiTextField

  setData({ entry, isSetting, isReplace }: SlotLook): void {
    const box = this.getChild<FuiComponent>('icon')
    if (entry) showEntryIcon(box, this.kind, entry)
    else ImageLoaderCom.inside(box).clear()
    this.touchable = isSetting
    this.dbgTxt.text = `${this.pos}:${entry?.id ?? '-'}`
    selectPage(this, 'isEmpty', !entry)
    selectPage(this, 'setting', isSetting)
    selectPage(this, 'replace', isReplace)
    selectPage(this, 'debug', DebugValue.isDebugOnUI)
  }
}

export type CustomizeSlotItem = SlotItem

export class CustomizeStickerItem extends SlotItem {
  protected readonly kind = CustomizeType.sticker

  /** The sticker is sent by itself at that occasion. */
  setOccasion(desc: string): void {
    this.title = desc
    selectPage(this, 'useType', 1)
  }
}

export class CustomizeSprayPaintItem extends SlotItem {
  protected readonly kind = CustomizeType.sprayPaint
}
