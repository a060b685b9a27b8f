import { GameModeID, ONLINE_STATUS, RoleType, RoomPauseStatus, RoomState } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { castOf } from '#content/trials/trials'
import type { MemberRecord } from '#models/vo/rooms'
import type { Reply } from '#net/reply'
import { refuse } from '#server/answers'
import { BattleHost } from '#server/battle/BattleHost'
import type { MatchPlan } from '#server/battle/Match'
import { Match } from '#server/battle/Match'
import { isPlayable } from '#server/battle/modes/index'
import { SeededRandom } from '#server/battle/SeededRandom'
import type { BattleKind, Camp, Entrant } from '#server/battle/seating'
import { battleCardOf, campsOf, dressed, isPractice, isTeamBattle, planOf } from '#server/battle/seating'
import { NOVICE } from '#server/battle/tuning'
import { findItem, takeItems } from '#server/belongings'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import type { Room } from '#server/Room'
import { IN_MATCH } from '#server/Room'
import { Resident } from '#server/residents'

/** How long other rooms can join a room's match. */
export const JOIN_TIME_MS = 3000
const POLL_MS = 50
/** A room doesn't wait any longer for a member who has lost his connection. */
const PATIENCE_SECONDS = 10
/** Codes of a refused cancel. */
const TOO_LATE = 1
const NOT_MATCHING = 3

interface Ticket {
  room: Room
  kind: BattleKind
  /** Who sees the screen of the matching. */
  readonly viewers: Set<Player>
  dueTime: number
}

/** Joins waiting rooms into matches, and keeps the matches that run. While too many run, the rooms wait on. */
export class Matchmaker {
  readonly hosts = new Set<BattleHost>()
  private waiting: Ticket[] = []
  /** Ids also name records, which combat logs remember over a restart. */
  private lastID: number

  constructor(private readonly game: Game) {
    this.lastID = game.seconds
    game.background.every(POLL_MS, 'matching', () => this.startDue(game.now()))
  }

  isWaiting(room: Room): boolean {
    return this.waiting.some((ticket) => ticket.room === room)
  }

  /** Whether the player will take part in a match that is being made. He stays in his room until it is ready or cancelled. */
  isSeeking(player: Player): boolean {
    return !!this.ticketOf(player)
  }

  /** Whether he has to wait longer than he was told, because too many matches run. */
  isOverdue(player: Player): boolean {
    const { dueTime = Number.POSITIVE_INFINITY } = this.ticketOf(player) ?? {}
    return dueTime < this.game.now()
  }

  /** Why the player can't have a match found for the room. */
  objectionTo(room: Room, player: Player): Reply | undefined {
    const { userArr, battleType = TypeDefine.BATTLE_TYPE_NORMAL } = room.info
    const players = this.playersOf(userArr)
    if (player !== room.owner) return refuse('只有房主可以开始匹配')
    // An owner who only watches wouldn't see that the search waits for somebody.
    if (players.every((one) => one instanceof Resident || this.isAway(one))) return refuse('你也要坐上参赛席')
    if (this.isWaiting(room) || players.some((one) => this.game.battles.has(one))) return refuse(IN_MATCH)
    if (players.some((one) => one !== player && room.members.get(one)?.status !== RoomState.ready)) return refuse('还有玩家没有准备')
    const taskId = taskOf(room)
    if (!isPlayable(battleType) || (taskId !== undefined && !castOf(taskId))) return refuse('暂时没有可以加入的对局')
    return taskId && userArr.length > 1 ? refuse('试炼只能一个人参加') : undefined
  }

  /** The owner's request. */
  enter(room: Room, player: Player): Reply | undefined {
    const objection = this.objectionTo(room, player)
    if (objection) return objection
    const kind = kindOf(room)
    const ticket = { room, kind, viewers: new Set<Player>(), dueTime: this.game.now() + JOIN_TIME_MS }
    if (!this.partyOf(ticket, campsOf(kind), [])) return refuse('房间里的人太多了')
    for (const one of this.playersOf(room.at('Game'))) {
      // A member who has left the room's screen for the lobby is brought back to it.
      if (room.hasSteppedOut(one)) room.setPause(one, RoomPauseStatus.inRoom)
      this.showMatching(ticket, one)
    }
    if (isPractice(kind.battleType) || (playsAlone(kind) && !this.isFull() && !this.isHeldUp(ticket))) this.start(ticket)
    else this.waiting.push(ticket)
    return undefined
  }

  /** For a client that has just got its room: after a reconnect, or because its player has joined a room that searches already, and comes along. */
  showSearchOf(player: Player): void {
    const ticket = this.waiting.find(({ room }) => room.placeOf(player) === 'Game')
    if (!ticket) return
    ticket.kind = kindOf(ticket.room)
    this.showMatching(ticket, player)
  }

  /** For a client that starts anew: if the player's friends have only waited for him, their match begins with him, and he can go to it. */
  startWith(player: Player): void {
    const ticket = this.ticketOf(player)
    if (!ticket || ticket.dueTime > this.game.now() || this.isFull()) return
    if (!this.playersOf(ticket.room.at('Game')).some((one) => one !== player && this.game.isOnline(one))) return
    // While they wait for yet another friend, he may have been away for so long that they would play without him.
    this.game.rooms.setLine(player, ONLINE_STATUS.ON)
    this.start(ticket)
  }

  cancel(room: Room, player: Player): Reply | undefined {
    if (!this.isWaiting(room)) return this.game.battles.has(player) ? refuse('对局已经开始', TOO_LATE) : refuse('房间不在匹配中', NOT_MATCHING)
    this.waiting = this.waiting.filter((ticket) => ticket.room !== room)
    this.showCancelled(room)
    return undefined
  }

  /** Starts the matches of the rooms whose wait is over. With stepped battles nothing else does: a test calls it without a time. */
  startDue(now = Number.POSITIVE_INFINITY): void {
    while (!this.isFull()) {
      const first = this.waiting.find((ticket) => ticket.dueTime <= now && !this.isHeldUp(ticket))
      if (!first) return
      this.start(first)
    }
  }

  /** Opens a battle for the entrants, with bots on the other seats, and sends the persons in. */
  open(kind: BattleKind, entrants: readonly Entrant[], rooms: readonly Room[] = [], more: Partial<MatchPlan> = {}): BattleHost {
    // The chat of the computer players ends with the first match.
    for (const room of rooms) room.isForNewcomer = false
    const plan = { ...planOf(kind, entrants, ++this.lastID, more.seed ?? this.game.random.seed()), ...more }
    const random = new SeededRandom(plan.seed)
    const seats = plan.seats.map((seat) => (seat.isBot ? seat : dressed(seat, this.game.findPlayer(seat.userID)!, random, this.game)))
    const match = new Match({ ...plan, seats })
    this.takeProps(entrants, match)
    const host = new BattleHost(this.game, match, rooms)
    this.hosts.add(host)
    host.open()
    return host
  }

  /** Whoever has brought a prop has one less in his bag, if he gets it in this kind of battle. */
  private takeProps(entrants: readonly Entrant[], match: Match): void {
    for (const { userID, isBot, itemIds = [] } of entrants) {
      const seat = isBot ? undefined : match.seatOf(userID)
      for (const { row } of seat ? match.bags.itemsOf(seat, 'item') : [])
        if (itemIds.includes(row.id)) takeItems(this.game.findPlayer(userID)!, row.id, 1, this.game)
    }
  }

  private showMatching({ dueTime, viewers }: Ticket, player: Player): void {
    const endMatchTime = Math.floor(dueTime / 1000)
    viewers.add(player)
    this.game.push(player, 'startMatch', { startMatchTime: endMatchTime - JOIN_TIME_MS / 1000, endMatchTime })
  }

  private showCancelled(room: Room): void {
    for (const one of this.playersOf(room.at('Game'))) this.game.push(one, 'cancelMatch')
  }

  /** Practice costs little, and matches that are over only wait for players who have missed the results. */
  private isFull(): boolean {
    const running = [...this.hosts].filter(({ match }) => !match.outcome && !isPractice(match.plan.battleType))
    return running.length >= this.game.options.maxMatches
  }

  /** Its match waits while nobody of the room is connected, and for a member who has just lost his connection, or whose client is still fetching the room. */
  private isHeldUp({ room, viewers }: Ticket): boolean {
    const people = this.playersOf(room.at('Game')).filter((player) => !(player instanceof Resident))
    const isAwaited = (player: Player) => (this.isAway(player) ? !this.hasGone(player) : !viewers.has(player))
    return people.length > 0 && (people.every((player) => this.isAway(player)) || people.some(isAwaited))
  }

  private isAway(player: Player): boolean {
    return !(player instanceof Resident) && !this.game.isOnline(player)
  }

  /** Whether he has been away for so long that his room plays without him. */
  private hasGone(player: Player): boolean {
    return this.isAway(player) && this.game.rooms.secondsAway(player) >= PATIENCE_SECONDS
  }

  private ticketOf(player: Player): Ticket | undefined {
    return this.waiting.find(({ room, viewers }) => room.members.has(player) && viewers.has(player))
  }

  /** Starts a match with `first` and with the waiting rooms that fit, the oldest first. After an error they may search again. */
  private start(first: Ticket): void {
    const isAlike = ({ kind }: Ticket) => kind.mode === first.kind.mode && kind.battleType === first.kind.battleType
    const joined = [first]
    const open = () => {
      const camps = campsOf(first.kind)
      const entrants = this.partyOf(first, camps, []) ?? []
      for (const ticket of playsAlone(first.kind) ? [] : this.waiting.filter((other) => other !== first && isAlike(other) && !this.isHeldUp(other))) {
        const party = this.partyOf(ticket, camps, entrants)
        if (!party) continue
        joined.push(ticket)
        entrants.push(...party)
      }
      // All members may have left a room while it waited.
      const rooms = joined.map(({ room }) => room).filter(({ roomID }) => entrants.some(({ card }) => card.roomID === roomID))
      if (entrants.some(({ isBot }) => !isBot)) this.open(first.kind, entrants, rooms)
    }
    this.game.background.guard('matching', open, () => {
      for (const { room } of joined) this.showCancelled(room)
    })
    this.waiting = this.waiting.filter((ticket) => !joined.includes(ticket))
  }

  /** The room's members with their camps, or undefined if the match has too few free seats for them. Others would wait for who has gone while it loads. */
  private partyOf({ room, kind }: Ticket, camps: Camp[], seated: readonly Entrant[]): Entrant[] | undefined {
    const present = room.at('Game').filter((member) => !this.playersOf([member]).some((player) => this.hasGone(player)))
    present.sort((a, b) => (a.pos ?? 0) - (b.pos ?? 0))
    const space = ({ camp, size }: Camp) => size - seated.filter((entrant) => entrant.camp === camp).length
    const team = isTeamBattle(kind.battleType) ? camps.find((camp) => space(camp) >= present.length) : undefined
    const campOf = ({ pos = 0, camp = RoleType.HUMAN }: MemberRecord) => {
      if (kind.mode === GameModeID.customRoom) return pos > camps[0].size ? RoleType.GHOST : RoleType.HUMAN
      return team?.camp ?? camp
    }
    const party = present.map((member) => this.entrantOf(member, campOf(member), room))
    return camps.every((one) => party.filter(({ camp }) => camp === one.camp).length <= space(one)) ? party : undefined
  }

  private entrantOf(member: MemberRecord, camp: number, { roomID, settings }: Room): Entrant {
    const { userID, aiLevel = 0, microphoneStatus, loudspeakerStatus, itemList = [] } = member
    const player = this.game.findPlayer(userID)
    const isTry = settings.battleType === TypeDefine.BATTLE_TYPE_TRY_TO_PLAY && settings.tryRoleID
    return {
      userID,
      card: { ...(player ? battleCardOf(player) : member), roomID, aiLevel, microphoneStatus, loudspeakerStatus },
      camp,
      roleId: isTry ? settings.tryRoleID : member.roleID,
      skinId: isTry ? settings.skinID : member.skinID,
      isBot: !player || player instanceof Resident,
      botLevel: aiLevel,
      itemIds: itemList.flatMap(({ rid, id }) => id ?? (player && findItem(player, rid)?.id) ?? []),
    }
  }

  private playersOf(members: readonly MemberRecord[]): Player[] {
    return members.flatMap(({ userID }) => this.game.findPlayer(userID) ?? [])
  }
}

function kindOf(room: Room): BattleKind {
  const { mode = GameModeID.free, battleType = TypeDefine.BATTLE_TYPE_NORMAL, mapID } = room.info
  return { mode, battleType: noviceTypeOf(room) ?? battleType, mapId: mapID, taskId: taskOf(room) }
}

/** Only trials have one. */
function taskOf({ info, settings }: Room): number | undefined {
  return info.battleType === TypeDefine.BATTLE_TYPE_ATGUIDE ? Number(settings.ATtaskId) : undefined
}

/** No other rooms join a custom room, or somebody who learns. */
function playsAlone({ mode, battleType }: BattleKind): boolean {
  return mode === GameModeID.customRoom || (battleType !== TypeDefine.BATTLE_TYPE_NORMAL && !isTeamBattle(battleType))
}

/** A lone player's first battles. His room keeps the normal type, which opens the loading screen. */
function noviceTypeOf(room: Room): number | undefined {
  const { userArr, camp, mode, battleType, clientData } = room.info
  if (userArr.length > 1 || battleType !== TypeDefine.BATTLE_TYPE_NORMAL || mode === GameModeID.customRoom) return undefined
  const isHuman = camp === RoleType.HUMAN
  const played = room.owner.userInfo.modeData[GameModeID.free]?.[isHuman ? 'humanNomalCnt' : 'ghostNomalCnt'] ?? 0
  const isNovice = played < NOVICE.battles && mode !== GameModeID.match5v1
  // Rooms that match by themselves are a beginner's, although they have the ranked mode.
  if (!isNovice && !clientData?.matchUserId) return undefined
  return isHuman ? TypeDefine.BATTLE_TYPE_NOVICEHUMAN : TypeDefine.BATTLE_TYPE_NOVICEGHOST
}
