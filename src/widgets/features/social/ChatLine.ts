import { AlertBtnType, FUNCTION_SWITCH } from '#common/define/Enums'
import { StringUtil } from '#common/StringUtil'
import { MVCMgr } from '#framework/MVCMgr'
import { showIfSwitchedOff } from '#framework/ui/featureSwitches'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { Toasts } from '#framework/ui/Toasts'
import type { SensitiveWords, UIInputText2 } from '#framework/ui/UIInputText2'
import { now } from '#platform/engine/time'

/** A Chinese character counts two. */
const LONGEST = 40

export const LINE_TEXTS = {
  empty: '你还没输入内容，无法发送哦',
  tooLong: '输入字数已达上限',
  tooSoon: '消息发太快了，先缓缓哦',
}

/** The field for what a player says to others: what fits into it, when it may be sent, and what becomes of a refused line. */
export class ChatLine {
  private sendTime = Number.NEGATIVE_INFINITY

  constructor(
    readonly field: UIInputText2,
    private readonly tell: (words: string) => void = (words) => Toasts.show(words),
  ) {}

  /** Puts into the field what it can take of a text, and returns that. */
  write(typed: string): string {
    const clean = StringUtil.replaceEmoji(typed)
    const text = StringUtil.subChineseStr(clean, LONGEST)
    if (text !== clean) this.tell(LINE_TEXTS.tooLong)
    // Writing the same text again would move the caret.
    if (this.field.text !== text) this.field.text = text
    return text
  }

  /** `pause`: ms between two lines. */
  isTooSoon(pause: number): boolean {
    return now() - this.sendTime <= pause
  }

  /** The player reads the first obstacle. Without any, the next pause begins. */
  maySend(obstacles: readonly (string | false)[], mayRepeat = false): boolean {
    const tips = GameTextTipsMgr.getInstance()
    if (tips.checkGagSpeak() || showIfSwitchedOff(FUNCTION_SWITCH.CHAT)) return false
    const obstacle = obstacles.find((one) => one !== false)
    if (obstacle) this.tell(obstacle)
    else if (!mayRepeat && MVCMgr.chatingProxy.checkRepeat(this.field.text)) tips.createAlert('这句重复了呦，说点别的吧', AlertBtnType.SURE)
    else {
      this.sendTime = now()
      return true
    }
    return false
  }

  /**
   * A refused line stays, with its forbidden words in red or with the server's reason; an accepted one leaves the field,
   * unless the player has typed something new meanwhile. Tells whether the field was emptied.
   */
  answered(text: string, code = 0, errMsg?: string, words?: readonly SensitiveWords[]): boolean {
    const isMarked = words?.some(({ maskWords }) => maskWords.length > 0)
    if (code && !isMarked && errMsg) this.tell(errMsg)
    if (this.field.isDisposed || this.field.text !== text) return false
    if (code) this.field.setSensitiveWord(words)
    else this.field.text = ''
    return !code
  }
}
