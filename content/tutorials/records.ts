/** The battles of the two lessons as they begin, in the form of a server's snapshot. */

import type { BattleData, HeroEntry, UserEntry } from '#battle/define/snapshot'
import { GameModeID, RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { rowsOf } from '#content/tables/rowsOf'
import { ContentError } from '#content/ui/kit/ContentError'
import type { Vec2 } from '#platform/util/geometry'
import type { Actor } from './cast'
import { ghostLesson, humanLesson, offStage, Skill } from './cast'

/** Rows of the box table. */
const [COFFER, KEY_BOX, ITEM_BOX] = [1, 2, 3]
const LOADING = 2
const ATTRIBS = { hp: 600, maxHp: 600, oxygen: 100, maxOxygen: 100, itemScope: 150, boxScope: 150, scaling: 1 }

/**
 * An element of 0 makes a ghost, any other a human. The user and the hero entry both ask here, for
 * the camp as well as for the role type, so the two lists can't disagree.
 */
const campOf = ({ element }: Actor) => (element ? RoleType.HUMAN : RoleType.GHOST)
/**
 * Role 108 gives skin 10801.
 */
const skinOf = ({ roleId }: Actor) => 100 * roleId + 1

/**
 * Only the actor with guideUid 1, the player, gets AIType 0; the others get 1. A human starts with
 * two empty key slots and four empty item slots, a ghost with no key slot and one item slot.
 */
function user(actor: Actor): UserEntry {
  const { guideUid, heroUid, element, name, roleId } = actor
  return {
    userID: guideUid,
    uid: String(guideUid),
    userName: name,
    avatar: '',
    guideUid,
    heroUid,
    fiveElemId: element,
    camp: campOf(actor),
    roleType: campOf(actor),
    AIType: Number(guideUid !== 1),
    isAiTakeOver: 0,
    isOver: 0,
    killNum: 0,
    openItemBoxCnt: 0,
    openSafeBoxCnt: 0,
    rescues: [],
    knowFiveElemIdUserList: [],
    knowColorList: [],
    evaluate: {},
    battleTasks: [],
    useCustomize: {},
    agoraToken: '',
    keyList: element ? [null, null] : [],
    itemList: element ? [null, null, null, null] : [null],
    useRoleInfo: { roleId, skinId: skinOf(actor) },
  }
}

/** The client reads the speeds of heroes that it moves itself from the role's row, so they are not in the record. */
function hero(actor: Actor, pos: Vec2): HeroEntry {
  const { guideUid, heroUid, element, roleId } = actor
  const role = rowsOf('role').find(({ id }) => id === roleId)
  if (!role) throw new ContentError(`content/tutorials/cast.ts: there is no role ${roleId}`)
  const { power = 0, fanScope, centerScope, viewRangeAngle } = role
  // Having the stealth skill decides two things together: the hero starts with 2 of 2 soul, and
  // the appear skill is added to his list. Other roles get 0 of 0.
  const hasStages = role.skills.includes(Skill.stealth)
  const soul = hasStages ? 2 : 0
  // The normal attack may be one id, several or none; flat() turns all three into plain ids, and
  // an empty array leaves nothing behind.
  const skillIds: number[] = [...role.skills, role.norAttack ?? [], hasStages ? Skill.appear : []].flat()
  // Half of the table's distance: 300 becomes 150. A skill without a row or without a distance
  // gets 0, while a missing role stops the lesson with an error above.
  const reach = (skillId: number) => (rowsOf('skill').find(({ id }) => id === skillId)?.distance ?? 0) / 2
  return {
    uid: heroUid,
    userID: guideUid,
    guideUid,
    roleId,
    skinId: skinOf(actor),
    roleType: campOf(actor),
    camp: campOf(actor),
    FiveElements: element,
    heroType: 'Hero',
    pos,
    dir: 0,
    moveState: 0,
    clientMove: 1,
    isOver: 0,
    beRescueCount: 0,
    status: [],
    useCustomize: {},
    attribs: { ...ATTRIBS, power, maxPower: power, soul, maxSoul: soul, fanScope, centerScope, viewRangeAngle, dangerWarning: element ? 500 : 0 },
    skills: skillIds.map((skillId) => ({ skillId, status: 0, startTime: 0, cdEndTime: 0, remainTimes: -1, distance: reach(skillId) })),
  }
}

/**
 * Users and heroes are listed in the same order, the player first. Only he stands at a place of
 * the lesson; the others begin off stage, until a step puts them on the map.
 */
function record(battleType: number, mapId: number, me: Actor, start: Vec2, others: Actor[], boxList: BattleData['boxList']): BattleData {
  return {
    battleID: 1,
    battleType,
    mapId,
    mode: GameModeID.free,
    battleStatus: LOADING,
    startTime: 1,
    frameId: 0,
    voiceID: '',
    weather: 0,
    audienceNum: 0,
    userList: [me, ...others].map(user),
    heroList: [hero(me, start), ...others.map((other) => hero(other, offStage(other)))],
    boxList,
    itemList: [],
    doorList: [],
    effectList: [],
    sceneList: [],
    audienceList: [],
    commentatorList: [],
  }
}

/**
 * Spread first into each box, so a box's own fields win over these. The spread doesn't copy
 * openerIds: boxes without a list of their own share this one, so replace it rather than push to
 * it.
 */
const shut = { color: 0, openedCount: 0, openerIds: [] }

export function humanRecord(): BattleData {
  const { me, mate, others, ghost, start, keyBox, itemBox, coffer } = humanLesson
  // The coffer has one stage left, so that the lesson shows how it becomes full.
  const boxes = [
    { ...shut, ...keyBox, cid: KEY_BOX },
    { ...shut, ...itemBox, cid: ITEM_BOX },
    { ...shut, ...coffer, cid: COFFER, openedCount: 2 },
  ]
  return record(TypeDefine.BATTLE_TYPE_GUIDEHUMAN, 2, me, start, [mate, ...others, ghost], boxes)
}

/**
 * Unlike the human lesson's coffer, this one gets no openedCount after the spread, so it starts at
 * 0 unless the lesson's coffer brings its own.
 */
export function ghostRecord(): BattleData {
  const { me, metal, wood, others, start, coffer } = ghostLesson
  return record(TypeDefine.BATTLE_TYPE_GUIDEGHOST, 3, me, start, [metal, wood, ...others], [{ ...shut, ...coffer, cid: COFFER }])
}
