import { ChatContentType, GameModeID, RoleType } from '#common/define/Enums'
import { StringUtil } from '#common/StringUtil'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { ChatMessage } from '#models/vo/chat'
import { FuiEvents } from '#platform/ui/FuiEvent'
import { escapeMarkup } from '#platform/ui/FuiRichText'
import type { FuiTextField } from '#platform/ui/FuiTextField'

const NAME_LENGTH = 12
/** Between name and words. */
const GAP = 6

const MODE_NAMES: Record<number, string | undefined> = { [GameModeID.hunting]: '幽分狩猎', [GameModeID.battleground]: '菁英选拔' }

function teamCallText({ mode = 0, camp, curNum, totalNum }: ChatMessage): string {
  return `${MODE_NAMES[mode] ?? (camp === RoleType.HUMAN ? '五行者队伍' : '审判者队伍')}·人数（${curNum}/${totalNum}）`
}

/** One line of the lobby's chat strip. */
export class HudMsgItemCom extends MyFuiComponent {
  private nameTxt!: FuiTextField
  private contentTxt!: FuiTextField
  /** The line's whole text without tags; null for a line of the game's own. */
  private plain: string | null = null
  private isFitting = false

  override onConstruct(): void {
    super.onConstruct()
    // Measured again, because rare characters get their true width only when their font has arrived.
    for (const field of [this.nameTxt, this.contentTxt]) field.on(FuiEvents.SIZE_CHANGED, this.fit, this)
  }

  initView(line: ChatMessage, opacity = 1): void {
    const { chatType, userName, content = '' } = line
    // Only the game's own lines may bring tags.
    const isTheGames = chatType === ChatContentType.NOTICE || chatType === ChatContentType.FRIENDWIN
    const words = chatType === ChatContentType.CONVENE ? teamCallText(line) : inOneLine(content)
    this.plain = isTheGames ? null : words
    this.nameTxt.visible = !isTheGames
    this.nameTxt.text = `${StringUtil.cutOutStr(userName, NAME_LENGTH)}:`
    if (isTheGames) this.contentTxt.text = words
    this.fit()
    this.alpha = opacity
  }

  /** A player's words stand behind his name as they were typed, as far as there is room. */
  private fit(): void {
    const { nameTxt, contentTxt: field, plain: words } = this
    field.x = nameTxt.x + (words === null ? 0 : nameTxt.width + GAP)
    if (words === null || this.isFitting) return
    this.isFitting = true
    const room = this.width - field.x
    field.text = escapeMarkup(words)
    // Cut first, because no character is narrower than a quarter of its size, so the rest can't be visible.
    const shown = [...words].slice(0, (4 * room) / field.fontSize)
    while (field.width > room && shown.pop()) field.text = escapeMarkup(`${shown.join('')}…`)
    this.isFitting = false
  }
}

function inOneLine(text: string): string {
  return text.replace(/[\r\n]+/g, ' ')
}
