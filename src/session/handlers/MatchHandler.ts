import { GameModeID } from '#common/define/enums/rooms'
import { GlobalValue } from '#common/GlobalValue'
import { BaseMyHandler } from '#net/BaseMyHandler'
import { refused } from '#net/reply'

/** After so many normal games the computer's players invite a new player, */
const GAMES_BEFORE_INVITE = 2
/** and this often. */
const INVITATIONS = 2

/** Team rooms and matches. Its routes lead to two servers and are written whole. */
export class MatchHandler extends BaseMyHandler {
  static readonly instance = new MatchHandler()

  /** Whether computer players may invite the new player now. */
  get canInviteNewPlayer(): boolean {
    const { newAIInviteTimes, recNewAIInvite } = GlobalValue.userInfo
    const games = GlobalValue.userInfo.getModeData(GameModeID.free).humanNomalCnt
    return !GlobalValue.isInBattle && games === GAMES_BEFORE_INVITE && newAIInviteTimes < INVITATIONS && recNewAIInvite < 1
  }

  triggerNewPlayerAIInvite(callback?: (code: number | undefined) => void): void {
    if (!this.canInviteNewPlayer) return
    this.sendClientRequest('WispwoldArea.matchHandler.triggerNewPlayerAIInvite', null, (reply) => {
      if (!refused(reply)) callback?.(reply.code)
    })
  }
}
