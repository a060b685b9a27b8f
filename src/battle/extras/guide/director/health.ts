/** Steps that change statuses and hit points. */
import { StatusComp } from '#battle/comps/StatusComp'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { heroesOf, heroOf, playerOf } from '#battle/extras/guide/actors'
import type { DirectorStep } from '#battle/extras/guide/DirectorStep'
import { ON } from '#battle/extras/guide/DirectorStep'
import { REFUSED } from '#battle/link/common'
import { CallBackVo } from '#common/CallBackVo'
import { CMD } from '#net/CMD'
import type { Reply } from '#net/reply'

/**
 * Asks the server only if the hero's present state differs from the wanted one, so a repeated step
 * sends nothing.
 */
function requestStatus(hero: RoleEntity, statusId: number, isWanted: boolean): void {
  if (hero.statusComp.hasStatus(statusId) === isWanted) return
  CMD.instance.guideHandle(isWanted ? 'applyStatusByGuide' : 'clearStatusByGuide', hero.ownerBattleUserId, { statusId })
}

export function doStatusToServer({ guideId, statusId, add }: DirectorStep): void {
  const hero = heroOf(guideId)
  // A status id of 0 counts as missing. Without `add`, the status is cleared.
  if (hero && statusId) requestStatus(hero, statusId, add === ON)
}

export function addStatusToPlayers({ list, statusId }: DirectorStep): void {
  if (statusId) for (const hero of heroesOf(list)) requestStatus(hero, statusId, true)
}

/** Adds a status on this client only, unless the hero has it already. */
export function guideStatus({ guideId, statusId, status_type }: DirectorStep): void {
  const statuses = heroOf(guideId)?.statusComp
  if (!statuses || !statusId) return
  // There are three cases: anything but `ON` removes the status, a missing one is added, and one
  // that is present and already applied is set back to the `APPLY` step.
  if (status_type !== ON) statuses.removeStatus(statusId)
  else if (!statuses.hasStatus(statusId)) statuses.addStatus(statusId)
  else if (statuses.getBuff(statusId)?.isApplied) statuses.updateStatus(statusId).step = StatusComp.APPLY
}

/** Shown at once, and undone if the server refuses. */
export function guideSetHp({ guideUid, hp }: DirectorStep): void {
  const hero = heroOf(guideUid)
  // An `hp` of 0 is a valid value, so only undefined is skipped. Nothing is sent if the hero has
  // these hit points already.
  if (!hero || hp === undefined || hero.attributeComp.hp === hp) return
  const { attributeComp: attributes, ownerBattleUserId: userId } = hero
  // Has to be read before the new value is written. From 80 to 50, a refusal puts 80 back.
  const before = attributes.hp
  attributes.hp = hp
  // The reply can arrive late, so the callback is tied to the battle's scope.
  const answered = CombatApi.scope.guard(({ code }: Reply) => {
    if (code === REFUSED) attributes.hp = before
  })
  CMD.instance.guideHandle('setHpByGuide', userId, { hp }, new CallBackVo(answered))
}

export function guideKillPlayer({ guideUid }: DirectorStep): void {
  // Looked up apart from the hero, because a player may have no hero entity. The game over is then
  // still reported.
  const player = playerOf(guideUid)
  const attributes = heroOf(guideUid)?.attributeComp
  if (attributes) {
    // The rescue count is at its maximum before the hit points drop to 0, so the hero is never at
    // 0 with rescues left.
    attributes.beRescueCount = CombatDefine.MAX_RESUE_COUNT
    attributes.hp = 0
  }
  if (player) CombatApi.link.ending.doBattleUserGameOver({ userID: player.userID })
}
