/** A match's state in the client's format. Pushes that create something have the same entries. */
import { MoveState } from '#battle/define/BattleEnums'
import type { CreateEffectPush } from '#battle/define/pushes'
import type {
  BagEntry,
  BattleData,
  BoxEntry,
  DoorEntry,
  EffectEntry,
  ElementEntry,
  GroundItemEntry,
  HeroEntry,
  MoveInfo,
  SkillEntry,
  StatusParams,
  UserEntry,
} from '#battle/define/snapshot'
import { GameModeID, RECOMMEND_TYPE, RoleType } from '#common/define/Enums'
import type { Body } from '#server/answers'
import type { Match } from '#server/battle/Match'
import { speedsOf } from '#server/battle/rules/conditions'
import { isPractice } from '#server/battle/seating'
import type { Box, Cause, Door, GroundItem, Hero, Item, Move, PlacedEffect, SceneElement, Seat, Skill, Status } from '#server/battle/state'
import { HERO, ITEMS } from '#server/battle/tuning'
import { VOICE_TOKEN } from '#server/cards'
import { NOTABLE_STREAK } from '#server/tv/liveBattles'

/** All lists are there, also the empty ones. */
export type Snapshot = BattleData & Required<Pick<BattleData, 'boxList' | 'itemList' | 'doorList' | 'effectList' | 'sceneList'>>

const DOUBLE = 1

/**
 * `heroEntry` has to name every other field of `HeroEntry`, even where the value may be undefined,
 * as with `moveInfo` for a hero who stands still.
 */
type UnusedOfHeroes = 'parcloses' | 'centerScope' | 'tragetUserId' | 'guideUid' | 'crowStatus' | 'touchDistance'
type UnusedOfElements = 'effectId' | 'flyFlag' | 'createFrameId' | 'dialogueInfo'

/** All fields that a client reads, except those that this server has no use for. So the compiler names the ones that have been forgotten. */
type Whole<Entry, Unused extends keyof Entry = never> = { [Field in keyof Required<Omit<Entry, Unused>>]: Omit<Entry, Unused>[Field] }

/** The snapshot shares no objects with the match's state, which goes on changing. Some things only `viewer` knows. */
export function snapshotOf(match: Match, viewer?: Seat): Snapshot {
  const { plan, mode, startTime } = match
  // While `startTime` is still empty, `endTime` takes over that empty value. After that, the
  // mode's length serves as a battle time, since those count from the start. The mode's own fields
  // are spread last and so win over the ones above.
  return {
    battleID: plan.battleID,
    battleType: plan.battleType,
    mode: plan.mode,
    mapId: plan.mapId,
    battleStatus: match.status,
    startTime,
    endTime: startTime && match.toServerTime(mode.length),
    frameId: match.frameId,
    voiceID: `battle${plan.battleID}`,
    weather: 0,
    audienceNum: 0,
    userList: match.seats.map((seat) => userEntry(match, seat)),
    heroList: match.heroes.all.map((hero) => heroEntry(match, hero)),
    boxList: match.boxes.all.map((box) => boxEntry(match, box, viewer)),
    itemList: match.bags.onGround.map(groundEntry),
    doorList: match.doors.all.map((door) => doorEntry(match, door)),
    effectList: match.placed.all.map(effectEntry),
    sceneList: match.elements.all.map((element) => elementEntry(match, element)),
    audienceList: [],
    commentatorList: [],
    ...mode.fields,
  }
}

/** For the loading screen, which spells role and skin in its own way. */
export function usersInfoOf(match: Match): Body[] {
  // `showPos` is the seat's place within its camp, counted from 1: seats of the camps 1, 1, 2, 1
  // get 1, 2, 1, 3. The card is spread after `aiLevel`, which it may override, but before the ids
  // and the camp, which it may not.
  return match.plan.seats.map((seat, i, seats) => ({
    aiLevel: 0,
    ...seat.card,
    userID: seat.userID,
    camp: seat.camp,
    teamID: seat.camp,
    showPos: seats.slice(0, i + 1).filter(({ camp }) => camp === seat.camp).length,
    roleID: seat.roleId,
    skinID: seat.skinId,
  }))
}

function userEntry(match: Match, seat: Seat): Whole<UserEntry, 'rankTitles'> {
  const { modeData, uid, userName, avatar, roomID, headFrameID, chatFrameID, emakiFrameID, raceFrameID, noble, useCustomize = {}, useTitle } = seat.card
  // A card without data for this mode, such as a bot's with its empty `modeData`, counts as having
  // no streak.
  const { humanWinningStreak = 0, ghostWinningStreak = 0 } = modeData?.[match.plan.mode] ?? {}
  // Goes by the side planned for the seat, whereas `roleType` in the entry is that of the seat's
  // present hero.
  const streak = seat.roleType === RoleType.HUMAN ? humanWinningStreak : ghostWinningStreak
  // Empty slots stay in the list as null, so that each item keeps its position in the bag.
  const slots = (items: (Item | null)[]) => items.map((item) => item && bagEntry(match, item))
  return {
    uid,
    userName,
    avatar,
    // Its members hear each other, also across the camps. Those of a custom room play against each other.
    roomID: match.plan.mode === GameModeID.customRoom ? 0 : roomID,
    headFrameID,
    chatFrameID,
    emakiFrameID,
    raceFrameID,
    noble,
    useCustomize,
    useTitle,
    humanWinningStreak,
    ghostWinningStreak,
    audienceTVrecommendTypes: streak >= NOTABLE_STREAK && !isPractice(match.plan.battleType) ? [RECOMMEND_TYPE.winningStreak] : [],
    ...structuredClone(seat.voice),
    userID: seat.userID,
    camp: seat.camp,
    roleType: seat.hero.roleType,
    fiveElemId: seat.element,
    heroUid: seat.hero.uid,
    guideUid: seat.guideUid,
    isOver: seat.overTime !== null,
    AIType: Number(seat.isBot),
    // Whoever is out has nothing to come back to.
    isAiTakeOver: Number(seat.isTakenOver && seat.overTime === null),
    killNum: seat.downsDealt,
    openItemBoxCnt: seat.openings,
    openSafeBoxCnt: seat.stages,
    rescues: [...seat.rescues],
    knowFiveElemIdUserList: [...seat.knownUsers],
    knowColorList: [...seat.knownCoffers],
    evaluate: structuredClone(seat.evaluate),
    keyList: slots(seat.bags.key),
    itemList: slots(seat.bags.item),
    battleTasks: structuredClone(seat.tasks),
    useRoleInfo: { roleId: seat.roleId, skinId: seat.skinId },
    agoraToken: VOICE_TOKEN,
  }
}

export function bagEntry(match: Match, { uid, row, color, usesLeft, lastUse, chargeStart }: Item): BagEntry {
  // The times are compared with undefined because 0 is a valid battle time. An item that was never
  // used or is not being charged gets no such fields at all.
  return {
    uid,
    cid: row.id,
    amount: 1,
    color,
    useCnt: usesLeft,
    ...(lastUse !== undefined && { useTime: match.toServerTime(lastUse), useCD: match.toServerTime(lastUse + ITEMS.coolDown) }),
    ...(chargeStart !== undefined && chargeTimes(match, chargeStart)),
  }
}

export function chargeTimes(match: Match, start: number) {
  // The charge times out `ITEMS.maxCharge` after its start, and both ends are reckoned from the
  // same battle time.
  return { energyStorageStartTime: match.toServerTime(start), energyStorageTimeoutTime: match.toServerTime(start + ITEMS.maxCharge) }
}

export function groundEntry({ item, pos, droppedBy, isGift }: GroundItem): GroundItemEntry {
  // `snapshotOf` hands this function straight to `map`, so a second parameter would be filled with
  // the index.
  return { uid: item.uid, cid: item.row.id, pos, color: item.color, num: 1, dropedBy: droppedBy, tyroItem: isGift }
}

export function heroEntry(match: Match, hero: Hero): Whole<HeroEntry, UnusedOfHeroes> {
  const { seat, role, owner, move, task } = hero
  // The role is the hero's own and can differ from the seat's `roleId`, for instance when a mode
  // lends him one. `attribs` holds the present speeds, and the `basics` fields those of the role's
  // row, both in scene units. A skill's `distance` is half the table's value. `resuceInfo` and
  // `useItemInfo` come from the present task, so both are undefined for a task without `shown`.
  return {
    uid: hero.uid,
    userID: seat.userID,
    roleId: role.id,
    roleType: hero.roleType,
    skinId: hero.skinId,
    camp: seat.camp,
    heroType: owner ? 'Summon' : 'Hero',
    FiveElements: seat.element,
    pos: hero.pos,
    dir: hero.dir,
    moveState: moveStateOf(hero),
    clientMove: 0,
    isOver: seat.overTime !== null,
    beRescueCount: hero.timesRescued,
    useCustomize: seat.card.useCustomize ?? {},
    attribs: {
      ...hero.attribs,
      maxOxygen: HERO.maxOxygen,
      basicsMoveSpeed: speedsOf(role).moveSpeed,
      basicsRunSpeed: speedsOf(role).runSpeed,
      centerScope: role.centerScope,
      viewRangeAngle: role.viewRangeAngle,
      itemScope: HERO.searchScope,
      boxScope: HERO.searchScope,
      scaling: 1,
    },
    skills: hero.skills.map((skill) => ({ ...skillState(match, skill), distance: (skill.row.distance ?? 0) / 2 })),
    status: [...hero.statuses.values()].map((status) => ({ statusId: status.row.id, heroUid: status.giver.uid, params: statusParams(match, status) })),
    moveInfo: move ? moveEntry(hero, move) : undefined,
    killUserID: hero.killerID,
    dieTime: hero.dieTime && match.toServerTime(hero.dieTime),
    resuceInfo: task?.shown?.resuceInfo,
    useItemInfo: task?.shown?.useItemInfo,
    onwerHeroUid: owner?.uid,
    summonType: owner && DOUBLE,
  }
}

function moveStateOf({ move, isRunning }: Hero): MoveState {
  // `isRunning` counts only during a move: a hero with the flag set but no move is reported as
  // stopped.
  if (!move) return MoveState.Stop
  return isRunning ? MoveState.Running : MoveState.Moving
}

export function moveEntry(hero: Hero, { from, target, rad, pathType, corner }: Move): MoveInfo {
  // `pos` is where the move began, not where the hero is by now. The state is read from the hero,
  // so `hero.move` must be set before this is called, or the entry would say `Stop`.
  return { pos: from, target, rad, speed: 1, moveState: moveStateOf(hero), movePathType: pathType, cornerPos: corner }
}

export function skillState(match: Match, { row, startTime, readyTime, usesLeft, stageEnd }: Skill): SkillEntry {
  // A `readyTime` of 0 means that there is no cool-down to show. It must stay 0, because
  // converting it would yield the server time of the match's start.
  const times = readyTime ? { startTime: match.toServerTime(startTime), cdEndTime: match.toServerTime(readyTime) } : { startTime: 0, cdEndTime: 0 }
  // `status` is 1 while a `stageEnd` is set, otherwise 0 with no end time.
  const stage = { status: Number(!!stageEnd), nextUseEndTime: stageEnd && match.toServerTime(stageEnd) }
  // `usesLeft` goes out as it is, including -1 for no limit, while a `limitNum` of 0 is left
  // undefined.
  return { skillId: row.id, ...stage, ...times, remainTimes: usesLeft, limitNum: row.limitNum || undefined }
}

export function statusParams(match: Match, { row, cause, since, duration, layers, dash }: Status): StatusParams {
  // A status given at 2000 for 5000 ms ends at battle time 7000. With a duration of 0 it lasts
  // until cleared, and `endTime` stays 0.
  const endTime = duration && match.toServerTime(since + duration)
  // The cause's ids and the dash's points and speed lie flat among the other fields; without a
  // dash nothing is added.
  return { applyTime: match.toServerTime(since), endTime, keepTime: duration, statusProps: row.statusProps ?? [], floor: layers, ...cause, ...dash }
}

export function boxEntry(match: Match, box: Box, viewer?: Seat): Whole<BoxEntry, 'showUserIDs' | 'guideUid'> {
  const { opening } = box
  // `match.boxes` decides whether the seal still holds. If it doesn't, all three fields about it
  // are undefined, even if the box still has a `seal`.
  const seal = match.boxes.isSealed(box) ? box.seal : undefined
  // The key's uid is shown only for a remote opening. Without a viewer, `preItems` is left
  // undefined.
  return {
    boxId: box.uid,
    cid: box.row.id,
    pos: box.pos,
    color: box.color,
    openedCount: box.stages,
    openerIds: opening ? [opening.hero.seat.userID] : [],
    progress: opening ? match.boxes.progressOf(opening) : 0,
    speed: opening?.speed ?? 0,
    isUseItemOpen: opening?.isRemote || undefined,
    itemUid: opening?.isRemote ? opening.key?.uid : undefined,
    preItems: viewer && preItemsOf(match, box, viewer),
    blockEndTime: seal && match.toServerTime(seal.endTime),
    // The client reads the seal's kind under this spelling here, and as `blockType` in the push.
    blcokType: seal && kindOf(seal.cause),
    blockSourceId: seal && idOf(seal.cause),
  }
}

/** What is in the box, for who has just looked. */
export function preItemsOf(match: Match, { peeks, content }: Box, viewer: Seat) {
  // Someone who has not looked gets 0 here. The peek is over at its very end: with an `endTime` of
  // 8000, nothing is shown from 8000 on. Nothing is shown either once the box has no content.
  const endTime = peeks.get(viewer) ?? 0
  return content && endTime > match.time ? { endTime: match.toServerTime(endTime), preItem: [{ cid: content.row.id }] } : undefined
}

export function kindOf({ itemId }: Cause): 'item' | 'skill' {
  return itemId ? 'item' : 'skill'
}

export function idOf({ itemId, skillId }: Cause): number {
  // The item comes first here as in `kindOf`, because the client gets both values as a pair: a
  // cause with only `skillId` 7 gives 'skill' and 7. A cause without ids gives 'skill' and 0.
  return itemId ?? skillId ?? 0
}

export function doorEntry(match: Match, { id, isOpen, ban }: Door): DoorEntry {
  // The ban's fields are picked one by one because it also holds a `timer`, which has no place in
  // the client's data.
  return { id, isOpen, doorBan: ban && { camp: ban.camp, startTime: match.toServerTime(ban.startTime), endTime: match.toServerTime(ban.endTime) } }
}

export function effectEntry({ uid, row, use, pos, bornPos, createFrame, endFrame, handling }: PlacedEffect): EffectEntry & CreateEffectPush {
  // Frames are passed on as counts, and the dismantling times just as `handling` holds them. While
  // nobody handles the effect, the three `dismantle` fields are absent.
  return {
    heroUid: use.caster.uid,
    effectId: row.id,
    effectUid: uid,
    pos,
    bornPos,
    radian: use.radian,
    clientData: use.clientData,
    createFrame,
    endFrame,
    ...(handling && { dismantleId: handling.hero.seat.userID, dismantleStartTime: handling.startTime, dismantleEndTime: handling.endTime }),
  }
}

/** Unlike the pushes, it has the handling's times as battle ms. */
function elementEntry(match: Match, { uid, row, pos, status, handling, igniteEndTime, prayEventId }: SceneElement): Whole<ElementEntry, UnusedOfElements> {
  // An element that nobody handles has all three `handle` fields undefined, and one without an
  // `igniteEndTime` keeps that undefined too.
  return {
    id: row.id,
    uid,
    pos,
    status,
    prayEventId,
    igniteEndTime: igniteEndTime && match.toServerTime(igniteEndTime),
    handleUserID: handling?.hero.seat.userID,
    handleStartTime: handling?.startTime,
    handleEndTime: handling?.endTime,
  }
}
