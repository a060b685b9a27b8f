import { FUNCTION_SWITCH } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { StringUtil } from '#common/StringUtil'
import { MVCMgr } from '#framework/MVCMgr'
import { showIfSwitchedOff } from '#framework/ui/featureSwitches'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import type { UIInputText2 } from '#framework/ui/UIInputText2'
import type { IBarrageItem } from '#models/vo/videos'
import { app } from '#platform/engine/App'
import { now } from '#platform/engine/time'
import { CommunityVideoHandler } from '#session/handlers/CommunityVideoHandler'
import { CommConfig } from '#tables/readers/CommConfig'
import { RequestGuard } from '#widgets/features/RequestGuard'

/** A Chinese character counts two. */
const MOST_TYPED = 40
const TOO_LONG = '输入字数已达上限'

const setting = (name: string) => CommConfig.inst.getTypeData(name)?.num ?? 0

/** What the player types under a video, and the checks before it is sent. */
export class BarrageInput {
  private sendTime = Number.NEGATIVE_INFINITY
  private readonly sending = new RequestGuard()

  constructor(
    private readonly field: UIInputText2,
    private readonly tell: (words: string | undefined) => void,
  ) {
    field.onTextChange = (text) => this.onTxtChange(text)
  }

  /** The comment as the server has taken it. A refusal leaves the text in the field. */
  async send(videoID: number, videoTime: number): Promise<IBarrageItem | undefined> {
    const content = this.field.text
    if (this.sending.isBusy || !this.maySend(content)) return undefined
    this.sendTime = now()
    const reply = await this.sending.run(() => CommunityVideoHandler.instance.chat(videoID, content, videoTime))
    if (!reply || this.field.isDisposed) return undefined
    if (reply.code) {
      this.tell(reply.errMsg)
      return undefined
    }
    this.field.text = ''
    const { userID, noble } = GlobalValue.userInfo
    return { userID, content, videoTime, nobleLevel: noble?.level ?? 0 }
  }

  private onTxtChange(typed: string): void {
    const clean = StringUtil.replaceEmoji(typed)
    const text = StringUtil.subChineseStr(clean, MOST_TYPED)
    if (text !== clean) this.tell(TOO_LONG)
    if (text !== typed) this.field.inputTxt.text = text
    if (!app.isNative) this.field.requestFocus()
    MVCMgr.chatingProxy.inputCacheTxt = text
  }

  private maySend(content: string): boolean {
    if (GameTextTipsMgr.getInstance().checkGagSpeak() || showIfSwitchedOff(FUNCTION_SWITCH.CHAT)) return false
    const objection = this.objectionTo(content)
    if (objection) this.tell(objection)
    return !objection
  }

  private objectionTo(content: string): string | undefined {
    const pause = setting('tvVideoSendCd')
    if (now() - this.sendTime <= 1000 * pause) return `操作过于频繁，请在${pause}秒后重试`
    if (content === '') return '你还没输入内容，无法发送哦'
    return StringUtil.getLength(content) > setting('tvVideoSendMax') ? TOO_LONG : undefined
  }
}
