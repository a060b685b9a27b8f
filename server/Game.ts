import { randomUUID } from 'node:crypto'
import { CustomizeType, KICK_TYPE, ONLINE_STATUS, USER_STATUS } from '#common/define/Enums'
import { isOwnMachine } from '#common/hosts'
import type { Reply } from '#net/reply'
import type { Body } from '#server/answers'
import { refuse } from '#server/answers'
import { Background } from '#server/Background'
import { Matchmaker } from '#server/battle/Matchmaker'
import { SeededRandom } from '#server/battle/SeededRandom'
import type { Battle } from '#server/battles'
import { battleHostOf } from '#server/battles'
import { updateUser } from '#server/belongings'
import type { Caller, Guest } from '#server/callers'
import { digestOf, isSame, newGuest } from '#server/callers'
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
import { objectionToName } from '#server/names'
import { newDay, newUserInfo } from '#server/newPlayer'
import type { Endpoint, OnLost, Peer } from '#server/Peer'
import { Player } from '#server/Player'
import { postKept } from '#server/PlayerActivity'
import { PlayerStore } from '#server/PlayerStore'
import { Rooms } from '#server/Rooms'
import { preparePast, promiseSample } from '#server/records/pastBattles'
import { Records } from '#server/records/Records'
import { readRequest } from '#server/requests'
import { makeResidents, Resident } from '#server/residents'
import { rejoinTownCircles } from '#server/social/circles'
import { restoreCounts } from '#server/social/ties'
import { isWatching } from '#server/tv/audience'
import { prepareResidentsMatch } from '#server/tv/liveBattles'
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
/** The status of a spectator, whom clients let nobody invite. */
const WATCHING = 2 as USER_STATUS
/** How often the server looks who has changed. */
const LOOK_MS = 300
/** For whoever has only logged in and left, so that a broken line doesn't lose him his way back. */
const FORGET_SECONDS = 60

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
  /** By `uid`: one player of each kind of guest. */
  private readonly accounts = new Map<string, Player[]>()
  /** Players who have done nothing but log in, with their records after that. They aren't kept. */
  private readonly newcomers = new Map<Player, string>()
  private lastUserID = FIRST_USER_ID - 1
  private readonly peers: Record<Endpoint, Map<Player, Peer>> = { gate: new Map(), connector: new Map(), battle: new Map() }
  private readonly store: PlayerStore | null
  private look: Promise<void> | undefined

  constructor(
    readonly wire: Wire,
    readonly options: GameOptions,
  ) {
    this.background = new Background(options.battles === 'stepped', options.log)
    this.random = new SeededRandom(options.seed)
    this.matchmaker = new Matchmaker(this)
    this.records = new Records(wire, this)
    promiseSample(this)
    preparePast(this)
    prepareResidentsMatch(this)
    this.residents = makeResidents(this.seconds)
    for (const resident of this.residents) this.addFeatureFields(resident)
    this.store = options.file ? new PlayerStore(options.file, options.log) : null
    for (const record of this.store?.read() ?? []) {
      const player = new Player(record)
      this.addFeatureFields(player)
      this.add(player)
      for (const resident of this.residents) restoreCounts(resident, player, this)
      rejoinTownCircles(player, this)
    }
    this.store?.remember(this.players)
    this.background.every(LOOK_MS, 'players', () => {
      // Among many players the last look may still go on.
      this.look ??= this.background.inSlices('players', this.lookAtPlayers()).finally(() => {
        this.look = undefined
      })
    })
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

  /** Whoever has lost his connection keeps his seat in a room for a while, but couldn't hear a friend. */
  statusOf(player: Player): USER_STATUS {
    const isResident = player instanceof Resident
    if (!isResident && !this.isOnline(player)) return USER_STATUS.Offline
    if (this.rooms.of(player) && !this.battles.has(player)) return USER_STATUS.OnlineRoom
    if (isResident) return sealRefusal(player, this) ? USER_STATUS.Offline : player.status
    if (player.userInfo.isInBattle) return USER_STATUS.OnlineBattle
    return isWatching(player, this) ? WATCHING : USER_STATUS.OnlineFree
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
    return this.peers.connector.get(player)?.caller.host
  }

  /** Where the player's client finds this server's web pages. A page by HTTPS, too, reaches its own computer without encryption. */
  webAddressOf(player: Player): string {
    const { host = '', isEncrypted } = this.peers.connector.get(player)?.caller ?? {}
    return `${isEncrypted && !isOwnMachine(host) ? 'https' : 'http'}://${host}:${this.ports.gate}`
  }

  /** Whether this caller is the client that is in the lobby as this player. */
  isClientOf(player: Player, caller: Caller): boolean {
    const lobby = this.peers.connector.get(player)
    return !!lobby && isSame(lobby.caller, caller)
  }

  // --- messages to players: to the connector's connection unless another is named, and dropped if the player isn't connected

  push(player: Player, name: string, body?: Body, endpoint: Endpoint = 'connector'): void {
    this.peers[endpoint].get(player)?.push(name, body)
  }

  /** `onLost` is called if the player isn't connected, or loses the connection before his client has confirmed the push. */
  pushOrElse(player: Player, name: string, body: Body, onLost: () => void): void {
    this.push(player, name, body)
    this.ifLost(player, onLost)
  }

  /** The same for the reply that is being made to him. */
  ifLost(player: Player, onLost: OnLost): void {
    const peer = this.peers.connector.get(player)
    if (peer) peer.ifLost(onLost)
    else onLost(false)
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
    return this.accounts.get(uid)?.find(({ kind }) => kind === this.options.guest)
  }

  /** The account of a browser's cookie, or a new one if somebody else's cookie has opened that before. */
  guestOf(cookie: Guest | undefined): Guest {
    if (!cookie) return newGuest()
    const { account, secret } = cookie
    const digests = (this.accounts.get(account) ?? []).flatMap((player) => (player.record.parts.secret as string | undefined) ?? [])
    if (digests.some((digest) => !secret || digest !== digestOf(secret))) return newGuest()
    return secret ? cookie : newGuest(account)
  }

  /** The record for the login's reply. A new account begins here. */
  signIn(peer: Peer, { uid, name, secret }: Visitor): Body {
    const player = this.accountOf(uid) ?? this.newPlayer(uid, name)
    if (secret) player.record.parts.secret = digestOf(secret)
    const { userInfo } = player
    // Before the player is attached, for the login's reply brings these changes without pushes.
    if (this.isOfAnotherDay(player)) this.startDay(player)
    // An older client ends first: if it hasn't got the results of a match yet, he can return to them.
    if (peer.player !== player) this.kick(player, KICK_TYPE.MULTIPLE_LOGIN)
    this.endBattleLine(player)
    this.leaveRoom(player)
    this.attach(peer, player)
    this.rooms.setLine(player, ONLINE_STATUS.ON)
    this.endAbsence(player)
    userInfo.loginCookie = randomUUID()
    // Without any measured host, the client would warn of a bad network before every room.
    userInfo.battleServerPingInfo = [{ host: peer.caller.host, port: this.ports.battle, pingNum: 3 }]
    return userInfo
  }

  /** What lies between his last request and now doesn't count as time online. */
  private endAbsence(player: Player): void {
    const { userInfo } = player
    // `lastSeen` lies in the future if the clock of this computer was ahead then.
    userInfo.curOnlineTime += Math.max(0, Math.min(player.lastSeen, this.seconds) - Math.max(userInfo.loginTime, midnightBefore(this.seconds)))
    userInfo.loginTime = userInfo.lastLogoutTime = player.lastSeen = this.seconds
  }

  /** The client has been without a connection. Whoever has done nothing yet isn't kept for that. */
  resume(peer: Peer, player: Player): void {
    this.attach(peer, player)
    if (this.isNewcomer(player)) return
    this.beginDay(player)
    this.endAbsence(player)
  }

  /** An older client's, which would get the results in place of the new one. It isn't closed, because that client would reconnect. */
  private endBattleLine(player: Player): void {
    const peer = this.peers.battle.get(player)
    if (!peer) return
    this.detach(peer)
    peer.player = null
  }

  /**
   * A client that starts anew has no room, unless it can go back to the room's match. If one was being found for it, the search ends, or the others would
   * play without the player.
   */
  private leaveRoom(player: Player): void {
    const room = this.rooms.of(player)
    this.matchmaker.startWith(player)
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
    if (peer.endpoint === 'connector') {
      this.rooms.setLine(peer.player, ONLINE_STATUS.OFF)
      if (!this.isNewcomer(peer.player)) peer.player.userInfo.lastLogoutTime = peer.player.lastSeen
    }
    if (peer.endpoint === 'battle') battleHostOf(peer.player, this)?.onDisconnect(peer.player)
  }

  private newPlayer(uid: string, name: string): Player {
    const userID = String(this.lastUserID + 1)
    const { guest: kind } = this.options
    const features = fieldsOfHandlers((file) => file.userInfo?.(kind, this.seconds))
    const ownName = objectionToName(name, this) ? '' : name
    const userInfo = { ...newUserInfo(userID, uid, ownName, this.seconds), ...fieldsOfKind(kind, this.seconds), ...features }
    const player = new Player({ userInfo, parts: { kind } })
    this.add(player)
    return player
  }

  private add(player: Player): void {
    const { userID, uid } = player
    this._players.set(userID, player)
    this.accounts.set(uid, [...(this.accounts.get(uid) ?? []), player])
    this.lastUserID = Math.max(this.lastUserID, Number(userID))
  }

  private forget(player: Player): void {
    const { userID, uid } = player
    this.newcomers.delete(player)
    this._players.delete(userID)
    const others = this.accounts.get(uid)!.filter((one) => one !== player)
    if (others.length > 0) this.accounts.set(uid, others)
    else this.accounts.delete(uid)
  }

  isNewcomer(player: Player): boolean {
    if (this.newcomers.get(player) !== player.text) this.newcomers.delete(player)
    return this.newcomers.has(player)
  }

  /** After the login of a player who hasn't done anything before. */
  addNewcomer(player: Player): void {
    this.newcomers.set(player, player.text)
  }

  /** Keeps whoever has changed. To write a record down takes a while, so at the end only those are left that have changed meanwhile. */
  private *lookAtPlayers(): Iterator<void> {
    for (const player of this.players) {
      const hasLeft = this.isNewcomer(player) && !this.isOnline(player) && this.seconds - player.lastSeen > FORGET_SECONDS
      if (hasLeft) this.forget(player)
      yield
    }
    this.store?.write(this.players.filter((player) => !this.isNewcomer(player)))
  }

  /** Adds the fields of all features that the record lacks: for residents, and for players from an older file. */
  private addFeatureFields({ record }: Player): void {
    const fields = fieldsOfHandlers((file) => file.userInfo?.('plain', this.seconds))
    record.userInfo = { ...fields, ...record.userInfo }
    // Before there was a plain one, 0 stood for none.
    record.userInfo.backgroundFrameID ||= fields.backgroundFrameID
    // Once each role had its own of these; now one is chosen for all.
    for (const type of [CustomizeType.hallwayFx, CustomizeType.honorTip]) {
      const role = Object.values<Body>(record.userInfo.roleData).find(({ useCustomize }) => useCustomize?.[type])
      if (role) record.userInfo.useCustomize = { [type]: role.useCustomize[type], ...record.userInfo.useCustomize }
    }
  }

  /** Begins a new day for a player who has been online over midnight, at his next request or event. */
  beginDay(player: Player): void {
    if (this.isOnline(player) && this.isOfAnotherDay(player)) this.startDay(player)
  }

  /** Also of a later one, if the clock of this computer was wrong. */
  private isOfAnotherDay({ userInfo }: Player): boolean {
    return midnightBefore(userInfo.loginTime) !== midnightBefore(this.seconds)
  }

  /** Each day counts as one login. `loginTime` is set before that is told, or the event would begin the day again. */
  private startDay(player: Player): void {
    updateUser(player, { ...this.newDay(player), loginTime: this.seconds }, this)
    this.emit(player, { type: 'loginDay', count: 1 })
  }

  /** The fields that change with a new day. A new account keeps the values that its kind has for the first day. */
  private newDay(player: Player): Body {
    const { loginTime, totalLoginDay } = player.userInfo
    const isNewWeek = mondayBefore(loginTime) !== mondayBefore(this.seconds)
    const ofFeatures = (file: HandlerFile) => ({ ...file.newDay?.(player, this), ...(isNewWeek && file.newWeek?.(player, this)) })
    const begunAnew = loginTime ? { ...newDay(), ...fieldsOfHandlers(ofFeatures) } : {}
    return { ...begunAnew, totalLoginDay: totalLoginDay + 1, frontDayIndex: quietNotices(player.kind, visitsOf(player).days++) }
  }

  // --- requests

  async answer(peer: Peer, route: string, body: Body): Promise<Reply> {
    const found = findAnswer(route)
    if (!found || (endpoints.get(route.split('.')[0]) ?? 'connector') !== peer.endpoint) {
      this.options.log(`unknown route: ${route}`)
      return refuse(`服务器不认识请求：${route}`)
    }
    if (!found.guests && !peer.player) return refuse('请先登录')
    if (peer.player && peer.endpoint === 'connector') {
      this.beginDay(peer.player)
      // The client asks for the time every few seconds, so the last request tells when the player left.
      peer.player.lastSeen = this.seconds
      postKept(peer.player, this)
      // A window about it would lie over the fight.
      if (!this.battles.has(peer.player)) endExpired(peer.player, this)
      this.rooms.removeAbsentMembers()
    }
    const request = readRequest(body)
    const reply = await (found.guests ? found.answer(peer, request, this) : found.answer(peer.player as Player, request, this))
    return reply ?? { code: 0 }
  }

  close(): void {
    this.background.close()
    this.store?.close(this.players.filter((player) => !this.isNewcomer(player)))
  }
}
