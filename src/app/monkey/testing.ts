/** A player who taps at random, while the server refuses, delays and cuts. */

import type { BattleClient } from '#app/battles/testing'
import { battleClient } from '#app/battles/testing'
import { moduleCodes } from '#app/client'
import { Places } from '#app/monkey/Places'
import type { SteadyLine } from '#app/monkey/steadyLine'
import { connectSteadily } from '#app/monkey/steadyLine'
import { ScriptedPlayer } from '#battle/hud/controls/wholeMatch/testing'
import { ChannelFun } from '#common/ChannelFun'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { FullViewLoading } from '#framework/load/FullViewLoading'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { Pupil } from '#modules/guide/testing'
import { app } from '#platform/engine/App'
import type { SceneNode } from '#platform/engine/SceneNode'
import { hearsTouches } from '#platform/engine/touchNodes'
import type { HeadlessPorts } from '#platform/headless/index'
import { FuiButton } from '#platform/ui/FuiButton'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { FuiTextInput } from '#platform/ui/FuiTextInput'
import { missingNames } from '#platform/ui/missingNames'
import type { Body } from '#server/answers'
import { SeededRandom } from '#server/battle/SeededRandom'
import type { Match } from '#server/battle/Match'
import { Phase } from '#server/battle/state'
import { FRAME_MS } from '#server/battle/tuning'
import { battleHostOf } from '#server/battles'
import type { Fault } from '#server/Faults'
import type { GuestKind } from '#server/guestKinds'
import type { LocalServer } from '#server/index'
import type { Endpoint } from '#server/Peer'

/** Something that takes a tap now. */
interface Spot {
  path: string
  x: number
  y: number
}

/** Taps between two walks back to the lobby. */
const OUTING = 60
/** After so many taps without reaching the lobby, there is no way back. */
const LONGEST_WAY_BACK = 150
/** When there are fewer things on the screen than this, the monkey waits `PATIENCE` ms for more. */
const FEW = 5
const PATIENCE = 1200
const ANYWHERE = 'anywhere'
const ANYWHERE_SHARE = 0.08
/** At most so many steps of its teacher between two taps. */
const LONGEST_LESSON = 20
/** ms after a tap, by weight. None makes a double tap. */
const PAUSES = [
  [0, 1],
  [50, 2],
  [350, 6],
  [1200, 1],
] as const
const FAULT_SHARE = 0.05
const MISHAP_SHARE = 0.004
/** How often, by frame, a walking hero is put elsewhere. */
const SHOVE_SHARE = 0.01
const FAULTS: [Omit<Fault, 'at'>, weight: number][] = [
  [{ reply: { code: 1, errMsg: '服务器正忙' } }, 5],
  [{ reply: { code: 500 } }, 1],
  [{ delay: 700 }, 3],
  [{ delay: 2500 }, 1],
  [{ pushesFirst: true }, 4],
  [{ silent: true }, 1],
  [{ drop: true }, 1],
]
/** ms until a connection that has fallen silent is given up. */
const SILENCE = 4000
/** Logging in and the battle's own line have tests of their own, and a refusal there rightly ends the session. */
const SPARED = /:|^gate\.|^connector\.|^clientHostPing|\.battleHandler\.|logHandler/
const TYPED = ['夜里见', '[color=#ff0000]红[/b]</br>', '😀'.repeat(40), ' ', '10001', '9001\n']
/** What stays open in a lobby at rest; the last two wait unseen for the next player or role. */
const AT_HOME: readonly string[] = [UIDefine.HudMain, UIDefine.TopLayerModule, UIDefine.PersonalInfo, UIDefine.RoleSkillDesc]
/** The server notes the first at each request, and tells it at the next login. The others are fields that a server may leave out. */
const UNTOLD = ['lastLogoutTime', 'accountID', 'curOnlineTime']
const WAYS_BACK = /close|back|exit|cancel|canle|cancle|return|skip/i
const WAYS_TO_BATTLE = /^(?:btnStartGame|btnHuman|btnGhost|btnHunting|btnEnter|startBtn)$/
const WAYS_ON = /sure|ok|next|confirm/i

const laterCodes = import.meta.glob(['../../battle/extras/*/index.ts', '../../services/preload/run/PreloadRun.ts', '../../modules/GmModule/tools/pages.ts'])

export class Monkey {
  taps = 0
  /** Every different thing that went wrong, with the taps before it. */
  readonly findings = new Map<string, string[]>()
  readonly modulesSeen = new Set<string>()
  private readonly chance: SeededRandom
  private readonly tapCounts = new Map<string, number>()
  private readonly trail: string[] = []
  private isRough = false
  private hasQuit = false
  private wantsBattle = false
  private fighter: ScriptedPlayer | undefined
  private readonly pupil: Pupil
  private readonly places = new Places()
  /** A manager's tools float over every screen and can be dragged. This puts each back where it began. */
  private readonly tidyTools = ['gmMenu', 'debugBar'].map((name) => {
    const tool = FuiRoot.inst.findChild(name)
    const { x = 0, y = 0 } = tool ?? {}
    return () => tool?.setPosition(x, y)
  })

  /** In the lobby, as a guest of that kind. The same seed makes the same taps. */
  static async start(seed: number, guest: GuestKind): Promise<Monkey> {
    // Loaded before, because loading code while the monkey plays would take real time.
    await Promise.all([...moduleCodes.map(({ load }) => load()), ...Object.values(laterCodes).map((load) => load())])
    const dice = new SeededRandom(~seed)
    Math.random = () => dice.next()
    let line!: SteadyLine
    const connect = (ports: HeadlessPorts, { game }: LocalServer) => {
      line = connectSteadily(ports, game)
    }
    return new Monkey(await battleClient({ draw: false, server: { guest }, connect }), line, seed)
  }

  private constructor(
    private readonly client: BattleClient,
    private readonly line: SteadyLine,
    seed: number,
  ) {
    this.chance = new SeededRandom(seed)
    this.pupil = new Pupil(client, client.player)
    ChannelFun.logout = () => {}
    app.restart = () => {
      this.find(`the game has started anew; the screen says: ${this.words()}`)
      this.hasQuit = true
    }
    client.server.game.faults.take = (at) => this.faultAt(at)
    this.runBattles()
  }

  /** Ends early when it is stuck. */
  async roam(taps: number): Promise<void> {
    while (this.taps < taps && !this.hasQuit) {
      this.isRough = true
      this.wantsBattle = this.chance.next() < 0.3
      // A match may be played to its end, and its results seen.
      for (let left = OUTING; left > 0 && !this.hasQuit; left -= this.teacher() ? 0.1 : 1) await this.play()
      this.isRough = false
      if (await this.walkBack()) this.compareBelongings()
      else if (!this.hasQuit) return this.find(`no way back to the lobby: ${this.obstacle()}; the screen says: ${this.words()}`)
    }
  }

  // --- the server

  private runBattles(): void {
    const { ports, server } = this.client
    ports.clock.setTimer(() => this.runBattles(), FRAME_MS)
    server.game.matchmaker.startDue(server.game.now())
    for (const host of server.game.matchmaker.hosts) {
      host.advance(1)
      this.shove(host.match)
      for (const difference of this.places.differences(host.match)) this.find(difference)
    }
  }

  /** Puts a walking hero where another one is, without stopping him first, as a server may. */
  private shove(match: Match): void {
    if (!this.isRough || this.chance.next() >= SHOVE_SHARE) return
    const hero = this.chance.pick(match.heroes.all.filter(({ pos, move, isHeld }) => move && move.target !== pos && !isHeld))
    if (!hero) return
    hero.pos = this.chance.pick(match.heroes.all)!.pos
    match.push('BATTLE_FLASH_POS', { heroUid: hero.uid, pos: hero.pos })
  }

  private faultAt(at: string): Fault | undefined {
    if (!this.isRough || SPARED.test(at) || this.chance.next() >= FAULT_SHARE) return undefined
    const { ports, server, player } = this.client
    const { delay = 0, ...fault } = this.chance.pickWeighted(FAULTS)!
    if (fault.silent) ports.clock.setTimer(() => server.game.drop(player), SILENCE)
    this.line.freeAt = Math.max(this.line.freeAt, ports.clock.now() + delay)
    this.note(`(${at}: ${JSON.stringify({ delay, ...fault })})`)
    return delay > 0 ? undefined : { at, ...fault }
  }

  /** A connection is cut, or the app goes to the background for a while. */
  private async suffer(mishap: Endpoint | 'background'): Promise<void> {
    const { ports, server, player, tester } = this.client
    this.note(`(${mishap})`)
    if (mishap !== 'background') {
      server.game.drop(player, mishap)
      return
    }
    ports.screen.show(false)
    await tester.wait(this.chance.pick([100, 3000, 20_000])!)
    ports.screen.show(true)
  }

  // --- tapping

  /** What it has tapped least comes first, so that it gets far. */
  private async play(): Promise<void> {
    this.liftThumb()
    for (let left = this.chance.next() * LONGEST_LESSON; left > 0; left--) await this.teacher()?.act()
    if (this.chance.next() < MISHAP_SHARE) await this.suffer(this.chance.pick(['connector', 'battle', 'background'] as const)!)
    const weightOf = ({ path }: Spot) => {
      const name = nameOf(path)
      const liking = WAYS_BACK.test(name) ? 0.3 : this.wantsBattle && WAYS_TO_BATTLE.test(name) ? 1000 : 1
      return liking / (1 + (this.tapCounts.get(path) ?? 0)) ** 2
    }
    const lots = spots().map((one) => [one, weightOf(one)] as const)
    const spot = this.chance.next() < ANYWHERE_SHARE ? undefined : this.chance.pickWeighted(lots)
    await this.tap(spot, lots.length < FEW ? PATIENCE : this.chance.pickWeighted(PAUSES)!)
  }

  /** Releases the joystick now and then, because a joystick that a window has covered doesn't follow the thumb any more. */
  private liftThumb(): void {
    if (this.chance.next() < 0.3) this.pupil.thumb.release()
  }

  /** Who plays the match or the lesson, because random taps would neither win nor end it. */
  private teacher(): { act(): Promise<void> } | undefined {
    const { server, player } = this.client
    const match = battleHostOf(player, server.game)?.match
    if (!match) return this.pupil.step === undefined ? undefined : this.pupil
    const seat = match.seatOf(String(player.userID))
    if (seat?.overTime !== null || !GlobalValue.gameStart || match.status !== Phase.Running) return undefined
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
    const { path, x, y } = spot ?? { path: ANYWHERE, x: this.chance.next(), y: this.chance.next() }
    const { width, height } = app.getCanvasSize()
    this.taps++
    this.tapCounts.set(path, (this.tapCounts.get(path) ?? 0) + 1)
    this.note(path)
    const finger = ports.input.press(x * width, y * height)
    if (this.isRough && this.chance.next() < 0.08) {
      ports.input.move(finger, this.chance.next() * width, this.chance.next() * height)
      await tester.wait(50)
    }
    ports.input.release(finger)
    if (pause === 0) ports.input.tap(x * width, y * height)
    await tester.wait(pause + 1)
    if (ports.edit.focused) ports.input.type(this.chance.pick(TYPED)!)
    if (ports.edit.focused) ports.edit.blur()
    this.collect()
  }

  private async walkBack(): Promise<boolean> {
    const { server, player } = this.client
    const tried = new Map<string, number>()
    // One may have been dragged over the only button that leads back.
    for (const tidy of this.tidyTools) tidy()
    for (let left = LONGEST_WAY_BACK; left > 0 && !this.hasQuit; left--) {
      const host = battleHostOf(player, server.game)
      if (host && host.match.frameId > 0 && !host.match.outcome) host.abort()
      if (!this.obstacle()) {
        // Waits, because something that is still loading may cover the lobby again.
        await this.client.tester.wait(SILENCE + 1000)
        if (!this.obstacle()) return true
      }
      this.liftThumb()
      for (let steps = 0; steps < 2 * LONGEST_LESSON && this.pupil.step !== undefined; steps++) await this.pupil.act()
      const appeal = (name: string) => (WAYS_BACK.test(name) ? 1000 : WAYS_ON.test(name) ? 300 : /btn/i.test(name) ? 10 : 0.5)
      const weigh = (path: string, liking: number) => liking / (1 + (tried.get(path) ?? 0)) ** 2
      const lots = spots().map((spot) => [spot, weigh(spot.path, appeal(nameOf(spot.path)))] as const)
      const spot = this.chance.pickWeighted<Spot | undefined>([...lots, [undefined, weigh(ANYWHERE, 5)]])
      const { path } = spot ?? { path: ANYWHERE }
      tried.set(path, (tried.get(path) ?? 0) + 1)
      await this.tap(spot, 700)
    }
    return false
  }

  /** What keeps the player from a free lobby, if anything does. */
  private obstacle(): string | undefined {
    if (FullViewLoading.instance) return `loading marks ${[...FullViewLoading.loadings.keys()]}`
    if (!spots().some(({ path }) => nameOf(path) === 'btnStartGame')) return `the start button takes no tap; open: ${openModules()}`
    const held = (['STATE_NORMAL', 'STATE_LOGIN', 'STATE_SETTLEMENT'] as const).filter((state) => !isQueueFree(state))
    if (held.length > 0) return `popup queues ${held}`
    const strays = openModules().filter((id) => !AT_HOME.includes(id))
    return strays.length > 0 ? `still open: ${strays}` : undefined
  }

  // --- findings

  private compareBelongings(): void {
    const { userInfo } = this.client.player
    const own = GlobalValue.userInfo as unknown as Body
    const differing = Object.keys(userInfo).filter((key) => !UNTOLD.includes(key) && typeof userInfo[key] !== 'object' && own[key] !== userInfo[key])
    const bagOf = (items: Body[]) => String(items.map(({ rid, amount }) => `${rid}:${amount}`).sort())
    if (bagOf(MVCMgr.itemProxy.itemList) !== bagOf(userInfo.packData)) differing.push('bag')
    const unknownRoles = Object.keys(userInfo.roleData).filter((id) => !MVCMgr.roleProxy.hasRole(id))
    if (unknownRoles.length > 0) differing.push(`roles ${unknownRoles}`)
    if (differing.length > 0) this.find(`client and server differ in ${differing}`)
  }

  private collect(): void {
    const { errors, serverLog } = this.client
    for (const id of openModules()) this.modulesSeen.add(id)
    for (const error of errors.splice(0)) this.find(error instanceof Error ? (error.stack ?? error.message) : String(error))
    // Reports of lost connections and refusals are expected, because the monkey causes plenty of them.
    for (const line of serverLog.splice(0)) if (!line.startsWith('client:')) this.find(`server: ${line}`)
    for (const name of missingNames) this.find(`a package lacks ${name}`)
    missingNames.clear()
  }

  private words(): string {
    return this.client.tester.words().slice(0, 400)
  }

  private find(what: string): void {
    const finding = what.split('\n').slice(0, 12).join('\n')
    if (!this.findings.has(finding)) this.findings.set(finding, [...this.trail])
  }

  private note(step: string): void {
    if (this.trail.push(step) > 25) this.trail.shift()
  }
}

function openModules(): string[] {
  return Object.values<unknown>(UIDefine).flatMap((id) => (typeof id === 'string' && ModuleMgr.moduleIsOpen(id) ? id : []))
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

function takesTaps(object: FuiObject): boolean {
  return object instanceof FuiButton || object instanceof FuiTextInput || object.has(FuiEvents.CLICK) || object.has(FuiEvents.TOUCH_BEGIN)
}

/** Everything that takes taps and isn't covered in its middle. */
function spots(): Spot[] {
  const root = FuiRoot.inst
  const found: Spot[] = []
  const walk = (node: SceneNode, above: string) => {
    // Cheats of the managers are left out, because they break things on purpose.
    if (!node.active || node.name === 'debugBar') return
    const object = node.owner as FuiObject | null
    const isObject = object?.node === node && !!object.root
    const path = isObject ? `${above}/${object.name || object.packageItem?.name || ''}` : above
    if (isObject && (takesTaps(object) || hearsTouches(node))) {
      const { x, y } = object.localToGlobal(object.width / 2, object.height / 2)
      let hit: SceneNode | null | undefined = root.fuiHit(x, y)?.node
      while (hit && hit !== node) hit = hit.parent
      // In a battle the root takes no touches, and each control listens for itself.
      if (hit || (!root.touchable && GlobalValue.isInBattle)) found.push({ path: path.replace(/\/+/g, '/'), x: x / root.width, y: y / root.height })
    }
    for (const child of node.children) walk(child, path)
  }
  walk(app.scene.root, '')
  return found.filter(({ x, y }) => x > 0 && x < 1 && y > 0 && y < 1)
}
