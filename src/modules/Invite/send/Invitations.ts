import { LogId } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { Toasts } from '#framework/ui/Toasts'
import type { Candidate } from '#modules/Invite/send/candidates'
import { reasonNotToInvite } from '#modules/Invite/send/candidates'
import { CMD } from '#net/CMD'
import type { Reply } from '#net/reply'
import { isAccepted, showRefusal } from '#net/reply'
import { now } from '#platform/engine/time'
import { CommConfig } from '#tables/readers/CommConfig'
import { hasCredit } from '#widgets/features/social/credit'
import { inviteToMyRoom } from '#widgets/features/social/players'

/** Sends invitations to the player's room. After an invitation a player can't be invited again for some time. */
export class Invitations {
  /** By user id: when the player can be invited again, in ms. */
  private readonly userCool = new Map<string, number>()
  private readonly waiting = new Set<string>()
  private readonly pause = 1000 * Number(CommConfig.inst.getTypeData('inviteCool')?.dataValue ?? 0)

  clear(): void {
    this.userCool.clear()
  }

  /** How much of the pause after an invitation is over, from 0 to 100; undefined once the player can be invited. */
  cooldownPercent(userID: string): number | undefined {
    const left = (this.userCool.get(userID) ?? 0) - now()
    return left > 0 ? 100 - (100 * left) / this.pause : undefined
  }

  async inviteOne(candidate: Candidate): Promise<void> {
    if (!this.isInvitable(candidate)) return
    const reason = reasonNotToInvite(candidate, MVCMgr.roomProxy.mode)
    if (reason) Toasts.show(reason)
    else if (await isAccepted(this.send(candidate))) {
      Toasts.show('已经成功发出邀请')
      CMD.instance.operlog(LogId.Log_2214)
    }
  }

  async inviteAll(candidates: readonly Candidate[]): Promise<void> {
    const invitable = candidates.filter((one) => this.isInvitable(one) && hasCredit(one))
    const replies = await Promise.all(invitable.map((one) => this.send(one)))
    if (replies.length === 0) Toasts.show('已发送邀请，请耐心等待下哦')
    else if (replies.some(({ code }) => !code)) Toasts.show('已经成功发出邀请')
    else showRefusal(replies[0])
  }

  private isInvitable({ userID }: Candidate): boolean {
    return !this.waiting.has(userID) && this.cooldownPercent(userID) === undefined
  }

  private async send({ userID }: Candidate): Promise<Reply> {
    this.waiting.add(userID)
    const reply = await inviteToMyRoom(userID)
    this.waiting.delete(userID)
    if (!reply.code) this.userCool.set(userID, now() + this.pause)
    return reply
  }
}
