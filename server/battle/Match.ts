import type { BattlePushes, PushName } from '#battle/define/pushes'
import { BATTLE_STATUS, MicroStatus, RoleType } from '#common/define/Enums'
import { BattleResult } from '#common/define/settlement'
import type { Reply } from '#net/reply'
import type { Body } from '#server/answers'
import { refuse } from '#server/answers'
import { Bots } from '#server/battle/bots/Bots'
import { Ground } from '#server/battle/Ground'
import { modeOf } from '#server/battle/modes/index'
import type { Mode } from '#server/battle/modes/Mode'
import type { HeroOperation, Operation } from '#server/battle/operations'
import { heroOperations, isDeliberate, isHeroOperation, playerOperations } from '#server/battle/operations'
import type { Refusal } from '#server/battle/refusals'
import { GARBLED, NOT_NOW, replyTo } from '#server/battle/refusals'
import { Bags } from '#server/battle/rules/Bags'
import { Boxes } from '#server/battle/rules/Boxes'
import { Doors } from '#server/battle/rules/Doors'
import { Effects } from '#server/battle/rules/Effects'
import { Elements } from '#server/battle/rules/Elements'
import { Heroes } from '#server/battle/rules/Heroes'
import { Items } from '#server/battle/rules/Items'
import { Life } from '#server/battle/rules/Life'
import { Lines } from '#server/battle/rules/Lines'
import { Moves } from '#server/battle/rules/Moves'
import { PlacedEffects } from '#server/battle/rules/PlacedEffects'
import { Skills } from '#server/battle/rules/Skills'
import { Stamina } from '#server/battle/rules/Stamina'
import { Statuses } from '#server/battle/rules/Statuses'
import { TakeOver } from '#server/battle/rules/TakeOver'
import { Talk } from '#server/battle/rules/Talk'
import { Tasks } from '#server/battle/rules/Tasks'
import { Water } from '#server/battle/rules/Water'
import { SeededRandom } from '#server/battle/SeededRandom'
import type { Snapshot } from '#server/battle/snapshot'
import { snapshotOf } from '#server/battle/snapshot'
import type { Outcome, Seat, SeatPlan, Timer } from '#server/battle/state'
import { FRAME_MS, framesOf } from '#server/battle/tuning'
import type { Request } from '#server/requests'

export interface MatchPlan {
  battleID: number
  seed: number
  mode: number
  battleType: number
  mapId: number
  /** In the order of the snapshot: humans first, or team by team. */
  seats: readonly SeatPlan[]
  quiet?: boolean
  /** Only for trials: the id in `ATTask`. */
  taskId?: number
}

export interface Push {
  name: string
  body: Body
  /** User ids, that of `RECORD` among them; without: everybody, and the record. */
  to?: readonly string[]
}

/** One battle: it takes requests and produces pushes. It has no sockets and no clock, and all its random choices follow from its seed. */
export class Match {
  status = BATTLE_STATUS.WAIT_USER_LOGIN
  /** The last frame closed. */
  frameId = 0
  /** Server ms; 0 before the start. */
  startTime = 0
  /** Halts the bots; rules and timers go on. */
  quiet: boolean
  /** True while a trial's command is carried out. Then nothing is too far away, and a coffer needs no key. */
  isDirected = false
  outcome: Outcome | null = null
  readonly random: SeededRandom
  readonly ground: Ground
  readonly seats: readonly Seat[]
  readonly mode: Mode
  readonly doors: Doors
  readonly bots: Bots

  readonly bags = new Bags(this)
  readonly boxes = new Boxes(this)
  readonly effects = new Effects(this)
  readonly elements = new Elements(this)
  readonly heroes = new Heroes(this)
  readonly items = new Items(this)
  readonly life = new Life(this)
  readonly lines = new Lines(this)
  readonly moves = new Moves(this)
  readonly placed = new PlacedEffects(this)
  readonly skills = new Skills(this)
  readonly stamina = new Stamina(this)
  readonly statuses = new Statuses(this)
  readonly takeOver = new TakeOver(this)
  readonly talk = new Talk(this)
  readonly tasks = new Tasks(this)
  readonly water = new Water(this)

  private readonly outbox: Push[] = []
  private readonly timers = new Map<number, Set<() => void>>()
  private lastUid = 0
  private forcedOutcome: Outcome | undefined

  constructor(readonly plan: MatchPlan) {
    this.quiet = plan.quiet ?? false
    this.random = new SeededRandom(plan.seed)
    this.ground = Ground.of(plan.mapId)
    this.doors = new Doors(this)
    this.bots = new Bots(this)
    this.seats = plan.seats.map(newSeat)
    this.mode = modeOf(this)
    this.withoutPushes(() => {
      this.mode.setUp()
      this.elements.setUp()
    })
  }

  /** The next frame, to which requests and their pushes belong. */
  get frame(): number {
    return this.status === BATTLE_STATUS.RUNNING ? this.frameId + 1 : this.frameId
  }

  /** Battle ms of the coming frame. */
  get time(): number {
    return this.frame * FRAME_MS
  }

  /** Server ms of a battle time. */
  toServerTime(time = this.time): number {
    return this.startTime + time
  }

  /** Heroes, boxes, items, effects and elements share the client's entity keys. */
  newUid(): number {
    return ++this.lastUid
  }

  seatOf(userID: string | undefined): Seat | undefined {
    return this.seats.find((seat) => seat.userID === userID)
  }

  campOf(camp: number): Seat[] {
    return this.seats.filter((seat) => seat.camp === camp)
  }

  snapshot(viewer?: Seat): Snapshot {
    return snapshotOf(this, viewer)
  }

  // --- requests and time

  start(startTime: number): void {
    this.startTime = startTime
    this.status = BATTLE_STATUS.RUNNING
  }

  /** Carries out a player's request at once, or refuses it without changing anything. */
  act(userID: string, operation: Operation, request: Request = {}): Reply {
    const seat = this.seatOf(userID)
    if (!seat) return refuse(GARBLED)
    if (isDeliberate(operation)) seat.idleSince = this.time
    if (!isHeroOperation(operation)) return replyTo(playerOperations[operation](this, seat, request))
    if (seat.isTakenOver) return refuse(NOT_NOW)
    return replyTo(this.perform(seat, operation, request))
  }

  /** Carries out an operation of a hero, for persons and bots alike. */
  perform(seat: Seat, operation: HeroOperation, request: Request): Refusal {
    return this.status === BATTLE_STATUS.RUNNING && seat.overTime === null ? heroOperations[operation](this, seat.hero, request) : NOT_NOW
  }

  /** Plays one frame. Heroes move last, because the client applies a frame's pushes before it moves anybody. */
  step(): void {
    if (this.status !== BATTLE_STATUS.RUNNING) return
    if (this.frameId === 0) {
      this.mode.begin()
      for (const seat of this.seats) this.talk.showStickerFor(seat, 'start')
    }
    this.takeOver.step()
    this.bots.step()
    for (const run of this.timers.get(this.frame) ?? []) run()
    this.timers.delete(this.frame)
    this.placed.step()
    this.stamina.step()
    this.water.step()
    this.mode.step()
    const outcome = this.forcedOutcome ?? this.mode.outcome()
    if (outcome) this.end(outcome)
    else {
      this.push('BATTLE_BRO_FRAME', { frameId: this.frame, heroPosList: this.moves.step() })
      this.frameId++
    }
  }

  /** Plays to the end, a frame at a time. `take` gets the pushes. */
  *playOn(take: (push: Push) => void = () => {}): Generator<void> {
    while (!this.outcome) {
      this.step()
      for (const push of this.takePushes()) take(push)
      yield
    }
  }

  abort(): void {
    this.end({ teamResult: { [RoleType.HUMAN]: BattleResult.CALLED_OFF, [RoleType.GHOST]: BattleResult.CALLED_OFF }, winners: [] })
  }

  /** For game managers: the next frame ends the match with this outcome. */
  forceOutcome(outcome: Outcome): void {
    this.forcedOutcome = outcome
  }

  /** The settlement closes the last frame, in place of a frame push. */
  private end(outcome: Outcome): void {
    this.outcome = outcome
    this.frameId++
    this.status = BATTLE_STATUS.ENDED
  }

  /** Runs in the first frame that is at least this many ms later. */
  after(ms: number, run: () => void): Timer {
    const frame = this.frame + Math.max(1, framesOf(ms))
    const due = this.timers.get(frame) ?? new Set()
    this.timers.set(frame, due.add(run))
    return { cancel: () => due.delete(run) }
  }

  // --- pushes

  /** The body must not change afterwards: it may be written to a socket later. */
  push<Name extends PushName>(name: Name, body: BattlePushes[Name], to?: readonly { userID: string }[]): void {
    this.outbox.push({ name, body, to: to?.map(({ userID }) => userID) })
  }

  /** Makes changes without sending their pushes. For changes that a snapshot or a new hero's entry contains anyway. */
  withoutPushes(change: () => void): void {
    const { length } = this.outbox
    change()
    this.outbox.length = length
  }

  /** Returns the pushes since the last call. */
  takePushes(): Push[] {
    return this.outbox.splice(0)
  }
}

/** The mode gives it its hero. */
function newSeat(plan: SeatPlan): Seat {
  // A player without a room has sent no voice settings, and starts with those of a new client.
  const { microphoneStatus = MicroStatus.Mute, loudspeakerStatus = MicroStatus.Camp } = plan.card
  const seat: Omit<Seat, 'hero'> = {
    ...plan,
    element: 0,
    bags: { key: [null, null], item: [null, null, null, null] },
    overTime: null,
    hasFled: false,
    isTakenOver: false,
    awaySince: null,
    idleSince: 0,
    downsDealt: 0,
    eliminations: 0,
    openings: 0,
    stages: 0,
    rescues: [],
    knownUsers: [],
    knownCoffers: [],
    evaluate: {},
    likes: 0,
    tasks: [],
    voice: { microphoneStatus, loudspeakerStatus, shieldList: [] },
  }
  return seat as Seat
}

/** Plays a match of bots to its end without recording it, which is faster. */
export function playUnrecorded(plan: MatchPlan, startTime: number): Match {
  const match = new Match(plan)
  match.start(startTime)
  for (const _ of match.playOn());
  return match
}
