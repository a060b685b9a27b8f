import { ONLINE_STATUS, USER_GAME_STATUS } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import type { Body } from '#server/answers'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import type { RoomWish } from '#server/Room'
import { Room } from '#server/Room'
import type { Request } from '#server/requests'
import { pushLine } from '#server/social/missedLines'

/** Fields of a player's record that a seat shows. */
const SEAT_FIELDS = ['userName', 'sex', 'avatar', 'headFrameID', 'backgroundFrameID', 'emakiFrameID', 'muYanTime', 'noble', 'displayType', 'useTitle']

/** After this time a client no longer tries to reconnect. */
const MAX_ABSENCE_SECONDS = 120
/** As long as nobody waits for him. */
const MAX_UNAWAITED_SECONDS = 3600

/** The team rooms. A room exists as long as it has members, and not after a restart. A player is in one room at most. */
export class Rooms {
  private readonly rooms = new Map<number, Room>()
  private lastID = 0
  /** Members without a connection, and since when, in s. */
  private readonly absentSince = new Map<Player, number>()

  constructor(private readonly game: Game) {}

  find(roomID = 0): Room | undefined {
    return this.rooms.get(roomID)
  }

  of(player: Player): Room | undefined {
    return [...this.rooms.values()].find((room) => room.members.has(player))
  }

  create(player: Player, wish: RoomWish): Room {
    const room = new Room(++this.lastID, wish, this.game)
    this.rooms.set(room.roomID, room)
    this.enter(player, room, wish)
    return room
  }

  isBanned(player: Player, room: Room): boolean {
    return (room.bans.get(player) ?? 0) > this.game.seconds
  }

  enter(player: Player, room: Room, extra: Request): void {
    this.leave(player)
    this.forgiveAbsence(room)
    room.enter(player, extra)
  }

  /** The owner is only away if all are, and meanwhile nobody has waited for the others. */
  private forgiveAbsence(room: Room): void {
    if (!this.absentSince.has(room.owner)) return
    const away = [...room.members.keys()].filter((one) => this.absentSince.has(one))
    const allAway = Math.min(...away.map((one) => this.secondsAway(one)))
    for (const one of away) this.absentSince.set(one, this.absentSince.get(one)! + allAway)
  }

  leave(player: Player): void {
    this.absentSince.delete(player)
    const room = this.of(player)
    room?.leave(player)
    // Residents go home with the last real player.
    if (room && !this.game.players.includes(room.owner)) this.rooms.delete(room.roomID)
  }

  setLine(player: Player, lineStatus: ONLINE_STATUS): void {
    const room = this.of(player)
    if (room) this.forgiveAbsence(room)
    if (room && lineStatus === ONLINE_STATUS.OFF) this.absentSince.set(player, this.game.seconds)
    else this.absentSince.delete(player)
    room?.setLine(player, lineStatus)
  }

  /** 0 if he is connected. Counts from now on if the clock of this computer was ahead when he lost his connection. */
  secondsAway(player: Player): number {
    const { seconds } = this.game
    const since = this.absentSince.get(player) ?? seconds
    if (since > seconds) this.absentSince.set(player, seconds)
    return Math.max(0, seconds - since)
  }

  /** Removes members who have been away for too long: the others can't play while one of them isn't ready. During a battle everybody keeps his seat. */
  removeAbsentMembers(): void {
    for (const player of this.absentSince.keys()) {
      const room = this.of(player)
      const isAwaited = this.game.matchmaker.isSeeking(player) || [...(room?.members.keys() ?? [])].some((one) => !this.absentSince.has(one))
      if (this.secondsAway(player) <= (isAwaited ? MAX_ABSENCE_SECONDS : MAX_UNAWAITED_SECONDS) || this.game.battles.has(player)) continue
      this.leave(player)
      if (room) pushLine(player, 'tipConfirm', { type: TypeDefine.TIP_CONFIRM_TYPE_BLACK, content: '你离开太久，已退出房间' }, this.game)
    }
  }

  /**
   * The members see a new name, picture, frame, title or grade at once, and who still plays. `fields`: what has changed of the player's record.
   */
  showChanges(player: Player, fields: Body): void {
    if ('modeData' in fields) this.of(player)?.showGrade(player)
    const shown: Body = Object.fromEntries(Object.entries(fields).filter(([field]) => SEAT_FIELDS.includes(field)))
    if ('isInBattle' in fields) shown.gameStatus = fields.isInBattle ? USER_GAME_STATUS.LOGIN_BATTLE : USER_GAME_STATUS.NO_LOGIN_BATTLE
    if (Object.keys(shown).length === 0) return
    // Clients draw a seat anew for the title's id, not for the title.
    if ('useTitle' in shown) shown.titleID = shown.useTitle?.id ?? 0
    this.broadcastChanges(player, shown)
  }

  /** Tells the members about changed roles, because seats show their equipment. */
  showRoles(player: Player, roles: readonly Body[]): void {
    const seated = this.of(player)?.members.get(player)?.roleID
    const roleInfo = roles.find(({ id }) => id === seated)
    if (roleInfo) this.broadcastChanges(player, { roleInfo })
  }

  /** An entry has left the player's bag, so he can't take it into a match any more. */
  onItemGone(player: Player, { rid }: Body): void {
    const room = this.of(player)
    if (room?.members.get(player)?.itemList?.some((item) => item.rid === rid)) room.carry(player)
  }

  private broadcastChanges(player: Player, fields: Body): void {
    const room = this.of(player)
    room?.update(player, fields)
    room?.broadcast('msgUpdateRoomUserData', { userID: player.userID, ...fields })
  }

  /** Members who are in a battle get no message. Their clients ask for the room after the battle's results. */
  dissolve(room: Room): void {
    if (this.game.matchmaker.isWaiting(room)) this.game.matchmaker.cancel(room, room.owner)
    this.rooms.delete(room.roomID)
    for (const player of room.members.keys()) if (!this.game.battles.has(player)) this.game.push(player, 'leaveRoom', { userID: player.userID })
  }

  resume(player: Player): void {
    this.setLine(player, ONLINE_STATUS.ON)
    this.show(player)
  }

  /** After a reconnect the client has no room any more, so it is sent again, but not during a battle, over which it would open. */
  show(player: Player): void {
    const room = this.of(player)
    if (!room || this.game.battles.has(player)) return
    this.game.push(player, 'msgReconnectEnterRoom', { roomInfo: room.info })
    this.game.matchmaker.showSearchOf(player)
  }
}
