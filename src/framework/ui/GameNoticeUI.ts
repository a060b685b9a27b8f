/*
 * Runs a line of text through a strip a given number of times, then fades out and disposes itself.
 * `setData` starts the fade-in and the first pass together, and each pass starts the next when it
 * ends. With the default of 3 passes a notice lasts 3 × 8 + 0.5 = 24.5 seconds.
 */
import type { CallBackVo } from '#common/CallBackVo'
import { StringUtil } from '#common/StringUtil'
import { bindToCommUi } from '#framework/load/uiClasses'
import { answerCallback } from '#framework/ui/answerCallback'
import { stopTweensOf, tween } from '#platform/engine/tween'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { TextValue } from '#platform/ui/text/Tagged'

const FADE_SECONDS = 0.5
const PASS_SECONDS = 8
const MAX_NAME_LENGTH = 6

/** One line of text that crosses a strip near the top of the screen. */
export class GameNoticeUI extends FuiComponent {
  private passes = 0
  private callback: CallBackVo | null = null

  override onConstruct(): void {
    super.onConstruct()
    // Reads the field at the click, because `setData` sets it only after construction.
    this.getChild('btn').onClick(() => answerCallback(this.callback))
    // It lies over the lobby's upper buttons.
    this.opaque = false
    if (this.strip) this.strip.touchable = false
  }

  setData(text: TextValue, passes = 3, sender = '', callback: CallBackVo | null = null): void {
    this.passes = passes
    this.callback = callback
    const name = this.getChild('nameTxt')
    if (name) name.text = StringUtil.firstChars(sender, MAX_NAME_LENGTH)
    const parts = this.getController('c1')
    // A sender adds 1 and a callback adds 2, so a notice with both shows page 3.
    if (parts) parts.selectedIndex = (sender ? 1 : 0) + (callback ? 2 : 0)
    if (this.line) this.line.text = text
    this.alpha = 0
    tween(this as GameNoticeUI)
      .to(FADE_SECONDS, { alpha: 1 })
      .start()
    this.crossStrip()
  }

  override dispose(): void {
    // It disposes itself after its last pass; the next notice does it again.
    if (this.isDisposed) return
    // The line's tween would otherwise go on and start another pass after the disposal.
    if (this.line) stopTweensOf(this.line)
    stopTweensOf(this)
    this.callback = null
    super.dispose()
  }

  private get strip(): FuiComponent | null {
    return this.getChild('txtCom')
  }

  private get line(): FuiObject | null {
    return this.strip?.findChild('txt') ?? null
  }

  private crossStrip(): void {
    const { line, strip } = this
    // With no passes left, or without a strip or line, the notice goes away at once.
    if (this.passes <= 0 || !line || !strip) {
      this.fadeOut()
      return
    }
    this.passes--
    line.x = strip.width + 10
    // The end of the pass depends on the width of the new text, so the size has to be current
    // before the tween is made.
    line.ensureSize()
    tween(line)
      .to(PASS_SECONDS, { x: -(line.width + 20) })
      .call(() => this.crossStrip())
      .start()
  }

  private fadeOut(): void {
    // With 0 passes the fade-in has only just begun, and both tweens would change `alpha`.
    stopTweensOf(this)
    this.alpha = 1
    tween(this as GameNoticeUI)
      .to(FADE_SECONDS, { alpha: 0 })
      .call(() => this.dispose())
      .start()
  }
}

bindToCommUi(GameNoticeUI, 'GameNotice')
