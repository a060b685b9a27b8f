import { GlobalValue } from '#common/GlobalValue'
import { StringUtil } from '#common/StringUtil'
import { MVCMgr } from '#framework/MVCMgr'
import type { UIInputText2 } from '#framework/ui/UIInputText2'
import type { IBarrageItem } from '#models/vo/videos'
import { ALL_TIMES } from '#modules/TvModule/video/BarrageCycle'
import { CommunityVideoHandler } from '#session/handlers/CommunityVideoHandler'
import { CommConfig } from '#tables/readers/CommConfig'
import { ChatLine, LINE_TEXTS } from '#widgets/features/social/ChatLine'

const setting = (name: string) => CommConfig.inst.getTypeData(name)?.num ?? 0

/** The chat's input shows what was typed here, but not what has been sent. A card that waited there goes with its label. */
function setChatInput(text: string): void {
  Object.assign(MVCMgr.chatingProxy, { inputCacheTxt: text, inputAddressee: '', shareContent: null })
}

/** The input for comments under a video. Checks a comment and sends it. */
export class BarrageInput {
  private readonly line: ChatLine

  constructor(field: UIInputText2, showToast: (text: string) => void) {
    this.line = new ChatLine(field, showToast)
    field.onTextChange = (text) => setChatInput(this.line.write(text))
  }

  /** Returns the comment if the server has accepted it. */
  async send(videoID: number): Promise<IBarrageItem | undefined> {
    const content = this.line.field.text
    if (!this.line.checkCanSend(this.reasonsNotToSend(content), true)) return undefined
    const { code, errMsg } = await CommunityVideoHandler.instance.chat(videoID, content, ALL_TIMES)
    this.line.showAnswer(content, code, errMsg)
    if (code) return undefined
    if (MVCMgr.chatingProxy.inputCacheTxt === content) setChatInput('')
    const { userID, noble } = GlobalValue.userInfo
    return { userID, content, videoTime: ALL_TIMES, nobleLevel: noble?.level ?? 0 }
  }

  private reasonsNotToSend(content: string): (string | false)[] {
    const pause = setting('tvVideoSendCd')
    return [
      this.line.isTooSoon(1000 * pause) && `操作过于频繁，请在${pause}秒后重试`,
      !content && LINE_TEXTS.empty,
      StringUtil.getLength(content) > setting('tvVideoSendMax') && LINE_TEXTS.tooLong,
    ]
  }
}
