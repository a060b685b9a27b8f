import { GlobalValue } from '#common/GlobalValue'
import { StringUtil } from '#common/StringUtil'
import { MVCMgr } from '#framework/MVCMgr'
import type { UIInputText2 } from '#framework/ui/UIInputText2'
import type { IBarrageItem } from '#models/vo/videos'
import { ALL_TIMES } from '#modules/TvModule/video/BarrageCycle'
import { CommunityVideoHandler } from '#session/handlers/CommunityVideoHandler'
import { CommConfig } from '#tables/readers/CommConfig'
import { RequestGuard } from '#widgets/features/RequestGuard'
import { ChatLine, LINE_TEXTS } from '#widgets/features/social/ChatLine'

const setting = (name: string) => CommConfig.inst.getTypeData(name)?.num ?? 0

/** What the player types under a video, and the checks before it is sent. */
export class BarrageInput {
  private readonly line: ChatLine
  private readonly sending = new RequestGuard()

  constructor(field: UIInputText2, tell: (words: string) => void) {
    this.line = new ChatLine(field, tell)
    field.onTextChange = (text) => {
      MVCMgr.chatingProxy.inputCacheTxt = this.line.write(text)
    }
  }

  /** The comment as the server has taken it. */
  async send(videoID: number): Promise<IBarrageItem | undefined> {
    const content = this.line.field.text
    if (this.sending.isBusy || !this.line.checkCanSend(this.obstaclesTo(content), true)) return undefined
    const reply = await this.sending.run(() => CommunityVideoHandler.instance.chat(videoID, content, ALL_TIMES))
    if (!reply) return undefined
    this.line.showAnswer(content, reply.code, reply.errMsg)
    const { userID, noble } = GlobalValue.userInfo
    return reply.code ? undefined : { userID, content, videoTime: ALL_TIMES, nobleLevel: noble?.level ?? 0 }
  }

  private obstaclesTo(content: string): (string | false)[] {
    const pause = setting('tvVideoSendCd')
    return [
      this.line.isTooSoon(1000 * pause) && `操作过于频繁，请在${pause}秒后重试`,
      !content && LINE_TEXTS.empty,
      StringUtil.getLength(content) > setting('tvVideoSendMax') && LINE_TEXTS.tooLong,
    ]
  }
}
