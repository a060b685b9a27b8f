/** The real client, without a page, in a match of the local server. A test file has one client, which may enter many battles. */

import assert from 'node:assert/strict'
import type { OnlineClient, OnlineOptions } from '#app/testing'
import { enterLobby } from '#app/testing'
import { CombatApi } from '#battle/context/CombatApi'
import type { Id, Pos } from '#battle/define/snapshot'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { GameMainUI } from '#battle/main/GameMainUI'
import { Config } from '#common/Config'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { app } from '#platform/engine/App'
import { frameListeners, lateListeners } from '#platform/engine/loop'
import type { SceneNode } from '#platform/engine/SceneNode'
import { countTimers } from '#platform/engine/time'
import { touchNodes } from '#platform/engine/touchNodes'
import { countTweens } from '#platform/engine/tween'
import type { HeadlessPorts } from '#platform/headless/index'
import { uiUpdates } from '#platform/ui/frame'
import { findSight, sightsUnder } from '#platform/ui/sights'
import type { Body } from '#server/answers'
import type { BattleHost } from '#server/battle/BattleHost'
import { seatInBattle } from '#server/battle/testing'
import type { Player } from '#server/Player'
import { abandonLoading } from '#session/battle/loadingScreens'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { BgWindow } from '#widgets/dialogs/BgWindow'

// Imported here, although the client imports them on demand: translating them takes longer than a stepped clock waits.
import.meta.glob('../../battle/extras/*/index.ts', { eager: true })

type SeatWish = Omit<Parameters<typeof seatInBattle>[1][number], 'player'>
type MatchWish = NonNullable<Parameters<typeof seatInBattle>[2]>

/** Unless they say otherwise: a human in a standard battle, among bots that play. */
export type BattleOptions = Partial<SeatWish> & MatchWish

export interface BattleClient extends OnlineClient {
  player: Player
  /** Every request and notify that the server has got, with its route. */
  requests: { route: string; body: Body }[]
}

const FRAME = Config.syncFrameTime
/** Pixels by which the thumb pushes the stick. */
const PUSH = 80
/** What the first battle adds to the scene for good. */
const STAGE = /^(CutThrough|Ligth|LightingMapCamera|ShadowMap)/

const RESULTS = [UIDefine.GameoverAnim, UIDefine.BattleTitle, UIDefine.Evaluate, UIDefine.DanUpdate, UIDefine.Settlement, UIDefine.HuttingSettlement]

/** What a novice is shown when he leaves his battle. */
const ADVICE = [UIDefine.HumanAbilityUp, UIDefine.RoleAbilityUp]

let client: Promise<BattleClient> | undefined
let current: TestBattle | undefined

/** The file's client. Only a test that needs it in the lobby first, or on a special device, has to ask for it. */
export function battleClient(options: OnlineOptions = {}): Promise<BattleClient> {
  client ??= enterLobby({ draw: true, ...options, server: { battles: 'stepped', ...options.server } }).then((lobby) => {
    const { game } = lobby.server
    const requests: BattleClient['requests'] = []
    const answer = game.answer.bind(game)
    game.answer = (peer, route, body) => {
      requests.push({ route, body })
      return answer(peer, route, body)
    }
    return { ...lobby, requests }
  })
  return client
}

/** Seats the player, and no more: for tests of loading and opening. */
export function beginBattle({ as = 'human', roleId, itemIds, camp, ...match }: BattleOptions = {}): Promise<TestBattle> {
  return beginBattleBy(({ server, player }) => seatInBattle(server.game, [{ player, as, roleId, itemIds, camp }], match))
}

/** For a test that finds its match by itself, through a room. */
export async function beginBattleBy(find: (lobby: BattleClient) => BattleHost | Promise<BattleHost>): Promise<TestBattle> {
  const lobby = await battleClient()
  // If the last test failed, it may not have left its battle.
  await current?.quit()
  lobby.errors.length = lobby.requests.length = 0
  const before = await countAtRest(lobby)
  current = new TestBattle(lobby, await find(lobby), before)
  return current
}

/** Into a running battle, with the opening pass cut short. */
export async function enterBattle(options?: BattleOptions): Promise<TestBattle> {
  const battle = await beginBattle(options)
  await battle.until(() => battle.window?.pass.isPlaying === true || GlobalValue.gameStart)
  const pass = battle.window?.pass
  if (pass?.isPlaying) {
    // Otherwise the server's start would show the curtain and the start sign again, in the middle of the test.
    pass.firstTargetPlayed = true
    pass.backToGame()
  }
  await battle.until(() => battle.isRunning)
  await battle.frames(2)
  return battle
}

/** A thumb on the joystick. */
export class Thumb {
  private finger: number | undefined

  constructor(private readonly ports: HeadlessPorts) {}

  /** false when there is no joystick. */
  steer(radian: number): boolean {
    const stick = findSight(sightsUnder(app.scene.root), 'joystickUI/bg')
    if (!stick) return false
    const { width, height } = app.getCanvasSize()
    const [x, y] = [stick.x * width, stick.y * height]
    this.finger ??= this.ports.input.press(x, y)
    this.ports.input.move(this.finger, x + PUSH * Math.cos(radian), y + PUSH * Math.sin(radian))
    return true
  }

  release(): void {
    if (this.finger !== undefined) this.ports.input.release(this.finger)
    this.finger = undefined
  }
}

/** The match steps on the client's clock: it also goes on while `tester` taps or waits. */
export class TestBattle {
  /** While it is set the server makes no frames, and the client has to predict. */
  stalled = false
  private ticks = 0
  private timer: unknown
  private readonly thumb: Thumb

  constructor(
    readonly client: BattleClient,
    readonly host: BattleHost,
    private readonly inLobby: Counts,
  ) {
    this.thumb = new Thumb(client.ports)
    this.tickLater()
  }

  // --- what there is

  get tester(): BattleClient['tester'] {
    return this.client.tester
  }

  get match(): BattleHost['match'] {
    return this.host.match
  }

  get userID(): string {
    return String(this.client.player.userID)
  }

  /** The server's side of the player. */
  get seat() {
    const seat = this.match.seatOf(this.userID)
    assert(seat, 'the player has no seat')
    return seat
  }

  /** The client's entity of the player's hero. */
  get hero(): RoleEntity {
    return this.heroOf(this.userID)
  }

  heroOf(userID: Id): RoleEntity {
    const hero = CombatApi.creator.getHeroEntityByUserId(String(userID))
    assert(hero?.isRole(), `the client has no hero of ${userID}`)
    return hero
  }

  get window(): GameMainUI | undefined {
    const window = ModuleMgr.getOpenedModule(UIDefine.BattleModule)?.mainWin
    return window instanceof GameMainUI ? window : undefined
  }

  /** The player may act, and the server's frames are coming. */
  get isRunning(): boolean {
    return GlobalValue.gameStart && this.window?.pass.isPlaying === false && this.match.frameId > 0
  }

  /** The bodies that the server has got in this battle, of the routes that end in that operation. */
  sent(operation: string): Body[] {
    return this.client.requests.filter(({ route }) => route.endsWith(`.${operation}`)).map(({ body }) => body)
  }

  /** What the client has reported since the last call; `leave` fails on whatever no test has taken. */
  takeErrors(): unknown[] {
    return this.client.errors.splice(0)
  }

  // --- time

  /** Plays so many frames of the server, and gives the client time to show the last one. */
  async frames(count: number): Promise<void> {
    const end = this.ticks + count
    await this.until(() => this.ticks >= end, (count + 2) * FRAME)
    await this.tester.wait(1)
  }

  wait(ms: number): Promise<void> {
    return this.frames(Math.ceil(ms / FRAME))
  }

  /** A failure names what the client has reported meanwhile, which mostly is the cause. */
  async until(done: () => boolean, limitMs = 30_000): Promise<void> {
    try {
      await this.tester.until(done, limitMs)
    } catch (error) {
      const causes = this.takeErrors().slice(0, 3)
      throw causes.length > 0 ? new AggregateError([...causes, error]) : error
    }
  }

  private tickLater(): void {
    this.timer = this.client.ports.clock.setTimer(() => {
      this.tickLater()
      this.ticks++
      if (!this.stalled) this.host.advance(1)
    }, FRAME)
  }

  // --- acting

  /** Over the socket, in the coming frame. */
  push(name: string, body: Body): void {
    this.host.inject(name, body)
  }

  /** The server puts a hero there, the player's unless another user is named. */
  async place(at: Pos, userID: Id = this.userID): Promise<void> {
    const seat = this.match.seatOf(String(userID))
    assert(seat, `${userID} has no seat`)
    this.match.moves.teleport(seat.hero, { x: at.x, y: at.y })
    await this.frames(3)
  }

  /** Pushes the joystick and keeps it there; 0 is to the right, and angles turn clockwise. */
  steer(radian: number): void {
    assert(this.thumb.steer(radian), 'there is no joystick on the screen')
  }

  release(): void {
    this.thumb.release()
  }

  /** Through the joystick; afterwards the hero has come to rest. */
  async walk(radian: number, ms: number): Promise<void> {
    this.steer(radian)
    await this.wait(ms)
    this.release()
    await this.frames(6)
  }

  /** Cuts a connection, and waits until the client has rebuilt the battle from a snapshot. */
  async reconnect(door: 'battle' | 'connector' = 'battle'): Promise<void> {
    let isBack = false
    const stop = CombatApi.scope.listen(MVCMgr.facade, MainNotes.RECONNECT_BATTLE_SET_DATA_OK, () => {
      isBack = true
    })
    this.client.server.game.drop(this.client.player, door)
    await this.until(() => isBack)
    stop()
    await this.frames(2)
  }

  /** Comes back like a player whose app was closed: with a client that knows nothing of the battle. */
  async joinAnew(): Promise<void> {
    MVCMgr.facade.sendNotification(MainNotes.EXIT_BATTLE)
    await this.until(() => ModuleMgr.moduleIsOpen(UIDefine.HudMain) && !ModuleMgr.moduleIsOpen(UIDefine.BattleModule))
    PlayerHandler.instance.selectReconnect(1)
    await this.until(() => this.isRunning)
    await this.frames(2)
  }

  // --- leaving

  /** Back to the lobby. Fails on an error that the client has reported, and on whatever the battle has left behind. */
  async leave(): Promise<void> {
    await this.quit()
    const after = await countAtRest(this.client)
    const errors = this.takeErrors()
    if (errors.length > 0) throw new AggregateError(errors.slice(0, 5), `the client has reported ${errors.length} errors`)
    const grown = (Object.keys(after) as (keyof Counts)[]).filter((kind) => after[kind] > this.inLobby[kind])
    assert(
      grown.length === 0,
      `the battle has left ${grown.map((kind) => `${after[kind] - this.inLobby[kind]} ${kind}`).join(', ')} behind; the screen says:\n${this.tester.words()}`,
    )
  }

  /** Leaves the battle like the settings' button for giving up, without any check. */
  async quit(): Promise<void> {
    current = undefined
    this.stalled = false
    this.release()
    this.client.server.game.faults.clear()
    // Called off first, because a player who is out would be booked with a result, whose rewards would change the lobby.
    if (!this.match.outcome && this.match.seatOf(this.userID)?.overTime) this.host.abort()
    let hasLeft = false
    MatchHandler.instance.exitTeamRoom(() => {
      hasLeft = true
    })
    await this.until(() => hasLeft)
    abandonLoading()
    MVCMgr.facade.sendNotification(MainNotes.EXIT_BATTLE)
    await this.until(() => ModuleMgr.moduleIsOpen(UIDefine.HudMain) && !ModuleMgr.moduleIsOpen(UIDefine.BattleModule))
    // The server closes the battle's connection a moment later.
    await this.wait(1500)
    // A match that has ended leaves its results on the screen.
    MVCMgr.delayProxy.delDelayNoticeByState('STATE_SETTLEMENT')
    for (const id of [...RESULTS, ...ADVICE]) ModuleMgr.disposeModule(id)
    BgWindow.inst.hideNow()
    this.client.ports.clock.clearTimer(this.timer)
  }
}

export type Counts = Record<'nodes' | 'listeners' | 'timers' | 'tweens', number>

/** The lowest of several counts, because something is always coming and going in the lobby too. */
export async function countAtRest({ ports, tester }: Pick<BattleClient, 'ports' | 'tester'>): Promise<Counts> {
  // The top layer opens with the first tip and stays open, so it is removed.
  ModuleMgr.disposeModule(UIDefine.TopLayerModule)
  const lowest: Counts = { nodes: Infinity, listeners: Infinity, timers: Infinity, tweens: Infinity }
  for (let i = 0; i < 3; i++) {
    ports.clock.advance(1300)
    await tester.wait(100)
    const listeners = MVCMgr.facade.numObservers + frameListeners.size + lateListeners.size + uiUpdates.size + touchNodes.size
    const now: Counts = { nodes: countNodes(app.scene.root), listeners, timers: countTimers(), tweens: countTweens() }
    for (const kind of Object.keys(now) as (keyof Counts)[]) lowest[kind] = Math.min(lowest[kind], now[kind])
  }
  return lowest
}

function countNodes(node: SceneNode): number {
  return STAGE.test(node.name) ? 0 : node.children.reduce((sum, child) => sum + countNodes(child), 1)
}
