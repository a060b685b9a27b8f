/** Helpers for code that depends on the local player: checks, toasts, logs and the HUD's events. */
import type { StatusComp } from '#battle/comps/StatusComp'
import { CombatApi } from '#battle/context/CombatApi'
import type { Id } from '#battle/define/snapshot'
import type { CoreEntity, EntityWith } from '#battle/ecs/CoreEntity'
import type { LogId } from '#common/define/Enums'
import { LogType } from '#common/define/Enums'
import { StatusDefine } from '#common/define/StatusDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { isMe } from '#common/users'
import { LocalEventDispatcher } from '#framework/LocalEventDispatcher'
import { Toasts } from '#framework/ui/Toasts'
import { CMD } from '#net/CMD'
import { Tagged } from '#platform/ui/text/Tagged'

const GHOST_HIDING_RULES = [StatusDefine.STATUS_TYPE_SKILL_YIRONG, StatusDefine.STATUS_TYPE_VISIBLE, StatusDefine.STATUS_TYPE_VISIBLE_CAMP]

export type Coffer = EntityWith<'boxComp'>

/** Whether the player steers the hero of that key. A role that the hero has summoned doesn't count. */
export function checkIsMyControlHero(key: Id | null | undefined): boolean {
  const hero = CombatApi.controlEntity
  return !GlobalValue.isAudience && hero?.key === String(key) && isMe(hero.ownerBattleUserId) && !hero.attributeComp?.onwerHeroUid
}

/** Whether the player is in the battle, isn't eliminated, and steers this hero. */
export function isPlaying(hero: CoreEntity | null = CombatApi.viewEntity): boolean {
  return checkIsMyControlHero(hero?.key) && CombatApi.battleProxy.getMyRoleInfo()?.isOver === false
}

/** Whether the screen shows this player's view: that of the local player, or of the one who is watched. */
export function isViewedUser(userId: Id | null | undefined): boolean {
  return String(userId) === CombatApi.viewEntity?.ownerBattleUserId
}

export function hasRule(role: CoreEntity | null | undefined, rule: string): boolean {
  return role?.statusComp?.hasClientRuleType(rule) ?? false
}

/** Whether the ghost with these statuses is disguised or invisible. */
export function checkGhostHide(statuses: StatusComp | null | undefined): boolean {
  if (statuses) for (const rule of GHOST_HIDING_RULES) if (statuses.hasClientRuleType(rule)) return true
  return false
}

/** Shows the reason to the player, if there is one. It may have tags, so it must never quote a player. Always returns false. */
export function refuse(reason?: string | false, font?: string): false {
  if (reason) Toasts.show(Tagged.of(reason), font)
  return false
}

export function logAction(id: LogId, ...args: unknown[]): void {
  CMD.instance.operlog(id, LogType.InBattle, args)
}

/** Events between the widgets and scripts of the HUD. */
export function hudBus(): LocalEventDispatcher {
  return LocalEventDispatcher.getInst(UIDefine.BattleModule)
}

/** All coffers, in the order of their creation. */
export function allCoffers(): Coffer[] {
  const coffers = CombatApi.battleProxy.getCofferboxIdList().map((boxId) => CombatApi.creator.getEntity(boxId))
  return coffers.filter((coffer): coffer is Coffer => coffer?.boxComp !== undefined)
}

export function cofferOfColor(color: Id | undefined): Coffer | undefined {
  return allCoffers().find(({ boxComp }) => boxComp.color === Number(color))
}
