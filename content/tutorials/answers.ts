/** What the client, as its own server, pushes in the two lessons. A user id or hero uid of 1 stands for the player. */
import { RoleType } from '#common/define/Enums'
import { humanLesson, Skill, Status } from './cast'

/**
 * The key is a name and the number of what it concerns, such as `BATTLE_OPEN_BOX_SPEED_10001`; the
 * value is what is pushed with it.
 */
type Rows = Record<string, object>

/**
 * A `heroUid` is 999 more than the `guideUid`: 1000 for the player, 1001 for the mate, 1005 for
 * the ghost.
 */
const { me, mate, ghost, keyBox, coffer, itemBox, key, torch } = humanLesson
const MINE = { userID: 1, heroUid: 1 }
/** Stands for the hero's own place. */
const AT_FEET = { x: -1, y: -1 }
/**
 * The blow's damage equals it, so one hit downs the mate; the rescue gives back half, 300.
 */
const FULL_HP = 600

/**
 * Progress is reckoned from 0 to 100, so 3 seconds make a speed of about 33.3 and 6 seconds about
 * 16.7. Zero seconds would give Infinity.
 */
const opensIn = (boxId: number, seconds: number) => ({ heroUid: me.heroUid, boxId, progress: 0, speed: 100 / seconds })

/**
 * What a box holds appears at the player's feet first; a second row, under the uid of the thing,
 * puts it into a bag. The key is taken away under the coffer's number instead:
 * `BATTLE_HERO_REMOVE_ITEM_10002` carries uid 20001.
 */
const boxes: Rows = {
  [`BATTLE_OPEN_BOX_SPEED_${keyBox.boxId}`]: opensIn(keyBox.boxId, 3),
  [`BATTLE_BRO_ITEM_APPEAR_${keyBox.boxId}`]: { ...key, pos: AT_FEET },
  [`BATTLE_HERO_ADD_ITEM_${key.uid}`]: { bag: 'key', index: 0, item: key },
  [`BATTLE_OPEN_BOX_SPEED_${coffer.boxId}`]: { ...opensIn(coffer.boxId, 6), itemUid: key.uid },
  [`BATTLE_HERO_REMOVE_ITEM_${coffer.boxId}`]: { userID: 1, uid: key.uid },
  [`BATTLE_OPEN_BOX_SPEED_${itemBox.boxId}`]: opensIn(itemBox.boxId, 3),
  [`BATTLE_BRO_ITEM_APPEAR_${itemBox.boxId}`]: { ...torch, pos: AT_FEET },
  [`BATTLE_HERO_ADD_ITEM_${torch.uid}`]: { bag: 'item', index: 0, item: { ...torch, useCnt: 1 } },
}

const blow = { heroUid: ghost.heroUid, userID: ghost.guideUid, skillId: Skill.attack }
const rescue = { heroUid: me.heroUid, targetHeroUid: mate.heroUid }

/**
 * Rows of the blow end in the skill's number, 2010, those of the rescue in the mate's `heroUid`,
 * 1001.
 */
const ambush: Rows = {
  [`BATTLE_PREPARE_CAST_${Skill.attack}`]: { ...blow, mySelf: 1 },
  [`BATTLE_CAST_${Skill.attack}`]: { ...blow, clientData: {} },
  [`BATTLE_ATTACK_${Skill.attack}`]: { ...blow, targetUid: mate.heroUid, damage: FULL_HP, damageType: 1 },
  [`BATTLE_ATTRIBS_UPDATE_HP_${Skill.attack}`]: { heroUid: mate.heroUid, hp: 0 },
  [`BATTLE_OVER_CAST_${Skill.attack}`]: blow,
  [`BATTLE_BRO_RESCUE_START_${mate.heroUid}`]: rescue,
  [`BATTLE_BRO_REVIVE_${mate.heroUid}`]: { heroUid: mate.heroUid, beRescueCount: 1, hp: FULL_HP / 2 },
  [`BATTLE_BRO_RESCUE_FINISH_${mate.heroUid}`]: rescue,
}

/**
 * `itemId` takes the `cid`, 806, which also ends the ids of the rows below; `itemUid` takes the
 * `uid`, 20005.
 */
const use = { userID: 1, heroUid: me.heroUid, itemId: torch.cid, itemUid: torch.uid }

/** What happens when the light hits; past the ghost it does nothing. */
const dazzling: Rows = {
  [`BATTLE_BEGIN_ITEM_ENERGY_STORAGE_${torch.cid}`]: use,
  [`BATTLE_CANCEL_ITEM_ENERGY_STORAGE_${torch.cid}`]: use,
  [`BATTLE_USE_ITEM_${torch.cid}`]: use,
  [`BATTLE_HERO_UPDATE_USE_ITEM_${torch.cid}`]: { uid: torch.uid },
  [`BATTLE_HERO_REMOVE_ITEM_${torch.cid}`]: { userID: 1, uid: torch.uid },
  [`BATTLE_FINISHENERGY_ADD_STATUS_${torch.cid}`]: {
    heroUid: me.heroUid,
    targetUid: ghost.heroUid,
    statusId: Status.dazzled,
    params: { applyTime: 0, endTime: 0, dtime: 3000, isClientRemove: true },
  },
}

const own = (skillId: number, more?: object) => ({ ...MINE, skillId, ...more })
/**
 * `more` lands beside `params`, not inside it, so the times and the speed in there are the same
 * for each status.
 */
const status = (statusId: number, more?: object): Rows => ({
  [`BATTLE_ADD_STATUS_${statusId}`]: { ...MINE, targetUid: 1, statusId, params: { applyTime: 0, endTime: 0, keepTime: 6000, speed: 1000 }, ...more },
  [`BATTLE_CLEAR_STATUS_${statusId}`]: { ...MINE, statusId },
})

const hunting: Rows = {
  [`BATTLE_CAST_${Skill.attack}`]: own(Skill.attack, { attack: 1, clientData: {} }),
  [`BATTLE_SKILL_HIT_TRAGET_RESULT_${Skill.attack}`]: own(Skill.attack, { targetHeroUids: [] }),
  [`BATTLE_OVER_CAST_${Skill.attack}`]: own(Skill.attack),
  [`BATTLE_JUDG_CAST_${Skill.kill}`]: own(Skill.kill),
}

/** Sent as a preparation, so that the cast lasts until the ghost has arrived. */
const dashing: Rows = {
  [`BATTLE_PREPARE_CAST_${Skill.dash}`]: own(Skill.dash, { mySelf: 1 }),
  [`BATTLE_CAST_${Skill.dash}`]: own(Skill.dash, { clientData: {} }),
  [`BATTLE_CAST_ADD_STATUS_${Skill.dash}`]: { list: [Status.dashing] },
  [`BATTLE_CAST_CLEAR_STATUS_${Skill.dash}`]: { list: [Status.dashing] },
  [`BATTLE_OVER_CAST_${Skill.dash}`]: own(Skill.dash),
  ...status(Status.dashing, { speed: 1000 }),
}

/** The second stage begins by a tap, by an attack, or when the time is over. */
const stalking: Rows = {
  [`BATTLE_CAST_${Skill.stealth}`]: own(Skill.stealth, { status: 1, nextUseEndTime: 0, updateSoul: 1 }),
  [`BATTLE_ATTRIBS_UPDATE_SOUL_${Skill.stealth}`]: MINE,
  [`BATTLE_CAST_ADD_STATUS_${Skill.stealth}`]: { list: [Status.unseen] },
  [`BATTLE_CAST_ATTACK_BREAK_${Skill.stealth}`]: {},
  [`BATTLE_UPDATE_SKILL_STATUS_${Skill.stealth}`]: own(Skill.stealth, { status: 0, nextUseEndTime: 0, cdEndTime: -1 }),
  [`BATTLE_CAST_${Skill.appear}`]: own(Skill.appear),
  [`BATTLE_CAST_CLEAR_STATUS_${Skill.appear}`]: { list: [Status.unseen] },
  [`BATTLE_OVER_CAST_${Skill.appear}`]: own(Skill.appear),
  ...status(Status.unseen),
}

/**
 * `guideType` is needed besides the id: `BATTLE_CAST_2010` is the ghost's blow at the mate in one
 * lesson and the player's own attack in the other.
 */
const rowsFor = (guideType: RoleType, rows: Rows) => Object.entries(rows).map(([id, arg]) => ({ id, guideType, arg }))

/**
 * Within a lesson the sets are merged by key, and a later row would silently replace an earlier
 * one with the same id. Stealth and the status `unseen` share the number 308101; only the names
 * before it keep their rows apart.
 */
export const answers = [...rowsFor(RoleType.HUMAN, { ...boxes, ...ambush, ...dazzling }), ...rowsFor(RoleType.GHOST, { ...hunting, ...dashing, ...stalking })]
