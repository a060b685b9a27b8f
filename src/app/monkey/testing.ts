/** Taps at random while the server refuses requests, delays replies and closes connections. */

import type { BattleClient } from '#app/battles/testing'
import { battleClient } from '#app/battles/testing'
import { PositionCheck } from '#app/monkey/PositionCheck'
import type { SimulatedNetwork } from '#app/monkey/simulatedNetwork'
import { simulateNetwork } from '#app/monkey/simulatedNetwork'
import type { Spot } from '#app/monkey/spots'
import { spots } from '#app/monkey/spots'
import { loadAllCode } from '#app/testing'
import { ScriptedPlayer } from '#battle/hud/controls/wholeMatch/testing'
import { ChannelFun } from '#common/ChannelFun'
import { BATTLE_STATUS, RoleType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { FullViewLoading } from '#framework/load/FullViewLoading'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { Pupil } from '#modules/guide/testing'
import { app } from '#platform/engine/App'
import type { HeadlessPorts } from '#platform/headless/index'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { missingNames } from '#platform/ui/missingNames'
import type { Body } from '#server/answers'
import type { BattleHost } from '#server/battle/BattleHost'
import type { Match } from '#server/battle/Match'
import { SeededRandom } from '#server/battle/SeededRandom'
import { FRAME_MS } from '#server/battle/tuning'
import { battleHostOf } from '#server/battles'
import type { Fault } from '#server/Faults'
import type { GuestKind } from '#server/guestKinds'
import type { LocalServer } from '#server/index'
import type { Endpoint } from '#server/Peer'
import { pickByWeight } from '#server/weighted'

/** After these taps, the monkey returns to the lobby. */
const TAPS_PER_ROUND = 60
/** If the lobby isn't reached with this many taps, the test fails. */
const MAX_TAPS_TO_LOBBY = 150
/** With fewer things to tap, the screen is probably still loading, and the monkey waits for `LOADING_WAIT_MS`. */
const FEW_SPOTS = 5
const LOADING_WAIT_MS = 1200
const ANYWHERE = 'anywhere'
const ANYWHERE_SHARE = 0.08
/** Steps of a match or a tutorial between two taps. */
const MAX_TUTORIAL_STEPS = 20
/** Pauses after a tap in ms, with their weights. 0 makes a double tap. */
const PAUSES = [
  [0, 1],
  [50, 2],
  [350, 6],
  [1200, 1],
] as const
const FAULT_SHARE = 0.05
const MISHAP_SHARE = 0.004
/** Probability, at each tap, that the ghost wins the running match at once. */
const DEFEAT_SHARE = 0.03
/** Probability, in each frame, that the server moves a walking hero to another place. */
const MOVED_HERO_SHARE = 0.01
const FAULTS: [Omit<Fault, 'at'>, weight: number][] = [
  [{ reply: { code: 1, errMsg: '服务器正忙' } }, 5],
  [{ reply: { code: 500 } }, 1],
  [{ delay: 700 }, 3],
  [{ delay: 2500 }, 1],
  [{ pushesFirst: true }, 4],
  [{ silent: true }, 1],
  [{ drop: true }, 1],
]
/** After this time, the server closes a connection on which it has left a request without a reply. */
const SILENCE_MS = 4000
/** Errors of these routes end the session, as they should. Other tests cover them. */
const ROUTES_WITHOUT_FAULTS = /:|^gate\.|^connector\.|^clientHostPing|\.battleHandler\.|logHandler/
const TYPED = ['夜里见', '[color=#ff0000]红[/b]</br>', '😀'.repeat(40), ' ', '10001', '9001\n']
/** Modules whose closed window is only hidden, and waits for its next use. */
const HIDDEN_IN_LOBBY = [UIDefine.PersonalInfo, UIDefine.RoleSkillDesc, UIDefine.GradeRule, UIDefine.ModeBgStory]
const OPEN_IN_LOBBY: readonly string[] = [UIDefine.HudMain, UIDefine.TopLayerModule, ...HIDDEN_IN_LOBBY]
/** The server changes the first field at each request, but only sends it at the next login. The others are optional. */
const FIELDS_NOT_COMPARED = ['lastLogoutTime', 'accountID', 'curOnlineTime']
const BACK_BUTTONS = /close|back|exit|cancel|canle|cancle|return|skip/i
const BATTLE_BUTTONS = /^(?:btnStartGame|btnHuman|btnGhost|btnHunting|btnEnter|startBtn|btnTry|btnPlay)$/
/** Whoever withdraws his consent to the terms starts anew. */
const RESTART_BUTTON = 'btnNoAgree'
const CONFIRM_BUTTONS = /sure|ok|next|confirm/i

export class Monkey {
  taps = 0
  /** All different errors, each with the steps before it. */
  readonly findings = new Map<string, string[]>()
  readonly modulesSeen = new Set<string>()
  private readonly random: SeededRandom
  /** For each object on each set of open screens, so that every screen is also reached from every other one. */
  private readonly tapCounts = new Map<string, number>()
  private readonly lastSteps: string[] = []
  private hasFaults = false
  private hasEnded = false
  private wantsBattle = false
  private fighter: ScriptedPlayer | undefined
  private readonly pupil: Pupil
  private readonly positionCheck = new PositionCheck()
  /** Functions that move the game managers' tools back to their first positions. These tools are above every screen and can be dragged. */
  private readonly resetTools = ['gmMenu', 'debugBar'].map((name) => {
    const tool = FuiRoot.inst.findChild(name)
    const { x = 0, y = 0 } = tool ?? {}
    return () => tool?.setPosition(x, y)
  })

  /** Starts in the lobby with a guest of that kind. The same seed leads to the same taps. */
  static async start(seed: number, guest: GuestKind): Promise<Monkey> {
    await loadAllCode()
    const dice = new SeededRandom(~seed)
    Math.random = () => dice.next()
    let network!: SimulatedNetwork
    const connect = (ports: HeadlessPorts, { game }: LocalServer) => {
      network = simulateNetwork(ports, game)
    }
    return new Monkey(await battleClient({ draw: false, server: { guest }, connect }), network, seed)
  }

  private constructor(
    private readonly client: BattleClient,
    private readonly network: SimulatedNetwork,
    seed: number,
  ) {
    this.random = new SeededRandom(seed)
    this.pupil = new Pupil(client, client.player)
    ChannelFun.logout = () => {}
    app.restart = () => {
      this.addFinding(`the game has restarted; the screen says: ${this.screenText()}`)
      this.hasEnded = true
    }
    client.server.game.faults.take = (at) => this.faultAt(at)
    this.runBattles()
  }

  /** Ends early if there is no way back to the lobby. */
  async roam(taps: number): Promise<void> {
    while (this.taps < taps && !this.hasEnded) {
      this.hasFaults = true
      this.wantsBattle = false
      // In a match or a tutorial a step counts less, so that it can be played to its end.
      for (let left = TAPS_PER_ROUND; left > 0 && !this.hasEnded; left -= this.autoPlayer() ? 0.1 : 1) {
        // Not from the beginning, because matches begin on several screens.
        this.wantsBattle ||= this.random.next() < 0.01
        if (this.random.next() < DEFEAT_SHARE) this.defeatHumans()
        await this.tapSomething()
      }
      this.hasFaults = false
      const trail = [...this.lastSteps]
      if (await this.returnToLobby()) this.compareBelongings()
      else if (!this.hasEnded) return this.addFinding(`no way back to the lobby: ${this.whyNotInLobby()}; the screen says: ${this.screenText()}`, trail)
    }
  }

  // --- the server

  private runBattles(): void {
    const { ports, server } = this.client
    ports.clock.setTimer(() => this.runBattles(), FRAME_MS)
    server.game.matchmaker.startDue(server.game.now())
    for (const host of server.game.matchmaker.hosts) {
      host.advance(1)
      this.moveHero(host.match)
      for (const difference of this.positionCheck.differences(host.match)) this.addFinding(difference)
    }
  }

  private get runningHost(): BattleHost | undefined {
    const host = battleHostOf(this.client.player, this.client.server.game)
    return host && host.match.frameId > 0 && !host.match.outcome ? host : undefined
  }

  /** Ends the match with a result, as far as its rules allow. Returns false if nobody was left to defeat. */
  private defeatHumans(): boolean {
    const { match } = this.runningHost ?? {}
    const standing = match?.campOf(RoleType.HUMAN).filter(({ overTime, hero }) => overTime === null && hero) ?? []
    for (const { hero } of standing) match!.life.eliminate(hero!)
    return standing.length > 0
  }

  /** Moves a walking hero to another hero's place without stopping him first, as a server may do. */
  private moveHero(match: Match): void {
    if (!this.hasFaults || this.random.next() >= MOVED_HERO_SHARE) return
    const hero = this.random.pick(match.heroes.all.filter(({ pos, move, isHeld }) => move && move.target !== pos && !isHeld))
    if (!hero) return
    hero.pos = this.random.pick(match.heroes.all)!.pos
    match.push('BATTLE_FLASH_POS', { heroUid: hero.uid, pos: hero.pos })
  }

  private faultAt(at: string): Fault | undefined {
    if (!this.hasFaults || ROUTES_WITHOUT_FAULTS.test(at) || this.random.next() >= FAULT_SHARE) return undefined
    const { ports, server, player } = this.client
    const { delay = 0, ...fault } = this.pick(FAULTS)!
    if (fault.silent) ports.clock.setTimer(() => server.game.drop(player), SILENCE_MS)
    this.network.freeAt = Math.max(this.network.freeAt, ports.clock.now() + delay)
    this.addStep(`(${at}: ${JSON.stringify({ delay, ...fault })})`)
    return delay > 0 ? undefined : { at, ...fault }
  }

  /** A connection is cut, or the app goes to the background for a while. */
  private async causeMishap(mishap: Endpoint | 'background'): Promise<void> {
    const { ports, server, player, tester } = this.client
    this.addStep(`(${mishap})`)
    if (mishap !== 'background') {
      server.game.drop(player, mishap)
      return
    }
    ports.screen.show(false)
    await tester.wait(this.random.pick([100, 3000, 20_000])!)
    ports.screen.show(true)
  }

  private pick<T>(weighted: readonly (readonly [T, weight: number])[]): T | undefined {
    return pickByWeight(weighted, ([, weight]) => weight, this.random.next())?.[0]
  }

  // --- tapping

  /** Prefers what it has tapped least, so that it reaches many screens. */
  private async tapSomething(): Promise<void> {
    this.releaseJoystick()
    for (let left = this.random.next() * MAX_TUTORIAL_STEPS; left > 0; left--) await this.autoPlayer()?.act()
    if (this.random.next() < MISHAP_SHARE) await this.causeMishap(this.random.pick(['connector', 'battle', 'background'] as const)!)
    const screens = String(openModules())
    const weightOf = ({ path }: Spot) => {
      const name = nameOf(path)
      const weight = BACK_BUTTONS.test(name) ? 0.3 : this.wantsBattle && BATTLE_BUTTONS.test(name) ? 1000 : 1
      return weight / (1 + (this.tapCounts.get(screens + path) ?? 0)) ** 2
    }
    const weighted = spots().map((one) => [one, weightOf(one)] as const)
    const spot = this.random.next() < ANYWHERE_SHARE ? undefined : this.pick(weighted)
    await this.tap(spot, weighted.length < FEW_SPOTS ? LOADING_WAIT_MS : this.pick(PAUSES)!)
  }

  /** Releases the joystick now and then, because a joystick that a window has covered doesn't follow the thumb any more. */
  private releaseJoystick(): void {
    if (this.random.next() < 0.3) this.pupil.thumb.release()
  }

  /** Plays the current match or tutorial, because random taps would never finish it. */
  private autoPlayer(): { act(): Promise<void> } | undefined {
    const { server, player } = this.client
    const match = battleHostOf(player, server.game)?.match
    if (!match) return this.pupil.step === undefined ? undefined : this.pupil
    const seat = match.seatOf(String(player.userID))
    if (seat?.overTime !== null || !GlobalValue.gameStart || match.status !== BATTLE_STATUS.RUNNING) return undefined
    if (this.fighter?.match !== match) {
      const { thumb } = this.pupil
      this.fighter = new ScriptedPlayer({
        client: this.client,
        tester: this.client.tester,
        match,
        seat,
        steer: (radian) => thumb.steer(radian),
        release: () => thumb.release(),
      })
    }
    return this.fighter
  }

  /** Without a spot, the tap goes anywhere on the screen. */
  private async tap(spot: Spot | undefined, pause: number): Promise<void> {
    const { ports, tester } = this.client
    const { path, x, y } = spot ?? { path: ANYWHERE, x: this.random.next(), y: this.random.next() }
    const { width, height } = app.getCanvasSize()
    this.taps++
    const screens = String(openModules())
    this.tapCounts.set(screens + path, (this.tapCounts.get(screens + path) ?? 0) + 1)
    if (hits(RESTART_BUTTON, x, y)) return
    this.addStep(`[${screens}] ${path}`)
    const finger = ports.input.press(x * width, y * height)
    if (this.hasFaults && this.random.next() < 0.08) {
      ports.input.move(finger, this.random.next() * width, this.random.next() * height)
      await tester.wait(50)
    }
    ports.input.release(finger)
    if (pause === 0) ports.input.tap(x * width, y * height)
    await tester.wait(pause + 1)
    if (ports.edit.focused) ports.input.type(this.random.pick(TYPED)!)
    if (ports.edit.focused) ports.edit.blur()
    this.collect()
  }

  private async returnToLobby(): Promise<boolean> {
    const tried = new Map<string, number>()
    // They may have been dragged over the only button that leads back.
    for (const reset of this.resetTools) reset()
    for (let left = MAX_TAPS_TO_LOBBY; left > 0 && !this.hasEnded; left--) {
      if (this.random.next() < 0.2 || !this.defeatHumans()) this.runningHost?.abort()
      if (!this.whyNotInLobby()) {
        // Waits, because something that is still loading may cover the lobby again.
        await this.client.tester.wait(SILENCE_MS + 1000)
        if (!this.whyNotInLobby()) return true
      }
      this.releaseJoystick()
      for (let steps = 0; steps < 2 * MAX_TUTORIAL_STEPS && this.pupil.step !== undefined; steps++) await this.pupil.act()
      const weightOfName = (name: string) => (BACK_BUTTONS.test(name) ? 1000 : CONFIRM_BUTTONS.test(name) ? 300 : /btn/i.test(name) ? 10 : 0.5)
      const weigh = (path: string, weight: number) => weight / (1 + (tried.get(path) ?? 0)) ** 2
      const weighted = spots().map((spot) => [spot, weigh(spot.path, weightOfName(nameOf(spot.path)))] as const)
      const spot = this.pick<Spot | undefined>([...weighted, [undefined, weigh(ANYWHERE, 5)]])
      const { path } = spot ?? { path: ANYWHERE }
      tried.set(path, (tried.get(path) ?? 0) + 1)
      await this.tap(spot, 700)
    }
    return false
  }

  /** Why the player isn't in the lobby, or can't use it; undefined if he can. */
  private whyNotInLobby(): string | undefined {
    if (FullViewLoading.instance) return `loading marks ${[...FullViewLoading.loadings.keys()]}`
    if (!spots().some(({ path }) => nameOf(path) === 'btnStartGame')) return `the start button takes no tap; open: ${openModules()}`
    const held = (['STATE_NORMAL', 'STATE_LOGIN', 'STATE_SETTLEMENT'] as const).filter((state) => !isQueueFree(state))
    if (held.length > 0) return `popup queues ${held}`
    const others = openModules().filter((id) => !OPEN_IN_LOBBY.includes(id))
    return others.length > 0 ? `still open: ${others}` : undefined
  }

  // --- findings

  private compareBelongings(): void {
    const { userInfo } = this.client.player
    const own = GlobalValue.userInfo as unknown as Body
    const differing = Object.keys(userInfo).filter(
      (key) => !FIELDS_NOT_COMPARED.includes(key) && typeof userInfo[key] !== 'object' && own[key] !== userInfo[key],
    )
    const bagOf = (items: Body[]) => String(items.map(({ rid, amount }) => `${rid}:${amount}`).sort())
    if (bagOf(MVCMgr.itemProxy.itemList) !== bagOf(userInfo.packData)) differing.push('bag')
    const unknownRoles = Object.keys(userInfo.roleData).filter((id) => !MVCMgr.roleProxy.hasRole(id))
    if (unknownRoles.length > 0) differing.push(`roles ${unknownRoles}`)
    if (differing.length > 0) this.addFinding(`client and server differ in ${differing}`)
  }

  private collect(): void {
    const { errors, serverLog } = this.client
    for (const id of openModules()) this.modulesSeen.add(id)
    for (const error of errors.splice(0)) this.addFinding(error instanceof Error ? (error.stack ?? error.message) : String(error))
    // Reports of lost connections and refusals are expected, because the monkey causes plenty of them.
    for (const line of serverLog.splice(0)) if (!line.startsWith('client:')) this.addFinding(`server: ${line}`)
    for (const name of missingNames) this.addFinding(`a package lacks ${name}`)
    missingNames.clear()
  }

  private screenText(): string {
    return this.client.tester.words().slice(0, 400)
  }

  private addFinding(what: string, trail = this.lastSteps): void {
    const finding = what.split('\n').slice(0, 12).join('\n')
    if (!this.findings.has(finding)) this.findings.set(finding, [...trail])
  }

  private addStep(step: string): void {
    if (this.lastSteps.push(step) > 25) this.lastSteps.shift()
  }
}

function openModules(): string[] {
  return Object.values<unknown>(UIDefine).flatMap((id) => (typeof id === 'string' && ModuleMgr.moduleIsOpen(id) ? id : []))
}

function hits(name: string, x: number, y: number): boolean {
  const root = FuiRoot.inst
  const chain = root.fuiHit(x * root.width, y * root.height)?.fuiChain() ?? []
  return chain.some((one) => one.name === name)
}

function isQueueFree(state: Parameters<typeof MVCMgr.delayProxy.onRefresh>[0]): boolean {
  let hasRun = false
  const probe = () => {
    hasRun = true
  }
  MVCMgr.delayProxy.delDelayNotice(MVCMgr.delayProxy.addDelayHandler(probe, null, state))
  return hasRun
}

function nameOf(path: string): string {
  return path.slice(path.lastIndexOf('/') + 1)
}
