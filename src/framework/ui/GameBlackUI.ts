/*
 * Shows a short text that takes no touches and stays centred when the window changes size. It is
 * hidden until `setTxt` fills it, places it and starts listening for resizes; `dispose` ends the
 * listening.
 */
import { BLACK_TIPS_TYPE } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { globalBus } from '#framework/LocalEventDispatcher'
import { bindToCommUi } from '#framework/load/uiClasses'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import type { TextValue } from '#platform/ui/text/Tagged'

/** A toast: a short text in the middle of the screen's width. */
export class GameBlackUI extends FuiComponent {
  private listensToResize = false

  constructor() {
    super()
    this.touchable = false
    this.visible = false
  }

  /** `fontName`: a bitmap font of the common package. */
  setTxt(text: TextValue, fontName = ''): void {
    const textField = this.getChild<FuiTextField>('txtContent')
    if (textField) {
      textField.text = text
      // Without a font name the text keeps its present font, even one set by an earlier call.
      if (fontName) textField.font = FuiPackage.itemUrl(UIDefine.commui, fontName)
    }
    this.centre()
    this.visible = true
    // `setTxt` may run again on the same toast, which must not register twice.
    if (this.listensToResize) return
    this.listensToResize = true
    globalBus().addEventListener(MainNotes.WINDOW_RESIZE, this.centre, this)
  }

  override dispose(): void {
    // Otherwise the bus would go on calling `centre` on a disposed toast.
    globalBus().removeEventListener(MainNotes.WINDOW_RESIZE, this.centre, this)
    super.dispose()
  }

  private centre(): void {
    this.x = GlobalValue.getScreenSize().width / 2
  }
}

bindToCommUi(GameBlackUI, ...Object.values(BLACK_TIPS_TYPE))
