import { ChatContentType } from '#common/define/Enums'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { ChatMessage } from '#models/vo/chat'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { Tagged } from '#platform/ui/text/Tagged'
import { isNotice } from '#session/rules/notices'
import { shortNameOf } from '#widgets/features/profile/playerName'
import { calledTeamInStrip } from '#widgets/features/social/invitationTexts'

/** One line of the lobby's chat strip. */
export class HudMsgItemCom extends MyFuiComponent {
  private nameTxt!: FuiTextField
  private contentTxt!: FuiTextField
  /** The whole text of a player's line; null for a line of the system. */
  private playerText: string | null = null
  private isUpdating = false

  override onConstruct(): void {
    super.onConstruct()
    // Its width tells how much of a line fits.
    this.contentTxt.autoSize = 'both'
    // The text is fitted again when a font has been loaded, because rare characters change their width then.
    for (const field of [this.nameTxt, this.contentTxt]) field.on(FuiEvents.SIZE_CHANGED, this.fit, this)
  }

  initView(line: ChatMessage, opacity = 1): void {
    const { chatType, content = '' } = line
    const isSystemLine = isNotice(line)
    const words = chatType === ChatContentType.CONVENE ? `${calledTeamInStrip(line)}·人数（${line.curNum}/${line.totalNum}）` : inOneLine(content)
    this.playerText = isSystemLine ? null : words
    this.nameTxt.visible = !isSystemLine
    this.nameTxt.text = `${shortNameOf(line)}:`
    if (isSystemLine) this.contentTxt.text = Tagged.of(words)
    this.fit()
    this.alpha = opacity
  }

  /** Shows a player's text after his name, and cuts it to the width of the row. */
  private fit(): void {
    const { nameTxt, contentTxt: field, playerText: words } = this
    field.x = nameTxt.x + (words === null ? 0 : nameTxt.width)
    if (words === null || this.isUpdating) return
    this.isUpdating = true
    const room = this.width - field.x
    field.text = words
    // No character is narrower than a quarter of the font size, so more than this can't fit. This keeps the loop short.
    const shown = [...words].slice(0, (4 * room) / field.fontSize)
    while (field.width > room && shown.pop()) field.text = `${shown.join('')}…`
    this.isUpdating = false
  }
}

function inOneLine(text: string): string {
  return text.replace(/[\r\n]+/g, ' ')
}
