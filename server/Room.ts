import { GameModeID, ONLINE_STATUS, RoleType, RoomPauseStatus, RoomState } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { avatarOf } from '#content/tables/rows/avatar'
import type { MemberRecord, RoomInfo, RoomUpdate } from '#models/vo/rooms'
import type { Body } from '#server/answers'
import { battleCardOf, botCard, modeFor } from '#server/battle/seating'
import { VOICE_TOKEN } from '#server/cards'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import type { Request } from '#server/requests'
import { Resident } from '#server/residents'
import { rowOf, rows } from '#server/tables'
import { audienceOf } from '#server/tv/audience'
import { canWear } from '#server/usedRoles'

/** Where a member is in a room, in the words of the pushes about coming and going. */
export type Place = 'Game' | 'Audience' | 'Commentator'

/** Why a request is refused while the room or the player waits for a match or plays one. */
export const IN_MATCH = '房间已在对局中'

/** What a room's creator has asked for. */
export type RoomWish = Request & { camp: RoleType; mode: GameModeID }

/** A team room. It sends every change to its members. */
export class Room {
  /** The people, on whichever kind of seat. */
  readonly members = new Map<Player, MemberRecord>()
  readonly robots = new Set<MemberRecord>()
  /** Players who would like to comment. */
  readonly applicants = new Set<Player>()
  /** Players who were thrown out, and the time until which they can't come back, in s. */
  readonly bans = new Map<Player, number>()
  private readonly places = new WeakMap<MemberRecord, Place>()
  readonly createTime: number
  private readonly changes: RoomUpdate = {}
  private lastRobot = 0
  /** Computer players chat with a newcomer here until his match begins. */
  isForNewcomer = false

  constructor(
    readonly roomID: number,
    readonly settings: RoomWish,
    private readonly game: Game,
  ) {
    this.createTime = game.seconds
  }

  /**
   * The real player who has been in the room longest, of those who are connected. A resident owns it only while no real player is there, because it would
   * never start a match.
   */
  get owner(): Player {
    const all = [...this.members.keys()]
    const real = all.filter((player) => !(player instanceof Resident))
    return real.find((player) => this.members.get(player)?.lineStatus !== ONLINE_STATUS.OFF) ?? real[0] ?? all[0]
  }

  get isCustom(): boolean {
    return this.settings.mode === GameModeID.customRoom
  }

  private get mode() {
    const { humanNum = 0, ghostNum = 0, misc = {} } = rowOf('mode', this.settings.mode) ?? {}
    return { humanNum, ghostNum, roomMaxNum: misc.roomMaxNum ?? 1, commentatorMaxNum: misc.commentatorMaxNum ?? 1 }
  }

  /** The positions of its game seats. */
  get positions(): number[] {
    const { humanNum, ghostNum } = this.mode
    return Array.from({ length: this.isCustom ? humanNum + ghostNum : [0, humanNum, ghostNum][this.settings.camp] }, (_, i) => i + 1)
  }

  get freePositions(): number[] {
    return this.positions.filter((pos) => !this.seatedAt(pos))
  }

  get hasRoomToWatch(): boolean {
    const { roomMaxNum, commentatorMaxNum } = this.mode
    return this.isCustom && this.at('Audience').length < roomMaxNum - commentatorMaxNum - this.positions.length
  }

  get isFull(): boolean {
    return this.freePositions.length === 0 && !this.hasRoomToWatch
  }

  get info(): RoomInfo {
    const { camp, mode, battleType = TypeDefine.BATTLE_TYPE_NORMAL, clientData } = this.settings
    const { roomID, createTime } = this
    const room = { roomID, ownerUserID: this.owner.userID, roomStatus: 1, voiceID: `room${roomID}`, createTime, isHumanNewPlayerAIRoom: this.isForNewcomer }
    const onlookers = this.isCustom ? { audienceArr: this.at('Audience'), commentatorArr: this.at('Commentator') } : {}
    return { ...room, ...this.changes, ...onlookers, camp, mode: modeFor({ mode, battleType }), battleType, clientData, userArr: this.at('Game') }
  }

  at(place: Place): MemberRecord[] {
    return [...this.members.values(), ...this.robots].filter((member) => this.places.get(member) === place)
  }

  placeOf(player: Player): Place | undefined {
    const member = this.members.get(player)
    return member && this.places.get(member)
  }

  seatedAt(pos: unknown): MemberRecord | undefined {
    return this.at('Game').find((member) => member.pos === pos)
  }

  /** A custom room seats its ghost last. */
  campAt(pos: number): RoleType {
    if (!this.isCustom) return this.settings.camp
    return pos > this.mode.humanNum ? RoleType.GHOST : RoleType.HUMAN
  }

  broadcast(push: string, body: Body): void {
    for (const player of this.members.keys()) this.game.push(player, push, body)
  }

  change(fields: RoomUpdate): void {
    Object.assign(this.changes, fields)
    this.broadcast('updateRoomInfo', fields)
  }

  /** Who plays sees the end by himself. */
  endMatch(): void {
    this.change({ roomStartGameTime: 0, battleStartTime: 0, videoID: 0 })
    for (const player of this.members.keys()) if (this.placeOf(player) === 'Audience') this.tellIfAbsent(player, '这场打完了，大家正回到房间')
  }

  update(player: Player, fields: Partial<MemberRecord>): void {
    Object.assign(this.members.get(player) ?? {}, fields)
  }

  /** Sends the whole seat, because no other push brings a grade. Members who are in a battle get none: their clients ask for the room after the results. */
  showGrade(player: Player): void {
    this.update(player, battleCardOf(player))
    const push = `enter${this.placeOf(player)}Seats`
    const body = { userInfo: this.members.get(player) }
    for (const other of this.members.keys()) if (!this.game.battles.has(other)) this.game.push(other, push, body)
  }

  /** The others see who has lost the connection. */
  setLine(player: Player, lineStatus: ONLINE_STATUS): void {
    this.announcingNewOwner(() => {
      this.update(player, { lineStatus })
      for (const other of this.members.keys()) if (other !== player) this.game.push(other, 'roomOffLine', { userID: player.userID, lineStatus })
    }, player)
  }

  /** Whether he will own the room again when he is back. */
  private isAwayOwner(player: Player): boolean {
    const all = [...this.members.keys()]
    return !(player instanceof Resident) && all.indexOf(player) < all.indexOf(this.owner)
  }

  /** An owner who is away counts as ready: he has never had to say so, and the others couldn't begin without him. */
  setStatus(player: Player, wished: RoomState): void {
    const isAway = this.isAwayOwner(player)
    const status = isAway ? RoomState.ready : wished
    this.update(player, { status })
    this.broadcast(status === RoomState.ready ? 'roomPrepare' : 'roomCancelPrepare', { userID: player.userID })
    if (!isAway && status === RoomState.ready) this.tellIfAllReady()
  }

  /** The role with which the player goes into matches. */
  takeRole(player: Player, { roleID = 0, skinID = 0 }: Request): void {
    const role = roleOf(player, roleID, skinID)
    this.update(player, role)
    this.broadcast('updateSelectRole', { userID: player.userID, ...role })
  }

  /** The prop that the player takes into matches. */
  carry(player: Player, item?: Body): void {
    const itemList = item ? [{ rid: item.rid, id: item.id }] : []
    this.update(player, { itemList })
    this.broadcast('updateSelectItems', { userID: player.userID, itemList })
  }

  /** He has gone to the lobby and keeps his seat. What he does there is not meant for the room. */
  hasSteppedOut(player: Player): boolean {
    return this.members.get(player)?.pauseStatus === RoomPauseStatus.pause
  }

  setPause(player: Player, pauseStatus: RoomPauseStatus): void {
    this.update(player, { pauseStatus })
    this.broadcast('msgUpdateRoomUserData', { userID: player.userID, pauseStatus })
  }

  /**
   * Puts the player on the first free seat, in the wished camp if possible. The role is the requested one, if he may play it there (skin -1: its first
   * skin), or the one played last.
   */
  enter(player: Player, { camp, role = 0, skin = 0, microphone, loudspeaker }: Request, place?: Place): void {
    const free = this.freePositions
    const pos = place ? 0 : (free.find((one) => this.campAt(one) === camp) ?? free[0] ?? 0)
    const voice = { microphoneStatus: microphone, loudspeakerStatus: loudspeaker }
    const member = {
      ...battleCardOf(player),
      userID: player.userID,
      roomID: this.roomID,
      pauseStatus: RoomPauseStatus.inRoom,
      agoraToken: VOICE_TOKEN,
      ...voice,
      ...this.seatFor(player, pos),
    }
    const { type, skinList } = rowOf('role', role) ?? {}
    const wished = { roleID: role, skinID: skin > 0 ? skin : skinList?.[0] }
    if (type === member.camp && canWear(player, wished, this.game)) Object.assign(member, roleOf(player, role, wished.skinID))
    this.announcingNewOwner(() => {
      this.seat(member, place ?? (pos ? 'Game' : 'Audience'))
      this.members.set(player, member)
    }, player)
    this.game.push(player, 'enterRoom', {})
  }

  /** Removes the player, and tells the other members. */
  leave(player: Player): void {
    const place = this.placeOf(player)
    const wasAwaited = place === 'Game' && this.members.get(player)?.status !== RoomState.ready
    this.announcingNewOwner(() => {
      this.members.delete(player)
      if (place !== 'Game') this.broadcast(`leave${place}Seats`, { userID: player.userID })
      this.broadcast('leaveRoom', { userID: player.userID })
    })
    this.cancelApplications([player])
    if (wasAwaited && this.members.size > 1) this.tellIfAllReady()
  }

  /** `pos`: of a game seat. */
  move(player: Player, place: Place, pos = 0): void {
    const member = this.members.get(player)
    const before = this.placeOf(player)
    if (!member) return
    this.broadcast(`leave${before}Seats`, { userID: player.userID })
    const seat = this.seatFor(player, pos)
    // The role and its items stay if the camp does.
    Object.assign(member, seat.camp === member.camp ? { pos, status: seat.status } : { ...seat, itemList: [] })
    this.seat(member, place, before === 'Game' ? { changePos: pos } : {})
  }

  addRobot(pos: number, aiLevel: number): void {
    const camp = this.campAt(pos)
    const all = rows('role').filter(({ type, isShow }) => type === camp && isShow)
    const taken = this.at('Game').map(({ roleID }) => roleID)
    const others = all.filter(({ id }) => !taken.includes(id))
    const roles = others.length > 0 ? others : all
    const { id: roleID, skinList } = roles[++this.lastRobot % roles.length]
    const robot = {
      ...botCard(
        this.lastRobot,
        this.at('Game').map(({ userName }) => String(userName)),
      ),
      avatar: avatarOf(skinList[0]),
      userID: `AI${this.lastRobot}`,
      camp,
      pos,
      status: RoomState.ready,
      aiLevel,
      roleID,
      skinID: skinList[0],
    }
    this.robots.add(robot)
    this.seat(robot, 'Game')
  }

  removeRobot(robot: MemberRecord): void {
    this.robots.delete(robot)
    this.broadcast('leaveRoom', { userID: robot.userID })
  }

  apply(player: Player): void {
    this.applicants.add(player)
    this.sendApplications()
  }

  cancelApplications(players: readonly Player[]): void {
    if (players.filter((player) => this.applicants.delete(player)).length > 0) this.sendApplications()
  }

  private sendApplications(): void {
    if (this.members.size > 0) this.game.push(this.owner, 'addCommentator', { totalNum: this.applicants.size })
  }

  private seat(member: MemberRecord, place: Place, more: Body = {}): void {
    this.places.set(member, place)
    this.broadcast(`enter${place}Seats`, { userInfo: member, ...more })
  }

  private seatFor(player: Player, pos: number): Partial<MemberRecord> {
    const camp = this.campAt(pos)
    const { roleID, skinID } = player.userInfo.useRole[camp] ?? {}
    return { camp, pos, status: player instanceof Resident ? RoomState.ready : RoomState.noReady, ...roleOf(player, roleID, skinID) }
  }

  /** Makes a change, and tells the members if the room has another owner then. `newcomer`, who comes or comes back, gets that with the room's data. */
  private announcingNewOwner(change: () => void, newcomer?: Player): void {
    const before = this.owner
    change()
    if (this.owner === before) return
    for (const player of this.members.keys()) if (player !== newcomer) this.game.push(player, 'roomOwnerInfo', { userID: this.owner.userID })
    if (this.owner !== newcomer) this.tellIfAbsent(this.owner, '你已成为新房主')
    for (const player of this.members.keys()) if (this.isAwayOwner(player)) this.setStatus(player, RoomState.ready)
  }

  private tellIfAllReady(): void {
    if (!this.game.matchmaker.objectionTo(this, this.owner)) this.tellIfAbsent(this.owner, '大家都准备好了，等你开局')
  }

  /** Only the room's screen shows what happens here. He is in the lobby, or watches a match, which he sees later than it is played. */
  private tellIfAbsent(player: Player, content: string): void {
    const isAbsent = this.hasSteppedOut(player) || audienceOf(this.game).has(player)
    if (isAbsent) this.game.push(player, 'tipConfirm', { type: TypeDefine.TIP_CONFIRM_TYPE_BLACK, content })
  }
}

function roleOf(player: Player, roleID: number, skinID: number): Partial<MemberRecord> {
  return { roleID, skinID, roleInfo: player.userInfo.roleData[roleID] }
}
