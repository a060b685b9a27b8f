/** Notes what a player sees: after each of his taps, and after each thing that others do. */
import type { BattleClient } from '#app/battles/testing'
import { battleClient } from '#app/battles/testing'
import { moduleCodes } from '#app/client'
import { simulateNetwork } from '#app/monkey/simulatedNetwork'
import { Notebook } from '#app/tour/Notebook'
import { readScreen } from '#app/tour/readScreen'
import { Tour } from '#app/tour/Tour'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { fuiConfig } from '#platform/ui/config'
import type { Body } from '#server/answers'
import { SeededRandom } from '#server/battle/SeededRandom'
import { updateUser } from '#server/belongings'
import type { GuestKind } from '#server/guestKinds'
import { TestClient } from '#server/testing'

/** The name of something to tap, or what else happens. */
export type Step = string | [title: string, act: () => unknown]

const LOBBY_WINDOW = `${UIDefine.HudMain}/HudMainUI`
const TOASTS = 'commui/BlackTipsLobby'
const SETTLE_MS = 400
const MAX_SETTLE_MS = 5000
/** Longer than a toast. */
const TOAST_MS = 2200

export class Witness {
  private readonly notebook = new Notebook()
  private readonly noon: number
  private readonly useRole: Body
  isLobbyShown = false

  private constructor(
    readonly client: BattleClient,
    /** Another player, who sees nothing and only sends requests. */
    readonly mate: TestClient,
  ) {
    this.noon = client.ports.clock.wall()
    this.useRole = structuredClone(client.player.userInfo.useRole)
  }

  static async start(guest: GuestKind = 'seasoned'): Promise<Witness> {
    // As most players have it: some texts show the device's time.
    process.env.TZ = 'Asia/Shanghai'
    await Promise.all(moduleCodes.map(({ load }) => load()))
    Tour.seed()
    fuiConfig.skipsOptional = false
    const client = await battleClient({ draw: false, server: { guest, isBare: false }, connect: (ports, { game }) => void simulateNetwork(ports, game) })
    await client.tester.wait(TOAST_MS)
    return new Witness(client, await TestClient.logIn(client.server, client.ports.clock, 'mate'))
  }

  /** Takes these steps from the lobby, and returns the notes. */
  async watch(steps: readonly Step[]): Promise<string> {
    await this.returnToLobby()
    this.notebook.begin()
    let toastBefore = ''
    for (const step of steps) {
      // Each step has its own dice, so that random texts depend on nothing before it.
      Tour.seed()
      if (typeof step === 'string') await this.client.tester.tap(step)
      else await step[1]()
      await this.settle()
      const windows = readScreen()
      // Toasts go by themselves, and the lobby stands behind everything else.
      const toast = String(windows.get(TOASTS) ?? '')
      windows.delete(TOASTS)
      if (windows.size > 1 && !this.isLobbyShown) windows.delete(LOBBY_WINDOW)
      const title = typeof step === 'string' ? `tap ${step}` : step[0]
      this.notebook.note(toast && toast !== toastBefore ? `${title}: "${toast}"` : title, windows)
      toastBefore = toast
    }
    const { errors, serverLog } = this.client
    const faults = [...errors.splice(0), ...serverLog.splice(0)]
    if (faults.length > 0) throw new AggregateError(faults, faults.join('\n'))
    return this.notebook.tearOut()
  }

  /** All cases begin at the same time, with the same dice and room numbers, so that they don't depend on each other. */
  private async returnToLobby(): Promise<void> {
    const { ports, tester, server, player } = this.client
    const { game } = server
    for (const one of [player, this.mate.player]) {
      const room = game.rooms.of(one)
      if (room) {
        game.matchmaker.cancel(room, one)
        game.rooms.dissolve(room)
      }
      updateUser(one, { useRole: structuredClone(this.useRole) }, game)
    }
    await tester.wait(TOAST_MS)
    ModuleMgr.disposeAllModule([UIDefine.HudMain])
    GameTextTipsMgr.getInstance().clearAllAlert()
    MVCMgr.delayProxy.delDelayNoticeByState('STATE_NORMAL')
    ports.clock.setWall(this.noon)
    await tester.wait(TOAST_MS)
    await tester.until(() => !tester.sees('GameNotice'))
    Object.assign(game, { random: new SeededRandom(1) })
    Object.assign(game.rooms, { lastID: 100 })
    Tour.seed()
  }

  /** Waits until the screen rests. */
  private async settle(): Promise<void> {
    let before = ''
    for (let waited = 0; waited < MAX_SETTLE_MS; waited += SETTLE_MS) {
      await this.client.tester.wait(SETTLE_MS)
      const now = JSON.stringify([...readScreen()])
      if (now === before) return
      before = now
    }
  }
}
