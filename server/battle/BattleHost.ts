import { BATTLE_STATUS, GameModeID, KICK_TYPE, RoleType, RoomState } from '#common/define/Enums'
import type { IBattleSettlement } from '#common/define/settlement'
import { TypeDefine } from '#common/define/TypeDefine'
import type { Reply } from '#net/reply'
import type { Body } from '#server/answers'
import { refuse } from '#server/answers'
import type { Push } from '#server/battle/Match'
import { Match } from '#server/battle/Match'
import type { Operation } from '#server/battle/operations'
import { GARBLED, NOT_NOW } from '#server/battle/refusals'
import { Settlement } from '#server/battle/Settlement'
import { isPractice, isTeamBattle } from '#server/battle/seating'
import { usersInfoOf } from '#server/battle/snapshot'
import type { Seat } from '#server/battle/state'
import { RECORD } from '#server/battle/state'
import { FRAME_MS, framesOf } from '#server/battle/tuning'
import type { Battle } from '#server/battles'
import { setBattle } from '#server/battles'
import { cardOf } from '#server/cards'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import type { Room } from '#server/Room'
import { Recorder } from '#server/records/Recorder'
import type { Request } from '#server/requests'
import { hasBlocked } from '#server/social/ties'
import { rows } from '#server/tables'
import { spectatorsOf } from '#server/tv/audience'

/** ms that the host waits for slow clients, before it sends them away, and for those who have missed the results. */
const WAITS_MS = { loading: 45_000, loadingAlone: 300_000, openingPass: 25_000, kick: 1000, kickWithoutSettlement: 3000, kickAfterTrial: 200, return: 60_000 }
const POLL_MS = 8
const MAX_FRAMES_AT_ONCE = 30
/** A match that is later than half a minute doesn't catch up: the computer was asleep, or its clock was set. */
const MAX_FRAMES_BEHIND = framesOf(30_000)
/** Loading screens recognise computer players by this, and make up their progress. */
const BOT_ID = /AI/

/** How far an attendee's client is. */
enum Client {
  Awaited,
  Loading,
  Loaded,
  HasSeenOpening,
  /** Gets the match's pushes. */
  Following,
}

/** A person on a seat, or a commentator. */
interface Attendee {
  player: Player
  seat?: Seat
  client: Client
  /** He has declined to return to the match. */
  hasDeclined?: boolean
  /** The match is over, and he gets these as soon as he is back. */
  results?: IBattleSettlement
}

/** Connects a match with its players' sockets: how they enter and leave, the clock, and who gets which push. All its waits are counted in frames. */
export class BattleHost implements Battle {
  readonly host = this
  private readonly attendees = new Map<Player, Attendee>()
  private settlement: Settlement
  private recorder: Recorder | undefined
  private ticks = 0
  /** When tick 0 was, on the game's clock. */
  private origin: number
  private delayedCalls: { tick: number; run(): void }[] = []
  private stopClock = () => {}
  /** Ends the wait for clients that are slow to load, or to show the opening. */
  private stopWaiting = () => {}
  private isClosed = false
  /** All persons have left or are out, and the rest is played in the background. The settlements of those who are still here close this frame. */
  private lastShownFrame: number | undefined

  constructor(
    private readonly game: Game,
    public match: Match,
    private readonly rooms: readonly Room[],
  ) {
    this.origin = game.now()
    this.settlement = new Settlement(match, game)
  }

  private get name(): string {
    return `battle ${this.match.plan.battleID}`
  }

  private get isPlayedInBackground(): boolean {
    return this.lastShownFrame !== undefined
  }

  get battleData(): Body {
    return this.battleDataFor()
  }

  /** With what only this player knows. */
  private battleDataFor(viewer?: Player): Body {
    const { match, game } = this
    const commentators = [...this.attendees.values()].filter(({ seat }) => !seat)
    return {
      ...match.snapshot(match.seatOf(viewer?.userID)),
      audienceNum: viewer ? spectatorsOf({ match, userID: viewer.userID }, game).length : 0,
      commentatorList: commentators.map(({ player }) => ({ userID: player.userID, camp: RoleType.HUMAN })),
    }
  }

  get loadData(): Body {
    return { usersInfo: usersInfoOf(this.match) }
  }

  open(): void {
    this.run()
    this.waitForLoading()
    try {
      this.inviteAll()
    } catch (error) {
      this.breakOff()
      throw error
    }
  }

  /**
   * If nobody else waits, not even in his room to watch him, the player may take some minutes longer, and in practice as long as he likes, while he is
   * connected.
   */
  private waitForLoading(): void {
    this.stopWaiting = this.after(WAITS_MS.loading, () => {
      const inRooms = this.rooms.flatMap(({ members }) => [...members.keys()]).filter((one) => this.game.isOnline(one))
      const isAlone = this.attendees.size === 1 && inRooms.length <= 1 && this.ticks < framesOf(WAITS_MS.loadingAlone)
      if ((isAlone || isPractice(this.match.plan.battleType)) && this.persons.some(({ player }) => this.game.isOnline(player, 'battle'))) {
        this.waitForLoading()
        return
      }
      this.beginOpeningPass()
      this.startIfReady()
    })
  }

  private inviteAll(): void {
    const { game, match, rooms } = this
    for (const room of rooms) room.change({ roomStartGameTime: game.now(), videoID: match.plan.battleID })
    for (const seat of match.seats.filter(({ isBot }) => !isBot)) this.invite(game.findPlayer(seat.userID)!, seat)
    for (const { userID } of rooms.flatMap((room) => room.info.commentatorArr ?? [])) {
      const player = game.findPlayer(userID)
      if (player && game.isOnline(player)) this.invite(player)
    }
  }

  /** Also once more, for a player who has missed the results. */
  private run(): void {
    this.isClosed = false
    // The time since it was closed has no frames, or the player would have less time to return.
    this.origin = this.game.now() - this.ticks * FRAME_MS
    this.game.matchmaker.hosts.add(this)
    this.stopClock()
    this.stopClock = this.game.background.every(
      POLL_MS,
      this.name,
      () => this.catchUp(),
      () => this.breakOff(),
    )
  }

  private close(): void {
    this.stopClock()
    this.isClosed = true
    this.game.matchmaker.hosts.delete(this)
  }

  // --- the clock

  /** Advances the battle by this many frames. Stepped battles advance only by this. */
  advance(frames = 1): void {
    for (let i = 0; i < frames && !this.isClosed; i++) {
      this.ticks++
      if (this.match.status === BATTLE_STATUS.RUNNING && !this.isPlayedInBackground) this.step()
      const due = this.delayedCalls.filter(({ tick }) => tick <= this.ticks)
      if (due.length > 0) this.delayedCalls = this.delayedCalls.filter((call) => !due.includes(call))
      for (const { run } of due) run()
      if (this.match.outcome && this.attendees.size === 0 && this.delayedCalls.length === 0) this.close()
    }
  }

  /** Puts any push into the coming frame: for everybody and the record. */
  inject(name: string, body: Body = {}): void {
    this.sendPushes()
    this.deliver({ name, body })
  }

  private catchUp(): void {
    let late = Math.floor((this.game.now() - this.origin) / FRAME_MS) - this.ticks
    // The match continues from its present frame. Else it would run to its end at once, or stand still.
    if (late < 0 || late > MAX_FRAMES_BEHIND) {
      this.origin = this.game.now() - this.ticks * FRAME_MS
      late = 0
    }
    this.advance(Math.min(MAX_FRAMES_AT_ONCE, late))
  }

  /** After an error in this match. Its rooms can play again. */
  private breakOff(): void {
    this.close()
    this.match.abort()
    this.giveRecordUp()
    for (const room of this.rooms) this.returnRoom(room)
    for (const attendee of this.attendees.values()) {
      this.release(attendee)
      this.game.kick(attendee.player, KICK_TYPE.NO_BATTLE_OBJ, 'battle')
    }
  }

  /** Returns what cancels the call. */
  private after(ms: number, run: () => void): () => void {
    const call = { tick: this.ticks + framesOf(ms), run }
    this.delayedCalls.push(call)
    return () => {
      this.delayedCalls = this.delayedCalls.filter((other) => other !== call)
    }
  }

  private step(): void {
    this.match.step()
    const { frameId, mode, outcome } = this.match
    const dismissed = this.persons.filter(({ seat }) => mode.dismissed.includes(seat!))
    mode.dismissed.length = 0
    // Also when nobody is left: 0 of 0.
    const isDeserted = !outcome && dismissed.length === this.persons.length
    const leaving = outcome || isDeserted ? [] : dismissed
    this.sendPushes(leaving)
    for (const attendee of leaving) this.sendSettlement(attendee)
    if (outcome) this.finish()
    if (!isDeserted) return
    // Whoever is still here gets his results when the rest has been played, so that these are final and the record can be watched.
    this.lastShownFrame = frameId + 1
    this.game.background.inSlices(this.name, this.playToEnd(), () => this.breakOff())
  }

  // --- entering

  /** The client gets everything that it has to load. One that comes back while others are still awaited enters again. */
  enter(player: Player): void {
    this.reach(player, Client.Loading)
    this.send(player, 'prepareStartBattle', this.battleDataFor(player))
    if (this.match.status >= BATTLE_STATUS.WAIT_USER_REQUEST_START) this.send(player, 'allLoadOk')
    this.rejoin(player)
  }

  /** Returns what the client has to load. A new connection gets no pushes of the match until it has asked for a snapshot. */
  rejoin(player: Player): Body {
    this.awaitAgain(this.attendees.get(player)!)
    for (const { userID, isBot } of this.match.seats) if (isBot && !BOT_ID.test(userID)) this.send(player, 'BATTLE_LOAD_PROGRESS', { userID, progress: 100 })
    this.startIfReady()
    return this.battleDataFor(player)
  }

  sendProgress(player: Player, progress: number): void {
    for (const other of this.attendees.keys()) if (other !== player) this.send(other, 'BATTLE_LOAD_PROGRESS', { userID: player.userID, progress })
  }

  onLoaded(player: Player): void {
    this.reach(player, Client.Loaded)
    this.startIfReady()
  }

  onOpeningSeen(player: Player): void {
    this.reach(player, Client.HasSeenOpening)
    this.startIfReady()
  }

  /** Returns a snapshot, from which the pushes go on. Only a client that has finished loading asks for one. */
  resume(player: Player): Body {
    const attendee = this.attendees.get(player)!
    this.sendPushes()
    if (attendee.seat) this.match.takeOver.onReconnect(attendee.seat)
    // Who asks before the start still has to show the opening.
    this.reach(player, this.match.startTime > 0 ? Client.Following : Client.Loaded)
    const battleData = this.battleDataFor(player)
    this.startIfReady()
    if (attendee.results) this.sendResults(attendee, attendee.results)
    return battleData
  }

  onDisconnect(player: Player): void {
    const attendee = this.attendees.get(player)!
    this.awaitAgain(attendee)
    if (attendee.seat) this.match.takeOver.onDisconnect(attendee.seat)
  }

  private reach(player: Player, step: Client): void {
    const attendee = this.attendees.get(player)!
    attendee.client = Math.max(attendee.client, step)
  }

  /** Gets no pushes until his client has reported again. It may still have the match loaded. */
  private awaitAgain(attendee: Attendee): void {
    attendee.client = Math.min(attendee.client, Client.Loading)
  }

  private get persons(): Attendee[] {
    return [...this.attendees.values()].filter(({ seat, results }) => seat && !results)
  }

  private invite(player: Player, seat?: Seat): void {
    const game = this.game
    this.attendees.set(player, { player, seat, client: Client.Awaited })
    setBattle(player, this, game)
    if (seat) game.push(player, 'initUsersInfo', this.loadData)
    // The client only finds out that it is a commentator on the way back into a battle, so a commentator gets that push.
    game.push(player, seat ? 'initBattleServerInfo' : 'LOGIN_BATTLE', { host: game.hostOf(player), port: game.ports.battle })
  }

  private startIfReady(): void {
    const { match, persons } = this
    if (match.status === BATTLE_STATUS.WAIT_USER_LOGIN && persons.every(({ client }) => client > Client.Awaited)) match.status = BATTLE_STATUS.LOADING
    if (persons.every(({ client }) => client >= Client.Loaded)) this.beginOpeningPass()
    // Nobody who has loaded is still in the opening pass. The others aren't waited for.
    if (persons.every(({ client }) => client !== Client.Loaded)) this.start()
  }

  private beginOpeningPass(): void {
    if (this.match.status >= BATTLE_STATUS.WAIT_USER_REQUEST_START) return
    this.match.status = BATTLE_STATUS.WAIT_USER_REQUEST_START
    this.stopWaiting()
    for (const player of this.attendees.keys()) this.send(player, 'allLoadOk')
    this.stopWaiting = this.after(WAITS_MS.openingPass, () => this.start())
  }

  private start(): void {
    const { match, game } = this
    if (match.status !== BATTLE_STATUS.WAIT_USER_REQUEST_START) return
    this.stopWaiting()
    this.sendPushes()
    match.start(game.now())
    if (!isPractice(match.plan.battleType)) this.recorder = new Recorder(match, game.records)
    const { startTime, endTime, voiceID } = match.snapshot()
    for (const attendee of this.attendees.values()) {
      const isHere = attendee.client >= Client.Loaded
      if (isHere) attendee.client = Client.Following
      if (attendee.seat && isHere) match.takeOver.onReconnect(attendee.seat)
      else if (attendee.seat) match.takeOver.onDisconnect(attendee.seat)
      this.send(attendee.player, 'startBattle', { startTime, endTime, voiceID })
    }
    for (const room of this.rooms) room.change({ battleStartTime: startTime })
  }

  // --- playing

  act(player: Player, operation: Operation, request: Request): Reply {
    const reply = this.attendees.get(player)?.seat ? this.match.act(player.userID, operation, request) : this.comment(player, operation, request)
    this.sendPushes()
    return reply
  }

  /** A commentator may chat, and no more. */
  private comment(player: Player, operation: Operation, request: Request): Reply {
    if (operation !== 'broadcastChannel') return refuse(NOT_NOW)
    return this.match.talk.say({ userID: player.userID, card: cardOf(player) }, request) ? refuse(GARBLED) : { code: 0 }
  }

  /** `leaving`: their settlements close the frame, in place of its push. */
  private sendPushes(leaving: readonly Attendee[] = []): void {
    for (const push of this.match.takePushes()) this.deliver(push, push.name === 'BATTLE_BRO_FRAME' ? leaving : [])
  }

  private deliver({ name, body, to }: Push, except: readonly Attendee[] = []): void {
    if (!to || to.includes(RECORD.userID)) this.record((recorder) => recorder.add(name, body))
    if (this.isPlayedInBackground) return
    for (const attendee of this.attendees.values()) {
      const { player, client } = attendee
      // Not by his `shieldList`: the portrait would be marked as silenced, and he couldn't undo it there.
      if (name === 'BATTLE_BRO_CHANNEL' && hasBlocked(player, { userID: body.userID })) continue
      if (client === Client.Following && !except.includes(attendee) && (!to || to.includes(player.userID))) this.send(player, name, body)
    }
  }

  /** A match whose record can't be written goes on without. */
  private record(write: (recorder: Recorder) => void): void {
    const { recorder } = this
    if (!recorder) return
    this.game.background.guard(
      `${this.name}, record`,
      () => write(recorder),
      () => this.giveRecordUp(),
    )
  }

  private giveRecordUp(): void {
    this.recorder?.giveUp()
    this.recorder = undefined
  }

  private send(player: Player, name: string, body?: Body): void {
    this.game.push(player, name, body, 'battle')
  }

  // --- trials, which their clients direct

  /** Begins the same match again, with the same uids. It runs at once. */
  restart(): void {
    const match = new Match(this.match.plan)
    this.match = match
    this.settlement = new Settlement(match, this.game)
    match.start(this.game.now())
    const { startTime, endTime, voiceID } = match.snapshot()
    for (const attendee of this.persons) {
      attendee.seat = match.seatOf(attendee.player.userID)
      this.send(attendee.player, 'startBattleReset', { startTime, endTime, voiceID, battleInfo: this.battleData })
    }
  }

  /** The kick comes a moment later, so that the client gets its reply first. */
  endWithoutSettlement(reason: KICK_TYPE): void {
    this.match.abort()
    for (const room of this.rooms) this.returnRoom(room)
    for (const attendee of this.attendees.values()) {
      this.release(attendee)
      this.kickAfter(WAITS_MS.kickAfterTrial, attendee.player, reason)
    }
  }

  // --- leaving

  /** Whoever is out of the match may go ahead to his room, if that outlasts the match. */
  keepsRoomOf(player: Player): boolean {
    const { seat, results } = this.attendees.get(player)!
    const isOut = !!results || (seat && seat.overTime !== null)
    return !!isOut && this.rooms.some((room) => room.members.has(player) && this.outlastsMatch(room))
  }

  /** The next frame brings an eliminated player his settlement. Anybody else leaves at once, and a bot takes his seat; from practice everybody does. */
  leave(player: Player): void {
    const { match } = this
    const attendee = this.attendees.get(player)!
    const { seat } = attendee
    if (attendee.results) {
      this.sendHome(attendee)
      return
    }
    attendee.hasDeclined = !this.game.isOnline(player, 'battle')
    if (seat && seat.overTime !== null && !isPractice(match.plan.battleType)) {
      match.mode.dismissed.push(seat)
      return
    }
    const isCalledOff = !!seat && match.plan.mode === GameModeID.customRoom && this.persons.length === 1
    if (seat) match.takeOver.onLeave(seat)
    if (seat) this.settlement.settle(player, seat)
    for (const other of this.attendees.keys()) this.send(other, 'leaveBattle', { userID: player.userID })
    this.release(attendee)
    // The way out of watching one's teammates waits for the server, which has no results to show for practice.
    if (seat && seat.overTime !== null) this.kickAfter(WAITS_MS.kickAfterTrial, player, KICK_TYPE.NO_BATTLE_OBJ)
    else this.game.kick(player, KICK_TYPE.GAME_OVER, 'battle')
    this.startIfReady()
    this.sendPushes()
    if (isCalledOff) this.abort()
  }

  /** Ends the match without a result. */
  abort(): void {
    this.match.abort()
    if (!this.isPlayedInBackground) this.finish()
  }

  /** Practice ends with its player. */
  private *playToEnd(): Generator<void> {
    if (isPractice(this.match.plan.battleType)) this.match.abort()
    yield* this.match.playOn((push) => this.deliver(push))
    this.finish()
  }

  private finish(): void {
    this.settlement.bookAll()
    this.record((recorder) => recorder.finish(this.settlement.record()))
    this.settlement.noteResidentsRescues()
    this.settlement.log()
    for (const room of this.rooms) this.returnRoom(room)
    for (const attendee of this.attendees.values()) if (!attendee.results) this.sendSettlement(attendee)
  }

  private sendSettlement(attendee: Attendee): void {
    const { player, seat } = attendee
    const record = seat ? this.settlement.settle(player, seat) : this.settlement.record()
    if (this.lastShownFrame) record.frameId = this.lastShownFrame
    const seesMatch = attendee.client === Client.Following && this.game.isOnline(player, 'battle')
    if (seesMatch || !this.canReturn(attendee)) this.sendResults(attendee, record)
    else this.keepResults(attendee, record)
  }

  /** Pushes the changes in the lobby first, because the settlement's screens show them. Then it kicks the player: if the socket were just closed, the client would reconnect. */
  private sendResults(attendee: Attendee, record: IBattleSettlement): void {
    const { player } = attendee
    attendee.results = undefined
    this.release(attendee, () => {
      // A dead line is noticed late, and may have swallowed them. Who looks for his next match already has seen them.
      const isBusy = this.game.battles.has(player) || this.game.matchmaker.isSeeking(player)
      if (this.canReturn(attendee) && !isBusy) this.keepResults(attendee, record)
    })
    this.send(player, 'BATTLE_SETTLEMENT', record)
    // Whoever isn't connected to the battle is in the lobby, and may just be asked whether he wants to return to it.
    if (!this.game.isOnline(player, 'battle')) this.tellInLobby(player)
    // Without the settlement's screens only this reason makes the client leave.
    if (this.hasScreens) this.kickAfter(WAITS_MS.kick, player, KICK_TYPE.GAME_OVER)
    else this.kickAfter(WAITS_MS.kickWithoutSettlement, player, KICK_TYPE.NO_BATTLE_OBJ)
  }

  private get hasScreens(): boolean {
    const { mode, battleType } = this.match.plan
    return rows('instance').find((row) => row.mode === mode && row.type === battleType)?.misc?.showSettlement === undefined
  }

  private canReturn({ seat, client, hasDeclined }: Attendee): boolean {
    return !!seat && client > Client.Awaited && !hasDeclined && this.match.startTime > 0 && this.hasScreens
  }

  /** The player is cut off, or his client still loads. For a while he stays in the battle, so that his way back into it brings the results. */
  private keepResults(attendee: Attendee, results: IBattleSettlement): void {
    const { player } = attendee
    attendee.results = results
    this.awaitAgain(attendee)
    this.attendees.set(player, attendee)
    setBattle(player, this, this.game)
    this.run()
    this.after(WAITS_MS.return, () => {
      if (attendee.results !== results) return
      if (this.game.isOnline(player, 'battle')) this.sendResults(attendee, results)
      else this.sendHome(attendee)
    })
  }

  private sendHome(attendee: Attendee): void {
    attendee.results = undefined
    this.release(attendee)
    this.tellInLobby(attendee.player)
  }

  /** The client there may have no room any more. */
  private tellInLobby(player: Player): void {
    this.game.push(player, 'BATTLE_OVER')
    this.game.rooms.show(player)
  }

  /** Does nothing if the player is in another battle by then. */
  private kickAfter(ms: number, player: Player, reason: KICK_TYPE): void {
    this.after(ms, () => {
      if (!this.game.battles.has(player)) this.game.kick(player, reason, 'battle')
    })
  }

  /** `onLost` is called if the player's line turns out to be dead. */
  private release({ player }: Attendee, onLost = () => {}): void {
    const { game } = this
    // Whoever goes ahead to his room isn't ready for its next match.
    const ownRoom = this.rooms.find((room) => room.members.has(player))
    if (!this.match.outcome) ownRoom?.setStatus(player, RoomState.noReady)
    this.attendees.delete(player)
    setBattle(player, undefined, game)
    // A room whose members have all gone ahead to it needn't wait for those of other rooms.
    const isOver = (room: Room) => ![...room.members.keys()].some((member) => this.attendees.has(member))
    for (const room of this.rooms) if (this.outlastsMatch(room) && isOver(room)) this.returnRoom(room)
    // At last, because `onLost` may bring him back at once.
    game.ifLost(player, onLost)
  }

  /** The others are dissolved: a room that matches automatically would start the next battle at once. */
  private outlastsMatch(room: Room): boolean {
    const { battleType } = this.match.plan
    return (battleType === TypeDefine.BATTLE_TYPE_NORMAL || isTeamBattle(battleType)) && !room.settings.clientData?.matchUserId
  }

  private returnRoom(room: Room): void {
    if (!this.outlastsMatch(room)) {
      this.game.rooms.dissolve(room)
      return
    }
    // Everybody may have left it, or those who were out early play their next match already.
    if (room.members.size === 0 || room.info.videoID !== this.match.plan.battleID) return
    room.endMatch()
    for (const player of room.members.keys()) if (this.attendees.get(player)?.seat) room.setStatus(player, RoomState.noReady)
  }
}
