import { FUNCTION_SWITCH } from '#common/define/Enums'
import { StringUtil } from '#common/StringUtil'
import { MVCMgr } from '#framework/MVCMgr'
import { showAlert } from '#framework/ui/alerts'
import { showIfSwitchedOff } from '#framework/ui/featureSwitches'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { Toasts } from '#framework/ui/Toasts'
import type { SensitiveWords, UIInputText2 } from '#framework/ui/UIInputText2'
import { LOST, LOST_TEXT } from '#net/reply'
import { now, timers } from '#platform/engine/time'
import type { LineCallback } from '#session/handlers/ChatHandler'
import { ServerLogicMediator } from '#session/ServerLogicMediator'

/** A Chinese character counts as two. */
const MAX_LENGTH = 40

export const LINE_TEXTS = {
  empty: '你还没输入内容，无法发送哦',
  tooLong: '输入字数已达上限',
  tooSoon: '消息发太快了，先缓缓哦',
  underWay: '这句还在发送，请稍候',
}

/** The invisible characters that hold an emoji together. Alone they would make an empty line. */
const EMOJI_JOINTS = /[\u200d\ufe0f]/g

/** The server may push an accepted line only after its answer. */
const PUSH_MS = 500

/** After a reconnect, the lines that came meanwhile arrive within this time. */
const MISSED_LINES_MS = 2000

/**
 * An answer that is lost with the connection doesn't tell whether the line was said. If it was, the server sends it after the reconnect, and it counts as
 * accepted; if not, it has failed. While the connection lasts, a line whose answer is overdue may still be said.
 */
export function whenKnown(text: string, done: NonNullable<LineCallback>): NonNullable<LineCallback> {
  const before = new Set(MVCMgr.chatingProxy.ownLines(text))
  const isSaid = () => MVCMgr.chatingProxy.ownLines(text).some((line) => !before.has(line))
  const { reconnector } = ServerLogicMediator.instance
  const { phaseNumber } = reconnector
  return (code, ...reason) => {
    const why: typeof reason = reconnector.phaseNumber === phaseNumber ? reason : [LOST_TEXT]
    if (code === LOST) timers.once(() => (isSaid() ? done(0) : done(code, ...why)), MISSED_LINES_MS)
    else done(code, ...reason)
  }
}

/** Call this for each accepted line. It gags the player if he repeats himself too often, and the new line counts too. */
export function checkGagSoon(text: string): void {
  timers.once(() => MVCMgr.chatingProxy.checkGag(text), PUSH_MS)
}

/** The input field of a chat. It limits the length, checks whether a line may be sent, and shows the server's answer. */
export class ChatLine {
  private sendTime = Number.NEGATIVE_INFINITY
  /** Waits for its answer. Only then does the chat know it as said. */
  private sentText: string | null = null

  constructor(
    readonly field: UIInputText2,
    private readonly showMessage: (words: string) => void = (words) => Toasts.show(words),
    private readonly withoutEmojis = StringUtil.replaceEmoji,
  ) {}

  /** Puts a text into the field, without emojis and cut to the allowed length. Returns what has remained. */
  write(typed: string): string {
    const clean = this.withoutEmojis(typed).replace(EMOJI_JOINTS, '')
    const text = StringUtil.subChineseStr(clean, MAX_LENGTH)
    if (text !== clean) this.showMessage(LINE_TEXTS.tooLong)
    // Writing the same text again would move the caret.
    if (this.field.text !== text) this.field.text = text
    return text
  }

  /** `pause`: ms between two lines. */
  isTooSoon(pause: number): boolean {
    return now() - this.sendTime <= pause
  }

  /** Shows the first obstacle. If there is none, the line may be sent, and the pause before the next one begins. */
  checkCanSend(obstacles: readonly (string | false)[], mayRepeat = false): boolean {
    if (GameTextTipsMgr.getInstance().checkGagSpeak() || showIfSwitchedOff(FUNCTION_SWITCH.CHAT)) return false
    const obstacle = obstacles.find((one) => one !== false)
    const { text } = this.field
    if (obstacle) this.showMessage(obstacle)
    else if (!mayRepeat && text === this.sentText) this.showMessage(LINE_TEXTS.underWay)
    else if (!mayRepeat && MVCMgr.chatingProxy.checkRepeat(text)) showAlert('这句重复了呦，说点别的吧')
    else {
      this.sendTime = now()
      this.sentText = text
      return true
    }
    return false
  }

  /**
   * Shows the answer to a line that was sent: a refused one stays, with its forbidden words in red or with the server's reason;
   * an accepted one is removed, unless the player has typed something new meanwhile. Returns whether the field was emptied.
   */
  showAnswer(text: string, code = 0, errMsg?: string, words?: readonly SensitiveWords[]): boolean {
    if (text === this.sentText) this.sentText = null
    const isMarked = words?.some(({ maskWords }) => maskWords.length > 0)
    if (code && !isMarked && errMsg) this.showMessage(errMsg)
    if (this.field.isDisposed || this.field.text !== text) return false
    if (code) this.field.setSensitiveWord(words)
    else this.field.text = ''
    return !code
  }
}
