/** Steps that move and turn roles. */
import { CombatApi } from '#battle/context/CombatApi'
import { angleOfRadian } from '#battle/context/CombatMath'
import { cofferOfColor } from '#battle/context/player'
import { heroOf, setPresent } from '#battle/extras/guide/actors'
import type { DirectorStep } from '#battle/extras/guide/DirectorStep'
import { MathUtil } from '#common/MathUtil'
import { CMD } from '#net/CMD'
import type { Vec2 } from '#platform/util/geometry'
import { listOf } from '#tables/listOf'

/**
 * A missing coordinate counts as 0: a step with only `posX` 5 leads to (5, 0).
 */
function pointOf({ posX = 0, posY = 0 }: DirectorStep): Vec2 {
  return { x: posX, y: posY }
}

export function guideMoveToPoint(step: DirectorStep): void {
  const hero = heroOf(step.guideUid)
  // A downed hero is still moved unless the step has `floor`. `in` tests for the key, so even
  // `floor: false` counts.
  if (!hero || (hero.attributeComp.hp <= 0 && 'floor' in step)) return
  if ('reconnectPos' in step) hero.positionComp.reconnectPos = false
  hero.roleMoveComp.guideMoveToTarget(pointOf(step), 'guideHide' in step, step.speed, step.moveState, CombatApi.battleProxy.battleType)
}

/**
 * Stops the walk first, so that it doesn't carry the hero on from the new place. Then the server
 * is told, and the local position is set without waiting for an answer.
 */
export function guideFlashPoint(step: DirectorStep): void {
  const hero = heroOf(step.guideUid)
  if (!hero) return
  const pos = pointOf(step)
  if ('collision' in step) setPresent(hero, true)
  hero.roleMoveComp.stopMove()
  CMD.instance.guideHandle('setHeroPosByGuide', hero.ownerBattleUserId, { pos })
  CombatApi.sync.flashPosLocal(hero.key, pos)
  hero.positionComp.renderPosImmediately = true
}

export function guideSetRotation({ guideUid, angle }: DirectorStep): void {
  const hero = heroOf(guideUid)
  if (!hero) return
  // Turns the table's angle back by a quarter: 90 becomes 0, 0 becomes -90 degrees, and 450
  // becomes 360 and so 0.
  const radian = MathUtil.deg2Rad(((angle ?? 0) - 90) % 360)
  hero.displayComp.mustAngle = angleOfRadian(radian)
  CombatApi.link.moves.updateDir(radian, hero.key)
}

/** Puts a bot in front of a coffer and starts the script that opens it. */
export function flashCoffer({ guideId, coffer: coffers, script }: DirectorStep): void {
  // Only the first coffer of the list is used.
  const [point] = listOf(coffers)
  if (!point) return
  const guide = CombatApi.controlEntity?.guideComp
  // Stored on the controlled entity, not on the bot, and even if the bot doesn't exist.
  if (guide) guide.cofferData = point
  guideFlashPoint({ guideUid: guideId, posX: point.hxpos, posY: point.hypos })
  const bot = heroOf(guideId)
  const coffer = cofferOfColor(point.color)
  // Started after the flash, so the bot is already at the coffer's point. The script needs the
  // keys of both, so it is left out if either is missing.
  if (bot && coffer) bot.scriptComp.addScript(script, { userID: bot.ownerBattleUserId, boxId: coffer.key })
}
