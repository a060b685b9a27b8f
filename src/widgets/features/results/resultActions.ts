/** Actions that several of the screens after a battle offer. */

import { LogId, LogType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import type { IBattleSettlement, SettlementUser } from '#common/define/settlement'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { CMD } from '#net/CMD'
import { isAccepted } from '#net/reply'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import type { LikedSettlement } from '#session/handlers/player/others'
import { ModeConfig } from '#tables/readers/ModeConfig'
import { openCard } from '#widgets/features/social/players'

/** `screen`: its name in the log. */
export function logLeaving(screen: string, { battleMode }: IBattleSettlement): void {
  const mode = ModeConfig.inst.getTypeData(battleMode, false)
  CMD.instance.operlog(LogId.Log_2304, LogType.OutBattle, [screen, `模式：${mode?.name ?? '无'}`])
}

export function exitBattle(body?: Partial<IBattleSettlement>): void {
  MVCMgr.facade.sendNotification(MainNotes.EXIT_BATTLE, body)
}

export function openProfile(user: SettlementUser | undefined, from: string = UIDefine.Settlement): void {
  if (user) openCard({ userID: String(user.userID), from, disableInvite: true })
}

/** false after a refusal, whose reason was shown. */
export function like({ userID }: SettlementUser, record: IBattleSettlement, recordID?: string | number): Promise<boolean> {
  CMD.instance.operlog(LogId.Log_2306)
  return isAccepted((answered) => PlayerHandler.instance.like(String(userID), record as LikedSettlement, recordID, answered))
}

/** The battle's model, in which the screens after a battle note who was liked; undefined once it is gone. */
export function battleModel(): { likedUserId?: string } | undefined {
  return (MVCMgr.facade.retrieveProxy('BattleProxy') ?? undefined) as { likedUserId?: string } | undefined
}
