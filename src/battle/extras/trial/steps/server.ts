/** Steps that send a request to the server for a role. */
import { CombatApi } from '#battle/context/CombatApi'
import { cofferOfColor } from '#battle/context/player'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { heroOf, playerOf } from '#battle/extras/guide/actors'
import { itemsOf } from '#battle/extras/trial/bag'
import { command } from '#battle/extras/trial/commands'
import type { StepAction, TrialStep } from '#battle/extras/trial/TrialStep'
import { myUserId } from '#battle/link/common'
import { MathUtil } from '#common/MathUtil'
import { CMD } from '#net/CMD'

/**
 * False and undefined both mean that nothing is sent, which lets the functions below write their
 * conditions with `&&`. Any object is sent, even an empty one.
 */
type Args = object | false | undefined

/** Nothing is sent if the role doesn't exist or there are no arguments. */
function sends(oper: string, argsOf: (step: TrialStep, hero: RoleEntity) => Args): StepAction {
  return (step) => {
    const hero = heroOf(step.guideUid)
    // The role is checked first, so `argsOf` can rely on having one.
    const args = hero && argsOf(step, hero)
    if (args) command(oper, hero.ownerBattleUserId, args)
  }
}

/** For the role that the step names, or without one for all roles. */
function takeControl({ guideUid }: TrialStep, cmd: boolean): void {
  const userID = playerOf(guideUid)?.userID
  // Tests the step and not the lookup: a step that names a missing role must send nothing, and not
  // fall through to the request for all roles.
  if (guideUid === undefined) command('setClientControlByClient', myUserId(), { cmd })
  else if (userID) command('setClientControlByClient', myUserId(), { userID, cmd })
}

function doorThatIs(isOpen: boolean, { doorId }: TrialStep): Args {
  const door = CombatApi.creator.getEntity(EcsDefine.DOOR + doorId)
  // The door must be in the state that the request will change: OPEN_DOOR passes false and so
  // sends only for a closed door. A missing door gives undefined, which equals neither true nor
  // false, so nothing is sent.
  return door?.doorComp?.opened === isOpen && { doorId: door.key }
}

/**
 * Takes only the first matching item, and sends nothing if there is none. The field name is a
 * parameter because the two requests name the item's uid differently.
 */
function firstItemAs(field: string, { guideUid, itemId }: TrialStep): Args {
  const [item] = itemsOf(playerOf(guideUid), itemId)
  return item && { [field]: item.uid }
}

/**
 * CAST_SKILL turns the shown angle into the direction of the cast: a `lerpAngle` of 300 gives
 * -390, which the remainder brings to -30 degrees before the change to radians. SET_HP sends
 * nothing if the role already has that `hp`.
 */
export const serverSteps = {
  SET_CLIENT_CONTROL: (step) => takeControl(step, true),
  REMOVE_CLIENT_CONTROL: (step) => takeControl(step, false),

  CAST_SKILL: sends('cast', ({ skillId }, hero) => ({ skillId, radian: MathUtil.deg2Rad((-hero.displayComp.lerpAngle - 90) % 360) })),
  RESET_SKILL_CD: sends('resetSkillCDByClient', ({ skillId }) => ({ skillId })),
  SET_HP: sends('setHpByClient', ({ hp }, hero) => hero.attributeComp.hp !== hp && { hp }),
  ADD_STATUS_TO_SERVER: sends('applyStatusByClient', ({ statusId }) => ({ statusId })),
  RESCURE: sends('rescue', ({ targetGuideUid }, hero) => {
    const target = playerOf(targetGuideUid)
    // The rescuer needs more than 0 `hp` and the target must exist. The step names the target by
    // its guide uid, but the request carries its `heroUid`.
    return hero.attributeComp.hp > 0 && target && { targetHeroUid: target.heroUid }
  }),

  OPEN_DOOR: sends('openDoorByClient', (step) => doorThatIs(false, step)),
  CLOSE_DOOR: sends('closeDoorByClient', (step) => doorThatIs(true, step)),
  RESET_ITEM_CD: sends('resetItemCDByClient', (step) => firstItemAs('uid', step)),
  OPEN_BOX_BY_ITEM: sends('openBoxByItem', (step) => firstItemAs('itemUid', step)),
  CREATE_KEY: sends('createKeyByClient', (step) => step),
  OPEN_BOX_SERVER: sends('openBox', ({ color }) => ({ boxId: Number(cofferOfColor(color)?.key ?? 0) })),

  /** For authors of trials. Only works for game managers. */
  TEST_SEND_POINT: ({ xpos: x, ypos: y }) => CMD.instance.GMBattleFunc({ methods: 'flashPos', pos: { x, y } }),
} satisfies Record<string, StepAction>
