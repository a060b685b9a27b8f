import { GlobalValue } from '#common/GlobalValue'
import { SensitiveWordMgr } from '#framework/host/SensitiveWordMgr'
import type { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { Toasts } from '#framework/ui/Toasts'
import type { UIInputText } from '#framework/ui/UIInputText'
import { isAccepted } from '#net/reply'
import type { FuiRichText } from '#platform/ui/FuiRichText'
import type { TextValue } from '#platform/ui/text/Tagged'
import { Tagged, tagged } from '#platform/ui/text/Tagged'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { LatestRequest } from '#widgets/features/LatestRequest'
import { selectPage } from '#widgets/selectPage'

/** Pages of the main page's controller "state". */
enum State {
  Normal,
  UnderReview,
  Locked,
}

/** The level that some role must have reached. */
const SIGNATURE_LEVEL = 8

/** Marks the parts of the typed text in red that the server has censored. */
export function markCensored(typed: string, censored: string): Tagged {
  const isCensored = (at: number) => at < censored.length && typed[at] !== censored[at]
  const parts: TextValue[] = []
  for (let start = 0, end = 1; start < typed.length; end++) {
    if (end < typed.length && isCensored(end) === isCensored(start)) continue
    const run = typed.slice(start, end)
    parts.push(isCensored(start) ? tagged`[color=#ff0000]${run}[/color]` : run)
    start = end
  }
  return Tagged.join(parts)
}

const censor = (text: string) => SensitiveWordMgr.instance.replaceSensitiveWord(text, false)

/** The player's signature. It is shown as rich text; an input field replaces it while the player types. */
export class Signature {
  private readonly latest = new LatestRequest()

  constructor(
    private readonly page: MyFuiComponent,
    private readonly input: UIInputText,
    private readonly words: FuiRichText,
  ) {
    this.setEditing(false)
    input.onEditingDidEnded = () => void this.onTxtFocusOut()
  }

  /** Doesn't change a text that is being typed. */
  async updateSign(): Promise<void> {
    if (this.input.visible) return
    const { signature, pendingSignature, maxRoleLevel } = GlobalValue.userInfo
    const state = pendingSignature ? State.UnderReview : State.Normal
    selectPage(this.page, 'state', maxRoleLevel < SIGNATURE_LEVEL ? State.Locked : state)
    const isCurrent = this.latest.begin()
    const text = pendingSignature || signature || ''
    const shown = text && (await censor(text))
    if (!isCurrent() || this.page.isDisposed) return
    this.input.text = shown
    this.words.text = shown
  }

  onTxtFocusOn(): void {
    if (GlobalValue.userInfo.maxRoleLevel < SIGNATURE_LEVEL) return
    this.latest.cancel()
    selectPage(this.page, 'state', State.Normal)
    this.setEditing(true)
    // During the tap, or iPhones show no keyboard.
    this.input.requestFocus()
  }

  async onTxtFocusOut(): Promise<void> {
    // There is only room for the lines that the words need by themselves.
    const typed = this.input.text.replace(/[\r\n]+/g, ' ').trim()
    this.setEditing(false)
    if (!typed || typed === GlobalValue.userInfo.pendingSignature) return this.updateSign()
    this.words.text = typed
    const censored = await censor(typed)
    if (this.page.isDisposed) return
    if (censored === typed) {
      PlayerHandler.instance.changeUserInfo({ pendingSignature: typed }, (reply) => {
        if (isAccepted(reply)) Toasts.show('已提交审核，预计2个工作日反馈结果哦')
      })
      return
    }
    this.words.text = markCensored(typed, censored)
    Toasts.show('签名出现非法内容，请重新设计签名')
  }

  private setEditing(isEditing: boolean): void {
    this.input.visible = isEditing
    this.words.visible = !isEditing
  }
}
