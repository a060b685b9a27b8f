/** Decorations that are colours, for barrages and for chat lines. */
import { BundleDefine, FrameType } from '#common/define/Enums'
import { DecorateBaseItem } from '#modules/PersonalSet/decorations/DecorateBaseItem'
import { PersonalDecorateBaseCom } from '#modules/PersonalSet/decorations/PersonalDecorateBaseCom'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import type { FrameTypeData } from '#tables/readers/FrameConfig'
import { showPicture } from '#widgets/pictures/showPicture'

/**
 * The preview is a line of text that names the colour and is drawn in it.
 */
export class PersonalDecorateBarrageCom extends PersonalDecorateBaseCom {
  readonly kind = FrameType.Barrage
  private txtColor!: FuiTextField

  /**
   * The base class calls this only when another decoration is selected, so the text and its colour
   * are set together here.
   */
  protected showPreview({ colorName, ccColor }: FrameTypeData): void {
    this.txtColor.text = `弹幕:${colorName}`
    this.txtColor.color = ccColor
  }
}

/**
 * Only the colour of the sample text changes here; its words stay as they are.
 */
export class PersonalDecorateChatColorCom extends PersonalDecorateBaseCom {
  readonly kind = FrameType.ChatColor
  private txtChat!: FuiTextField

  protected showPreview({ ccColor }: FrameTypeData): void {
    this.txtChat.color = ccColor
  }
}

export class DecorateBarrageItem extends DecorateBaseItem {
  private comIcon!: FuiComponent

  /**
   * The cell shows the row's picture and does not use `ccColor`, unlike the previews above.
   */
  protected override showIcon({ icon }: FrameTypeData): void {
    showPicture(this.comIcon, BundleDefine.FRAME_ICON, icon)
  }
}

/**
 * Adds nothing, so a change to the barrage cell's `showIcon` changes this cell too.
 */
export class DecorateChatColorItem extends DecorateBarrageItem {}
