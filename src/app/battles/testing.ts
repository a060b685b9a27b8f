/** Runs the real client without a page in battles of the local server. Each test file has one client, which can enter many battles. */

import assert from 'node:assert/strict'
import type { OnlineClient, OnlineOptions } from '#app/testing'
import { enterLobby } from '#app/testing'
import { CombatApi } from '#battle/context/CombatApi'
import type { Id } from '#battle/define/snapshot'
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
import type { Vec2 } from '#platform/util/geometry'
import type { Body } from '#server/answers'
import type { BattleHost } from '#server/battle/BattleHost'
import type { BattleOptions } from '#server/battle/testing'
import { seatInBattle } from '#server/battle/testing'
import type { Player } from '#server/Player'
import { abandonLoading } from '#session/battle/loadingScreens'
import { RESULT_SCREENS } from '#session/battle/overBattle'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { BgWindow } from '#widgets/dialogs/BgWindow'

// The client imports these on demand. They are imported here because compiling them takes longer than a stepped clock waits.
import.meta.glob('../../battle/extras/*/index.ts', { eager: true })

export interface BattleClient extends OnlineClient {
  player: Player
  /** Every request and notify that the server has got, with its route. */
  requests: { route: string; body: Body }[]
}

const FRAME = Config.syncFrameTime
/** How far the stick is moved, in pixels. */
const STICK_DISTANCE = 80
/** Nodes that the first battle adds to the scene and that stay there. */
const PERMANENT_NODES = /^(CutThrough|Ligth|LightingMapCamera|ShadowMap)/

let client: Promise<BattleClient> | undefined
let current: TestBattle | undefined

/** The test file's client. Only needed by tests that begin in the lobby or use a special device. */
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

/** Creates the match without entering it, for tests of the loading and the opening. */
export function beginBattle({ as, camp, roleId, skinId, itemIds, ...match }: BattleOptions = {}): Promise<TestBattle> {
  return beginBattleBy(({ server, player }) => seatInBattle(server.game, [{ player, as, camp, roleId, skinId, itemIds }], match))
}

/** For tests in which the player finds the match through a room. */
export async function beginBattleBy(find: (lobby: BattleClient) => BattleHost | Promise<BattleHost>): Promise<TestBattle> {
  const lobby = await battleClient()
  // If the previous test has failed, its battle may still be running.
  await current?.quit()
  lobby.errors.length = lobby.requests.length = 0
  const before = await countAtRest(lobby)
  current = new TestBattle(lobby, await find(lobby), before)
  return current
}

/** Enters a running battle. The opening pass is skipped. */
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

/** Touches the joystick. */
export class Thumb {
  private finger: number | undefined

  constructor(private readonly ports: HeadlessPorts) {}

  /** Returns false if there is no joystick. */
  steer(radian: number): boolean {
    const stick = findSight(sightsUnder(app.scene.root), 'joystickUI/bg')
    if (!stick) return false
    const { width, height } = app.getCanvasSize()
    const [x, y] = [stick.x * width, stick.y * height]
    this.finger ??= this.ports.input.press(x, y)
    this.ports.input.move(this.finger, x + STICK_DISTANCE * Math.cos(radian), y + STICK_DISTANCE * Math.sin(radian))
    return true
  }

  release(): void {
    if (this.finger !== undefined) this.ports.input.release(this.finger)
    this.finger = undefined
  }
}

/** A match that runs on the client's clock, so it also continues while `tester` taps or waits. */
export class TestBattle {
  /** While it is set, the server sends no frames, and the client has to predict them. */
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

  // --- parts of the battle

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

  /** Whether the battle is running, and the player can act. */
  get isRunning(): boolean {
    return GlobalValue.gameStart && this.window?.pass.isPlaying === false && this.match.frameId > 0
  }

  /** The bodies of this operation's requests that the server has received in this battle. */
  sent(operation: string): Body[] {
    return this.client.requests.filter(({ route }) => route.endsWith(`.${operation}`)).map(({ body }) => body)
  }

  /** The errors that the client has reported since the last call. `leave` fails if there are any left. */
  takeErrors(): unknown[] {
    return this.client.errors.splice(0)
  }

  // --- time

  /** Plays this many frames of the server, and waits until the client has shown the last one. */
  async frames(count: number): Promise<void> {
    const end = this.ticks + count
    await this.until(() => this.ticks >= end, (count + 2) * FRAME)
    await this.tester.wait(1)
  }

  wait(ms: number): Promise<void> {
    return this.frames(Math.ceil(ms / FRAME))
  }

  /** An error also contains what the client has reported meanwhile, because that is usually the cause. */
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

  // --- actions

  /** Sends a push over the socket, in the next frame. */
  push(name: string, body: Body): void {
    this.host.inject(name, body)
  }

  /** Lets the server put a hero on a place: that of the player, or of another user. */
  async place(at: Vec2, userID: Id = this.userID): Promise<void> {
    const seat = this.match.seatOf(String(userID))
    assert(seat, `${userID} has no seat`)
    this.match.moves.teleport(seat.hero, { x: at.x, y: at.y })
    await this.frames(3)
  }

  /** Moves the joystick and holds it there. 0 is to the right, and angles run clockwise. */
  steer(radian: number): void {
    assert(this.thumb.steer(radian), 'there is no joystick on the screen')
  }

  release(): void {
    this.thumb.release()
  }

  /** Walks with the joystick, and waits until the hero has stopped. */
  async walk(radian: number, ms: number): Promise<void> {
    this.steer(radian)
    await this.wait(ms)
    this.release()
    await this.frames(6)
  }

  /** Cuts a connection, and waits until the client has restored the battle from a snapshot. */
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

  /** Comes back like a player whose app was closed, with a new client. */
  async joinAnew(): Promise<void> {
    MVCMgr.facade.sendNotification(MainNotes.EXIT_BATTLE)
    await this.until(() => ModuleMgr.moduleIsOpen(UIDefine.HudMain) && !ModuleMgr.moduleIsOpen(UIDefine.BattleModule))
    PlayerHandler.instance.selectReconnect(1)
    await this.until(() => this.isRunning)
    await this.frames(2)
  }

  // --- leaving

  /** Returns to the lobby. Fails if the client has reported an error, or if the battle has left nodes, timers or listeners behind. */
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

  /** Leaves the battle like the settings' button for giving up, without these checks. */
  async quit(): Promise<void> {
    current = undefined
    this.stalled = false
    this.release()
    this.client.server.game.faults.clear()
    // An eliminated player would get a result, whose rewards would change the lobby. So the match is aborted first.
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
    // After the end of a match, its results are still on the screen.
    MVCMgr.delayProxy.delDelayNoticeByState('STATE_SETTLEMENT')
    for (const id of RESULT_SCREENS) ModuleMgr.disposeModule(id)
    BgWindow.inst.hideNow()
    this.client.ports.clock.clearTimer(this.timer)
  }
}

export type Counts = Record<'nodes' | 'listeners' | 'timers' | 'tweens', number>

/** The lowest of several counts, because some nodes and timers in the lobby exist only for a short time. */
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
  return PERMANENT_NODES.test(node.name) ? 0 : node.children.reduce((sum, child) => sum + countNodes(child), 1)
}
