/** Decorations with their own packages: frames of avatars and chat bubbles. They have to be removed after use. */
import { FrameType } from '#common/define/Enums'
import { DecorateBaseItem } from '#modules/PersonalSet/decorations/DecorateBaseItem'
import { PersonalDecorateBaseCom } from '#modules/PersonalSet/decorations/PersonalDecorateBaseCom'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FrameTypeData } from '#tables/readers/FrameConfig'
import { FrameMgr } from '#widgets/frames/FrameMgr'

export class PersonalDecorateHeadCom extends PersonalDecorateBaseCom {
  readonly kind = FrameType.Head
  private iconHeadCom!: FuiComponent

  protected showPreview({ id }: FrameTypeData): void {
    // The same box gets a new frame at each change of selection. The removal is left to `dispose`.
    FrameMgr.instance.setFrameUi(this.iconHeadCom, id)
  }

  override dispose(): void {
    // Comes before the base class's disposal, while the box is still intact.
    FrameMgr.instance.removeFrameUi(this.iconHeadCom)
    super.dispose()
  }
}

export class PersonalDecorateChatBubbleCom extends PersonalDecorateBaseCom {
  readonly kind = FrameType.Chat
  private iconFrameCom!: FuiComponent

  protected showPreview({ id }: FrameTypeData): void {
    FrameMgr.instance.setFrameUi(this.iconFrameCom, id)
  }

  override dispose(): void {
    FrameMgr.instance.removeFrameUi(this.iconFrameCom)
    super.dispose()
  }
}

/**
 * A cell whose picture is a frame that FrameMgr puts into a child. `showIcon` sets it at each
 * binding, and `dispose` removes it once at the end.
 */
abstract class FramedItem extends DecorateBaseItem {
  /**
   * Subclasses set this in a field initialiser, which runs after the base constructor, so code in
   * that constructor can't read it yet.
   */
  protected abstract readonly holderName: string

  protected override showIcon({ id }: FrameTypeData): void {
    FrameMgr.instance.setFrameUi(this.getChild(this.holderName), id)
  }

  override dispose(): void {
    // `findChild` may return nothing, whereas `showIcon` counts on the child being there.
    FrameMgr.instance.removeFrameUi(this.findChild<FuiComponent>(this.holderName))
    super.dispose()
  }
}

export class DecorateHeadItem extends FramedItem {
  protected readonly holderName = 'iconHeadCom'
}

export class DecorateChatBubbleItem extends FramedItem {
  protected readonly holderName = 'iconFrameCom'
}
