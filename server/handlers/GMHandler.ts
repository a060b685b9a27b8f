/*
 * Answers two sets of commands: those of game managers, which look up, warn, punish and watch over
 * other players, and those of testers, which change the caller's own account. Penalties go through
 * penalty, which finds the target and closes the report once the measure is done. Commands for a
 * battle or room go through inCompany, which refuses when the manager is in neither. The tester
 * commands check their values against the tables and enums before they change anything.
 */
import { GameModeID, GuideSeqType } from '#common/define/Enums'
import { PUNISHED_FOR_EVER } from '#models/isPunished'
import type { Answer, Answers } from '#server/answers'
import { refuse } from '#server/answers'
import { battleHostOf } from '#server/battles'
import { grant, isCount, updateUser } from '#server/belongings'
import type { Game } from '#server/Game'
import { byMethod } from '#server/managers/forManagers'
import { KICKED, letIn, lockOut, SEALED } from '#server/managers/penalties'
import { closeReport, reportsAgainst } from '#server/managers/reports'
import type { Player } from '#server/Player'
import type { Request } from '#server/requests'
import { sendMail } from '#server/social/mail'
import { gag } from '#server/speech'
import { rowOf } from '#server/tables'

const NO_SUCH_PLAYER = '玩家不存在'
const NO_ROOM = '不在房间中'
const BAD_VALUE = '参数错误'
/** s for which a kicked player stays out. */
const KICK_TIME = 600
const MAX_REASON_LENGTH = 100
const HIDDEN_FROM_ALL = '2'

/**
 * Cuts what the manager has typed to 100 characters; a missing reason becomes an empty one.
 */
const reasonOf = (text = '') => text.slice(0, MAX_REASON_LENGTH)

/** 0 without hours: the penalty is lifted. */
function endOf(hours: number | undefined, game: Game): number {
  // The permanent value is passed on as it is, before the sum below could turn it into a time or
  // into 0. Otherwise 2 hours end at game.seconds + 7200, and negative hours give 0 like missing
  // ones.
  if (hours === PUNISHED_FOR_EVER) return PUNISHED_FOR_EVER
  return hours && hours > 0 ? game.seconds + hours * 3600 : 0
}

/** Wraps a measure of the game managers. `act` returns what it has done, which closes the report that led to it. */
function penalty(act: (target: Player, request: Request, game: Game) => string): Answer {
  return (manager, request, game) => {
    const target = game.findPlayer(request.userID)
    if (!target) return refuse(NO_SUCH_PLAYER)
    if (target === manager) return refuse('不能处罚自己')
    // Arguments are evaluated first, so act has finished before closeReport runs. If act throws,
    // the report stays open.
    closeReport(target, request.tipOffRid, act(target, request, game))
  }
}

/** The people of the player's battle, else of his room. */
function companyOf(player: Player, game: Game): Player[] {
  const seats = battleHostOf(player, game)?.match.seats
  // Seats whose userID belongs to no player are dropped. A battle without any player gives an
  // empty list; the room is asked only if there is no battle.
  return seats ? seats.flatMap(({ userID }) => game.findPlayer(userID) ?? []) : [...(game.rooms.of(player)?.members.keys() ?? [])]
}

function inCompany(answer: (company: Player[], manager: Player, request: Request, game: Game) => ReturnType<Answer>): Answer {
  return (manager, request, game) => {
    const company = companyOf(manager, game)
    return company.length > 0 ? answer(company, manager, request, game) : refuse(NO_ROOM)
  }
}

/** Screens show no ids but the player's own, so a name will do. */
function findByText(text: unknown, game: Game): Player | undefined {
  // An id wins over a name: somebody who is named like another player's id isn't found by it.
  // Among equal names the first in everybody is taken.
  return game.findPlayer(text) ?? game.everybody.find(({ userInfo }) => userInfo.userName === text)
}

const managerTools: Answers = {
  searchUser(_manager, { userID }, game) {
    const found = findByText(userID, game)
    return found ? { code: 0, data: { userID: found.userID } } : refuse(NO_SUCH_PLAYER)
  },

  selectTipOff(_manager, { userID }, game) {
    const accused = findByText(userID, game)
    return accused ? { code: 0, data: reportsAgainst(accused) } : refuse(NO_SUCH_PLAYER)
  },

  warningUser: penalty((target, { reason }, game) => {
    const content = `您因“${reasonOf(reason)}”受到系统警告。<br>请认真游戏，如继续恶劣行为可能导致封号。`
    // The letter is passed as a function, so it is written only if pushOrElse calls it.
    game.pushOrElse(target, 'msgWarning', { reason: reasonOf(reason) }, () => sendMail(target, { title: '系统警告', content }, game))
    return '警告'
  }),

  gagUser: penalty((target, { gagHour, gagReason }, game) => {
    const end = endOf(gagHour, game)
    gag(target, end, reasonOf(gagReason), game)
    return end ? '禁言' : '解除禁言'
  }),

  sealUser: penalty((target, { sealHour, sealReason }, game) => {
    // 0 means that the seal is lifted, so the same command both locks out and lets in again.
    const end = endOf(sealHour, game)
    if (end) lockOut(target, SEALED, end, reasonOf(sealReason), game)
    else letIn(target)
    return end ? '封号' : '解除封号'
  }),

  kickUser: penalty((target, { reason }, game) => {
    // A kick must not shorten a seal.
    if (target.userInfo.isFreezed !== SEALED.isFreezed) lockOut(target, KICKED, game.seconds + KICK_TIME, reasonOf(reason), game)
    return '踢出'
  }),

  getBattleUsers: inCompany((company) => ({
    code: 0,
    data: company.map(({ userInfo: { userID, userName, sex, avatar, headFrameID } }) => ({ userID, userName, sex, avatar, headFrameID })),
  })),

  cleanBattleRoomChat: inCompany((company, _manager, _request, game) => {
    const ids = company.map(({ userID }) => userID)
    // Everyone in the company gets the ids of the whole company, his own included.
    for (const player of company) game.push(player, 'msgGMChat', { ids, flag: HIDDEN_FROM_ALL })
  }),

  dismissBattleRoom: inCompany((_company, manager, _request, game) => {
    const host = battleHostOf(manager, game)
    // inCompany has found people and there is no battle, so they came from a room and the room
    // exists. A battle that already has its outcome is left alone, and the command still succeeds.
    if (!host) game.rooms.dissolve(game.rooms.of(manager)!)
    else if (!host.match.outcome) host.abort()
  }),

  enterBattleRoom: () => refuse('本地服务器不支持切换房间'),

  functionSwitch(_manager, { ids = [], type = 0, nationalType }, game) {
    // inChina 1 corresponds to nationalType 0, every other value to 1. Only players in
    // game.players have their record changed, while the message below goes out with nationalType
    // in it.
    for (const { userInfo } of game.players.filter(({ userInfo }) => (userInfo.inChina === 1 ? 0 : 1) === nationalType)) {
      // All ids get the same type, and switches not named keep theirs: ids [3, 5] with type 1 add
      // { 3: 1, 5: 1 }.
      userInfo.gmFunctionSwitch = { ...userInfo.gmFunctionSwitch, ...Object.fromEntries(ids.map((id) => [id, type])) }
    }
    game.pushAll('msgGMFunctionSwitch', { ids, type, nationalType })
  },
}

/** What a tester does to his own account. */
const testerTools: Answers = {
  setModeData(player, { fiels = '', mode = 0, value = 0 }, game) {
    // Looking the enum up by number gives a name for a known mode and undefined for others, which
    // are refused. The field name is checked too, as it becomes a key of the record.
    if (!['humanStar', 'ghostStar'].includes(fiels) || !GameModeID[mode] || value < 0) return refuse(BAD_VALUE)
    const { modeData } = player.userInfo
    // The copies keep the other modes and the other fields of this mode.
    updateUser(player, { modeData: { ...modeData, [mode]: { ...modeData[mode], [fiels]: value } } }, game)
  },

  addItem(player, { id, amount }, game) {
    const row = rowOf('item', id)
    if (!row || !isCount(amount) || amount > 9999) return refuse(BAD_VALUE)
    // A row with attribName stands for a field of the account, so the amount is granted under that
    // name and not as an item.
    grant(player, row.attribName ? { [row.attribName]: amount } : { itemList: [{ id, amount }] }, game)
  },

  addCustomize(player, { customizeType, customizeID }, game) {
    if (!rowOf('customize', customizeType) || !customizeID) return refuse(BAD_VALUE)
    grant(player, { customizeList: [{ customizeType, id: customizeID }] }, game)
  },

  setGuideSeqType(player, { guideSeqType = 0 }, game) {
    if (!GuideSeqType[guideSeqType]) return refuse(BAD_VALUE)
    updateUser(player, { guideSeqType }, game)
  },
}

export const connector: Answers = { callingGMMethods: byMethod(managerTools), callingMethods: byMethod(testerTools) }
