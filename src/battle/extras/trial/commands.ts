/** A trial's requests to the server. */
import { CombatApi } from '#battle/context/CombatApi'
import type { TrialResult } from '#battle/define/ATGuideDefine'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { myUserId } from '#battle/link/common'
import { CallBackVo } from '#common/CallBackVo'
import { Toasts } from '#framework/ui/Toasts'
import { CMD } from '#net/CMD'
import type { Reply } from '#net/reply'
import type { Vec2 } from '#platform/util/geometry'

/** `oper` is applied to the hero of that user. */
export function command(oper: string, userID: string, args: object, answered?: (reply: Reply) => void): void {
  CMD.instance.ATHandle(oper, userID, args, answered && new CallBackVo(CombatApi.scope.guard(answered)))
}

export function reportResult(res: TrialResult, accepted?: () => void, refused?: () => void): void {
  command('combatResult', myUserId(), { res }, ({ code, errMsg }) => {
    if (code && errMsg) Toasts.show(errMsg)
    if (code) refused?.()
    else accepted?.()
  })
}

/** Moves the hero, also on this client, because the server sends no push for it. */
export function teleport(hero: CoreEntity, pos: Vec2, answered?: (reply: Reply) => void): void {
  command('setHeroPosByClient', hero.ownerBattleUserId, { pos }, answered)
  CombatApi.sync.flashPosLocal(hero.key, pos)
}

export function isLinkDown(): boolean {
  return CMD.instance.getBattlePomelo()?.isConnected() === false
}
