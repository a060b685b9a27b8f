/** Conversations in several steps, for the player whose role has the script. */

import type { AttributeComp } from '#battle/comps/AttributeComp'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { registerScripts } from '#battle/context/ScriptDefine'
import { EntitySubType, EntityType } from '#battle/define/EntityType'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import type { Step } from '#battle/scripts/voices/Steps'
import { Steps } from '#battle/scripts/voices/Steps'
import type { VoiceStep } from '#battle/scripts/voices/Voice_base'
import { randomListValue, Voice_base } from '#battle/scripts/voices/Voice_base'
import { RoleType } from '#common/define/Enums'

/**
 * A key may be absent from the param, so the plans read steps through `?.` and pass undefined ones
 * on.
 */
type Param = Partial<Record<'step1' | 'step2' | 'step3' | 'step4' | 'stepfloor', VoiceStep>>

/** Types of minimap signals. */
const [RED_WARNING, BLUE_HINT] = [1, 3]
/**
 * Replaces the delay of step 4 in `Voice_1008`, whose own `time` is not read there.
 */
const AFTERTHOUGHT_MS = 1000

const isStanding = ({ hp }: AttributeComp) => hp > 0
/**
 * Both limits are strict: 40 of 100 is hurt, but 0 of 100 and 100 of 100 are not.
 */
const isHurt = ({ hp, maxHp }: AttributeComp) => hp > 0 && hp < maxHp
/**
 * An absent role, or one without attributes, gives false, so false here doesn't prove that
 * somebody is standing.
 */
const isDown = (role: { attributeComp?: AttributeComp } | undefined) => !!role?.attributeComp && role.attributeComp.hp <= 0
const userOf = (hero: RoleEntity | undefined) => hero?.ownerBattleUserId

/** Steps that begin at the same time, after `first`. */
function following(first: Steps, ...steps: Step[]): Steps[] {
  // `needs` comes after the spread, so it replaces any condition that the step already had.
  // Separate tracks keep these steps from waiting for each other.
  return [first, ...steps.map((step) => new Steps({ ...step, needs: () => first.isDone }))]
}

export class Voice_1001 extends Voice_base<Param> {
  protected plan(): Steps[] {
    const { step1, step2, step3, step4 } = this.m_pParam
    return following(
      new Steps(this.wholeLine(step1), this.wholeLine(step2)),
      this.after(step3, () => this.playSound(step3?.soundList?.[0])),
      this.barrage(step4, () => this.userAt(1)),
    )
  }
}

/**
 * The first line is awaited to its end but the second is only started, so the script can end while
 * the second still sounds.
 */
export class Voice_1002 extends Voice_base<Param> {
  protected plan(): Steps[] {
    return [new Steps(this.wholeLine(this.m_pParam.step1), this.line(this.m_pParam.step2))]
  }
}

/** A conversation, and a separate line at the same time. The script ends with the conversation, even if the line hasn't been played. */
abstract class TalkWithSeparateLine extends Voice_base<Param> {
  /**
   * Index 1 must be the talk, so `plan` in a subclass has to return the separate line first and
   * the talk second.
   */
  protected override isFinished(tracks: readonly Steps[]): boolean {
    return tracks[1].isDone
  }
}

/** Teammates react to falls. */
export class Voice_1003 extends TalkWithSeparateLine {
  protected plan(): Steps[] {
    const { step1, stepfloor, step2, step3, step4 } = this.m_pParam
    // An absent teammate is not down, so the step waits for him; one who is present but down makes
    // the talk go on without it.
    const saidBy = (index: number, step: Step): Step => ({ ...step, needs: () => !!this.teammate(index), skips: () => isDown(this.teammate(index)) })
    // Speakers are looked up by callbacks, so they fit the state of that moment. With teammates 0
    // and 2 of four down, 0 calls for help, step 2 is left out, 1 says step 3 and 3 says step 4.
    // If just one is standing, he says both.
    const talk = new Steps(
      { ...this.barrage(stepfloor, () => userOf(this.teammates(({ hp, isDie }) => hp <= 0 && !isDie)[0])), skips: () => isDown(this.m_pEntity) },
      saidBy(2, this.wholeLine(step2)),
      this.barrage(step3, () => userOf(this.teammates(isStanding)[0])),
      this.barrage(step4, () => userOf(this.teammates(isStanding).at(-1))),
    )
    return [new Steps(saidBy(0, this.line(step1))), talk]
  }
}

/** Three lines, and a signal at the ghost. */
export class Voice_1004 extends Voice_base<Param> {
  protected plan(): Steps[] {
    const { step1, step2, step3, step4 } = this.m_pParam
    // The ghost is looked up inside the callback, when the signal is due, not when the plan is
    // made.
    const signal = this.after(step4, () => this.signal(this.teammate(0), RED_WARNING, this.m_pCreator.getEntitysBysubType(EntitySubType.Ghost)[0]))
    // One track for each step, so a line that is late or still playing holds up neither the others
    // nor the signal.
    return [this.line(step1), this.line(step2), this.line(step3), signal].map((step) => new Steps(step))
  }
}

export class Voice_1005 extends TalkWithSeparateLine {
  protected plan(): Steps[] {
    const { step1, step2, step3 } = this.m_pParam
    return [new Steps(this.line(step1)), new Steps(this.wholeLine(step2), this.line(step3))]
  }
}

/** A hurt teammate asks for a healing item, and another one shows where one is. */
export class Voice_1006 extends Voice_base<Param> {
  /** The user who has asked. */
  private hurtOne: string | undefined

  protected plan(): Steps[] {
    const { step1, step2, step3 } = this.m_pParam
    // Must run after `askForRemedy` has set `hurtOne`, which `following` ensures; with `hurtOne`
    // still undefined, the asker would count as another.
    const isAnotherHurt = () => this.teammates(isHurt).some((hero) => userOf(hero) !== this.hurtOne)
    return following(
      new Steps(this.after(step1, () => this.askForRemedy(step1))),
      this.after(step2, () => this.playSound(isAnotherHurt() ? randomListValue(step2?.soundList) : step2?.soundId)),
      this.barrage(step3, () => this.userAt(2)),
    )
  }

  private askForRemedy(step: VoiceStep | undefined): void {
    const asker = userOf(this.teammates(isHurt)[0])
    // With nobody hurt, the user at place 0 is noted for the later comparisons, while `say` below
    // still gets undefined.
    this.hurtOne = asker ?? this.userAt(0)
    this.say(randomListValue(step?.descList), asker)

    const items = this.m_pCreator.getEntitysByType(EntityType.Item)
    // Without an `itemList` nothing matches, and the request then stays unanswered.
    const remedy = items.find(({ itemComp: item }) => item && item.color <= 0 && step?.itemList?.includes(item.typeData.id))
    if (!remedy) return
    // The first teammate at full health helps, otherwise the last who didn't ask. With 40, 70 and
    // 90 of 100, the first asks and the third helps.
    const helper = this.teammates(({ hp, maxHp }) => hp === maxHp)[0] ?? this.teammates(({ entity }) => entity.ownerBattleUserId !== this.hurtOne).at(-1)
    // Place 0 matters only if there is no helper, because a given user takes precedence over the
    // place.
    this.showBarrage(step?.descStr, 0, userOf(helper))
    this.signal(helper, BLUE_HINT, remedy)
  }
}

/**
 * The param is itself one step, not a record of steps as for the other scripts here.
 */
export class Voice_1007 extends Voice_base<VoiceStep> {
  protected plan(): Steps[] {
    const steps = new Steps(this.after(this.m_pParam, () => this.playSound(this.m_pParam.soundId)))
    // The delay is chosen now, so that it begins with the first update.
    steps.update(0)
    return [steps]
  }
}

/** Two lines, then two texts by one teammate. */
export class Voice_1008 extends Voice_base<Param> {
  protected plan(): Steps[] {
    const { step1, step2, step3, step4 } = this.m_pParam
    // Chosen when the remark is due and kept for the afterthought, so both texts have the same
    // speaker even if his health changes in between.
    let speaker: string | undefined
    const remark = this.after(step3, () => {
      speaker = userOf(this.teammates(({ hp }) => hp !== 0)[0])
      this.say(step3?.descStr, speaker)
    })
    const afterthought = { delayMs: () => AFTERTHOUGHT_MS, act: () => this.say(step4?.descStr, speaker) }
    return [new Steps(this.line(step1), this.line(step2), remark, afterthought)]
  }
}

/** Begins when the ghost has left a downed human. */
export class Voice_1009 extends Voice_base<Param> {
  protected plan(): Steps[] {
    const { step1, step2, step3 } = this.m_pParam
    // The overrides must follow the spread: the line drops its own delay and waits for the
    // condition instead. Without a `distance`, being apart at all is enough.
    const call = { ...this.wholeLine(step1), delayMs: undefined, needs: () => isGhostAway(step1?.distance ?? 0) }
    return [new Steps(call, this.wholeLine(step2), this.line(step3))]
  }
}

function isGhostAway(squaredDistance: number): boolean {
  let downed: RoleEntity | undefined
  let ghost: RoleEntity | undefined
  // `??=` keeps the first match in the order of the roles, so only one downed human is measured,
  // even if several are down. Roles that are over are passed over.
  for (const { userID, roleType, isOver } of CombatApi.battleProxy.roles) {
    const hero = isOver ? undefined : CombatApi.creator.getHeroEntityByUserId(userID)
    if (roleType === RoleType.GHOST) ghost ??= hero
    else if (roleType === RoleType.HUMAN && isDown(hero)) downed ??= hero
  }
  // False until both have been found, and also at exactly the limit, so the call keeps waiting.
  return !!downed && !!ghost && CombatMath.getDistance(downed.positionComp, ghost.positionComp) > squaredDistance
}

// The shorthand makes each class name the registered name, so renaming a class also changes the
// name by which its script is created.
registerScripts({ Voice_1001, Voice_1002, Voice_1003, Voice_1004, Voice_1005, Voice_1006, Voice_1007, Voice_1008, Voice_1009 })
