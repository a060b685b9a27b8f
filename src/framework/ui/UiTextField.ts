import { SensitiveWordMgr } from '#framework/host/SensitiveWordMgr'
import { bindToKind } from '#framework/load/uiClasses'
import { assets } from '#platform/engine/assets/assets'
import { BitmapFont } from '#platform/engine/assets/BitmapFont'
import { FuiTextField } from '#platform/ui/FuiTextField'
import type { ObjectData } from '#platform/ui/format'

/** Fonts whose names begin with this are bitmap fonts. */
const BITMAP_FONT_PREFIX = 'BMFont1/'

/** The class of all text fields. */
export class UiTextField extends FuiTextField {
  protected override setup(data: ObjectData): void {
    super.setup(data)
    const font = String(data.set?.font ?? '').includes(BITMAP_FONT_PREFIX) ? assets.getBundle('BMFont')?.get('simHei', BitmapFont) : null
    if (!font) return
    font.tint = true
    font.scaleWithSize = true
    this.font = font
  }

  /** Masks forbidden words, unless the text has changed before the word service answers. */
  async replaceSensitiveWord(useCache = true): Promise<void> {
    const { text } = this
    if (!text) return
    const masked = await SensitiveWordMgr.instance.replaceSensitiveWord(text, useCache)
    if (!this.isDisposed && this.text === text) this.text = masked
  }
}

bindToKind('text', UiTextField)
