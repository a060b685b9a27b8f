/** Steps that move and turn roles. */
import { CombatApi } from '#battle/context/CombatApi'
import { MoveState } from '#battle/define/BattleEnums'
import { EcsDefine } from '#battle/define/EcsDefine'
import { heroOf } from '#battle/extras/guide/actors'
import { guideSetRotation } from '#battle/extras/guide/director/places'
import { teleport } from '#battle/extras/trial/commands'
import type { StepAction, TrialStep } from '#battle/extras/trial/TrialStep'

/** Stops the role by a walk to its present place. The arrival is announced as for other walks. */
export function stopWalk({ guideUid }: TrialStep): void {
  const hero = heroOf(guideUid)
  // The target is the role's own position component and the speed is 0, so the walk has no
  // distance to cover. Without a role nothing happens.
  hero?.roleMoveComp.guideMoveToTarget(hero.positionComp, false, 0, MoveState.Moving, CombatApi.battleProxy.battleType)
}

/**
 * Stops the move in two places, through the link and on the controlled entity. The second call is
 * skipped while there is no such entity or it has no move component.
 */
export function stopPlayer(): void {
  CombatApi.link.moves.stopMove()
  CombatApi.controlEntity?.roleMoveComp?.stopMove()
}

export const moveSteps = {
  MOVE_TO_POINT(step, { run }) {
    const { guideUid, posX: x = 0, posY: y = 0, speed, moveState } = step
    const hero = heroOf(guideUid)
    if (!hero) return
    // Each arrival takes one entry off this list, and a step waiting for arrivals ends when it is
    // empty. The role is entered before its walk begins, so that even an immediate arrival finds
    // it. A role entered twice must arrive twice.
    if ('add' in step) run.pointGuideList.push(hero.guideUid)
    if ('reconnectPos' in step) hero.positionComp.reconnectPos = false
    hero.roleMoveComp.setRadian(Number.NaN)
    // As with `add` and `reconnectPos`, only the presence of `guideHide` matters, not its value. A
    // missing `speed` or `moveState` is passed on as undefined.
    hero.roleMoveComp.guideMoveToTarget({ x, y }, 'guideHide' in step, speed, moveState, CombatApi.battleProxy.battleType)
  },
  STOP_MOVE_POINT: stopWalk,
  GUIDE_STOP_MOVE: stopPlayer,
  ON_CHECK_MOVE: () => CombatApi.hud(EcsDefine.HUD_MOVE_CONTROL_UI)?.restOnTouchBegin(),
  SER_ROTATION: ({ guideUid, angle }) => guideSetRotation({ guideUid, angle }),
  FLASH_POINT({ guideUid, posX: x = 0, posY: y = 0 }) {
    const hero = heroOf(guideUid)
    // Unlike MOVE_TO_POINT, this doesn't enter the role in `pointGuideList`, so no waiting step is
    // held up by it.
    if (hero) teleport(hero, { x, y })
  },
} satisfies Record<string, StepAction>
