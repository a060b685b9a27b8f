import type { FrameType } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { BaseMyHandler } from '#net/BaseMyHandler'
import type { Reply } from '#net/reply'
import type { Callback, Code } from '#session/handlers/replies'
import { passReply } from '#session/handlers/replies'

/** Avatar frames and other decorations. Refusals are left to the callers to show. */
export class FrameHandler extends BaseMyHandler {
  static readonly instance = new FrameHandler()
  protected override prefix = 'WispwoldArea.frameHandler.'

  protected override initBroadcast(): void {
    this.m_pClientPomelo?.Broadcast('msgFrameTimeOut', (body) => MVCMgr.userProxy.frameTimeout(body))
    this.m_pClientPomelo?.Broadcast('msgUpdateFrame', (body) => MVCMgr.userProxy.updateFrames(body))
  }

  async setFrame(id: number, callback?: Callback): Promise<Reply> {
    const reply = await this.request('setFrame', { id })
    if (!reply.code) console.log('设置相框发送成功')
    passReply(callback, reply)
    return reply
  }

  /** Clears the mark "new" of one decoration, or of all of a type. */
  async clearNew(id?: number | null, type?: FrameType | null): Promise<Code> {
    const { code = 0 } = await this.request('clearNew', { id: id || undefined, type: type || undefined })
    if (!code) console.log('清除新标签发送成功')
    return code
  }

  /** Puts on all decorations that a new VIP level has brought. */
  async oneKeyLoad(callback?: Callback): Promise<Reply> {
    const reply = await this.request('oneKeyLoad')
    passReply(callback, reply)
    return reply
  }
}
