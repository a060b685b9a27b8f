import { randomUUID } from 'node:crypto'
import { KICK_TYPE, ONLINE_STATUS, USER_STATUS } from '#common/define/Enums'
import type { Reply } from '#net/reply'
import type { Body } from '#server/answers'
import { refuse } from '#server/answers'
import { Background } from '#server/Background'
import { Matchmaker } from '#server/battle/Matchmaker'
import { SeededRandom } from '#server/battle/SeededRandom'
import type { Battle } from '#server/battles'
import { battleHostOf } from '#server/battles'
import { updateUser } from '#server/belongings'
import { midnightBefore, mondayBefore } from '#server/days'
import type { Visitor } from '#server/Entrance'
import { Entrance } from '#server/Entrance'
import type { GameEvent } from '#server/events'
import { endExpired } from '#server/expired'
import { Faults } from '#server/Faults'
import type { GuestKind } from '#server/guestKinds'
import { fieldsOfKind, quietNotices, visitsOf } from '#server/guestKinds'
import type { HandlerFile } from '#server/handlers'
import { fieldsOfHandlers, findAnswer, handlerFiles } from '#server/handlers'
import { sealRefusal } from '#server/managers/penalties'
import { newDay, newUserInfo } from '#server/newPlayer'
import type { Endpoint, Peer } from '#server/Peer'
import { Player } from '#server/Player'
import { postKept } from '#server/PlayerActivity'
import { PlayerStore } from '#server/PlayerStore'
import { Rooms } from '#server/Rooms'
import { promiseSample } from '#server/records/pastBattles'
import { Records } from '#server/records/Records'
import { makeResidents, Resident } from '#server/residents'
import { restoreCounts } from '#server/social/ties'
import type { Wire } from '#server/Wire'

export interface GameOptions {
  /** Seconds between heartbeats; 0: none. */
  heartbeat: number
  /** Keeps the players over a restart; else they live as long as the server. */
  file: string
  /** What new accounts begin with. */
  guest: GuestKind
  /** "stepped": battles have no timers, and their time passes only in `advance` of their hosts. For tests. */
  battles: 'timed' | 'stepped'
  /** The most battles that run at once. */
  maxMatches: number
  /** Rooms' matches and trainings are drawn from it: the same seed and requests give the same ones. */
  seed: number
  /** ms since 1970. */
  now(): number
  log(line: string): void
}

/** Server types with a port of their own; requests to all others go to the connector. */
const endpoints = new Map<string, Endpoint>([
  ['gate', 'gate'],
  ['WispwoldBattle', 'battle'],
  ['battleConnector', 'battle'],
  ['clientHostPing', 'battle'],
])

const FIRST_USER_ID = 10_001

/** All players of the server, and the answers to their requests. */
export class Game {
  readonly faults = new Faults()
  readonly background: Background
  readonly ports: Record<Endpoint, number> = { gate: 0, connector: 0, battle: 0 }
  readonly entrance = new Entrance(this.ports)
  readonly rooms = new Rooms(this)
  /** Players who are in a battle, and that battle. */
  readonly battles = new Map<Player, Battle>()
  readonly random: SeededRandom
  readonly matchmaker: Matchmaker
  readonly records: Records
  readonly residents: readonly Resident[]
  private readonly _players = new Map<string, Player>()
  private readonly peers: Record<Endpoint, Map<Player, Peer>> = { gate: new Map(), connector: new Map(), battle: new Map() }
  private readonly store: PlayerStore | null

  constructor(
    readonly wire: Wire,
    readonly options: GameOptions,
  ) {
    this.background = new Background(options.battles === 'stepped', options.log)
    this.random = new SeededRandom(options.seed)
    this.matchmaker = new Matchmaker(this)
    this.records = new Records(wire, this)
    promiseSample(this)
    this.residents = makeResidents(this.seconds)
    for (const resident of this.residents) this.addFeatureFields(resident)
    this.store = options.file ? new PlayerStore(options.file, () => this.players.map((player) => player.record)) : null
    for (const record of this.store?.read() ?? []) {
      const player = new Player(record)
      this.addFeatureFields(player)
      this._players.set(player.userID, player)
      for (const resident of this.residents) restoreCounts(resident, player, this)
    }
  }

  now(): number {
    return this.options.now()
  }

  /** The unit of time in most records. */
  get seconds(): number {
    return Math.floor(this.now() / 1000)
  }

  /** Without the residents. */
  get players(): Player[] {
    return [...this._players.values()]
  }

  get everybody(): Player[] {
    return [...this.players, ...this.residents]
  }

  /** Residents are found too. */
  findPlayer(userID: unknown): Player | undefined {
    return this._players.get(String(userID)) ?? this.residents.find((resident) => resident.userID === String(userID))
  }

  statusOf(player: Player): USER_STATUS {
    if (this.rooms.of(player) && !this.battles.has(player)) return USER_STATUS.OnlineRoom
    if (player instanceof Resident) return sealRefusal(player, this) ? USER_STATUS.Offline : player.status
    if (!this.isOnline(player)) return USER_STATUS.Offline
    return player.userInfo.isInBattle ? USER_STATUS.OnlineBattle : USER_STATUS.OnlineFree
  }

  /** Tells every handler's file that exports `onEvent`. */
  emit(player: Player, event: GameEvent): void {
    this.beginDay(player)
    for (const file of handlerFiles()) file.onEvent?.(player, event, this)
  }

  isOnline(player: Player, endpoint: Endpoint = 'connector'): boolean {
    return this.peers[endpoint].has(player)
  }

  /** The host name under which the player's client reaches this server. */
  hostOf(player: Player): string | undefined {
    return this.peers.connector.get(player)?.host
  }

  // --- messages to players: to the connector's connection unless another is named, and dropped if the player isn't connected

  push(player: Player, name: string, body?: Body, endpoint: Endpoint = 'connector'): void {
    this.peers[endpoint].get(player)?.push(name, body)
  }

  /** `onLost` is called if the player isn't connected, or loses the connection before his client has confirmed the push. */
  pushOrElse(player: Player, name: string, body: Body, onLost: () => void): void {
    const peer = this.peers.connector.get(player)
    if (peer) peer.push(name, body, onLost)
    else onLost()
  }

  pushAll(name: string, body?: Body): void {
    for (const peer of this.peers.connector.values()) peer.push(name, body)
  }

  kick(player: Player, reason: KICK_TYPE, endpoint: Endpoint = 'connector'): void {
    this.peers[endpoint].get(player)?.kick(reason)
  }

  /** Cuts the connection as a lost network does. */
  drop(player: Player, endpoint: Endpoint = 'connector'): void {
    this.peers[endpoint].get(player)?.drop()
  }

  // --- signing in

  accountOf(uid: string): Player | undefined {
    return this.players.find((one) => one.uid === uid && one.kind === this.options.guest)
  }

  /** The record for the login's reply. A new account begins here. */
  signIn(peer: Peer, { uid, name }: Visitor): Body {
    const player = this.accountOf(uid) ?? this.newPlayer(uid, name)
    const { userInfo } = player
    const midnight = midnightBefore(this.seconds)
    // Before the player is attached, for the login's reply brings these changes without pushes.
    if (userInfo.loginTime < midnight) this.startDay(player)
    // An older client ends first: if it hasn't got the results of a match yet, he can return to them.
    if (peer.player !== player) this.kick(player, KICK_TYPE.MULTIPLE_LOGIN)
    this.leaveRoom(player)
    this.attach(peer, player)
    this.rooms.setLine(player, ONLINE_STATUS.ON)
    userInfo.curOnlineTime += Math.max(0, (userInfo.lastLogoutTime ?? 0) - Math.max(userInfo.loginTime, midnight))
    userInfo.loginTime = userInfo.lastLogoutTime = this.seconds
    userInfo.loginCookie = randomUUID()
    // Without any measured host, the client would warn of a bad network before every room.
    userInfo.battleServerPingInfo = [{ host: peer.host, port: this.ports.battle, pingNum: 3 }]
    return userInfo
  }

  /**
   * A client that starts anew has no room, unless it can go back to the room's match. If one was being found for it, the search ends, or the others would
   * play without the player.
   */
  private leaveRoom(player: Player): void {
    const room = this.rooms.of(player)
    if (room && this.matchmaker.isSeeking(player)) this.matchmaker.cancel(room, player)
    if (!this.battles.has(player)) this.rooms.leave(player)
  }

  /** A player has one connection to each endpoint. A client with an older one is told that the account is in use elsewhere. */
  attach(peer: Peer, player: Player): void {
    const before = this.peers[peer.endpoint].get(player)
    if (before && before !== peer) {
      if (peer.endpoint === 'connector') before.kick(KICK_TYPE.MULTIPLE_LOGIN)
      else before.close()
    }
    peer.player = player
    this.peers[peer.endpoint].set(player, peer)
  }

  detach(peer: Peer): void {
    this.entrance.leave(peer)
    if (!peer.player || this.peers[peer.endpoint].get(peer.player) !== peer) return
    this.peers[peer.endpoint].delete(peer.player)
    if (peer.endpoint === 'connector') this.rooms.setLine(peer.player, ONLINE_STATUS.OFF)
    if (peer.endpoint === 'battle') battleHostOf(peer.player, this)?.onDisconnect(peer.player)
  }

  private newPlayer(uid: string, name: string): Player {
    const userID = String(FIRST_USER_ID + this._players.size)
    const { guest: kind } = this.options
    const features = fieldsOfHandlers((file) => file.userInfo?.(kind, this.seconds))
    const userInfo = { ...newUserInfo(userID, uid, name, this.seconds), ...fieldsOfKind(kind, this.seconds), ...features }
    const player = new Player({ userInfo, parts: { kind } })
    this._players.set(userID, player)
    return player
  }

  /** Adds the fields of all features that the record lacks: for residents, and for players from an older file. */
  private addFeatureFields({ record }: Player): void {
    record.userInfo = { ...fieldsOfHandlers((file) => file.userInfo?.('plain', this.seconds)), ...record.userInfo }
  }

  /** Begins a new day for a player who has been online over midnight, at his next request or event. */
  beginDay(player: Player): void {
    if (this.isOnline(player) && player.userInfo.loginTime < midnightBefore(this.seconds)) this.startDay(player)
  }

  /** Each day counts as one login. `loginTime` is set before that is told, or the event would begin the day again. */
  private startDay(player: Player): void {
    updateUser(player, { ...this.newDay(player), loginTime: this.seconds }, this)
    this.emit(player, { type: 'loginDay', count: 1 })
  }

  /** The fields that change with a new day. A new account keeps the values that its kind has for the first day. */
  private newDay(player: Player): Body {
    const { loginTime, totalLoginDay } = player.userInfo
    const isNewWeek = loginTime < mondayBefore(this.seconds)
    const ofFeatures = (file: HandlerFile) => ({ ...file.newDay?.(player, this), ...(isNewWeek && file.newWeek?.(player, this)) })
    const begunAnew = loginTime ? { ...newDay(), ...fieldsOfHandlers(ofFeatures) } : {}
    return { ...begunAnew, totalLoginDay: totalLoginDay + 1, frontDayIndex: quietNotices(player.kind, visitsOf(player).days++) }
  }

  // --- requests

  async answer(peer: Peer, route: string, request: Body): Promise<Reply> {
    const found = findAnswer(route)
    if (!found || (endpoints.get(route.split('.')[0]) ?? 'connector') !== peer.endpoint) {
      this.options.log(`unknown route: ${route}`)
      return refuse(`服务器不认识请求：${route}`)
    }
    if (!found.guests && !peer.player) return refuse('请先登录')
    if (peer.player && peer.endpoint === 'connector') {
      this.beginDay(peer.player)
      // The client asks for the time every few seconds, so the last request tells when the player left.
      peer.player.userInfo.lastLogoutTime = this.seconds
      postKept(peer.player, this)
      // A window about it would lie over the fight.
      if (!this.battles.has(peer.player)) endExpired(peer.player, this)
      this.rooms.removeAbsentMembers()
    }
    const reply = await (found.guests ? found.answer(peer, request, this) : found.answer(peer.player as Player, request, this))
    if (peer.endpoint !== 'battle') this.save()
    return reply ?? { code: 0 }
  }

  /** To be called after changes of players outside of a request in the lobby. */
  save(): void {
    this.store?.scheduleWrite()
  }

  close(): void {
    this.matchmaker.close()
    this.background.close()
    this.store?.write()
  }
}
