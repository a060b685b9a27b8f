/** Players whose steps are noted: one alone in the lobby, or two who meet there. */

import { afterAll, beforeAll, expect } from 'vitest'
import type { BattleClient } from '#app/battles/testing'
import { battleClient } from '#app/battles/testing'
import { enterLobby } from '#app/testing'
import { closeScreens, TOAST_MS } from '#app/tour/closeScreens'
import { SameStart } from '#app/tour/SameStart'
import { sameEverywhere, seedDice } from '#app/tour/sameEverywhere'
import type { Step } from '#app/tour/together/StepNotes'
import { StepNotes } from '#app/tour/together/StepNotes'
import { CombatDefine } from '#battle/define/CombatDefine'
import { Config } from '#common/Config'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { Body } from '#server/answers'
import type { BattleHost } from '#server/battle/BattleHost'
import { SeededRandom } from '#server/battle/SeededRandom'
import { seatInBattle, takeAllMatches } from '#server/battle/testing'
import { framesOf } from '#server/battle/tuning'
import { battleHostOf } from '#server/battles'
import { updateUser } from '#server/belongings'
import type { GuestKind } from '#server/guestKinds'
import type { Player } from '#server/Player'
import { TestClient } from '#server/testing'

/** Until the lobby has shown what is new. */
const SETTLE_MS = 5000

/** He has played for a month. Every case begins with the same account, device, server, time and dice. */
export class OnePlayer {
  client!: Awaited<ReturnType<typeof enterLobby>>
  notes!: StepNotes
  private start!: SameStart

  constructor() {
    beforeAll(async () => {
      this.client = await enterLobby(await sameEverywhere('seasoned'))
      takeAllMatches(this.client.server.game)
      this.start = new SameStart(this.client)
      this.notes = new StepNotes(this.client.tester)
    })
    afterAll(() => this.client.close())
  }

  get game() {
    return this.client.server.game
  }

  get player() {
    return this.client.player
  }

  /** What he wears doesn't run out on the way, with a popup that says so. */
  skipTo(time: number): void {
    Object.assign(this.player.userInfo, { titles: {}, frames: {} })
    this.client.ports.clock.setWall(time)
  }

  readonly open = (id: string, params?: object | (() => object)): Step => [
    `open ${id}`,
    () => ModuleMgr.openModule(id, false, typeof params === 'function' ? params() : params),
  ]
  readonly account = (title: string, fields: () => Body): Step => [title, () => updateUser(this.player, fields(), this.game)]
  readonly wait = (title: string, ms: number): Step => [title, () => this.client.tester.wait(ms)]
  /** Popups ignore taps at first. */
  readonly later = (button: string): Step => [
    `tap ${button}`,
    async () => {
      await this.client.tester.wait(3000)
      await this.client.tester.tap(button)
    },
  ]

  async watch(steps: readonly Step[]): Promise<string> {
    await this.start.renew()
    await this.client.tester.wait(SETTLE_MS)
    const notes = await this.notes.take(steps)
    const { errors, serverLog } = this.client
    expect([errors.splice(0), serverLog.splice(0)]).toEqual([[], []])
    return notes
  }
}

export class TwoPlayers {
  readonly notes: StepNotes
  private readonly noon: number
  /** What earlier cases may have changed. */
  private readonly belongings: Body
  private readonly settings = commonSettings()

  private constructor(
    readonly client: BattleClient,
    /** Another player, who sees nothing and only sends requests. */
    readonly mate: TestClient,
  ) {
    this.notes = new StepNotes(client.tester)
    this.noon = client.ports.clock.wall()
    const { useRole, money } = client.player.userInfo
    this.belongings = structuredClone({ useRole, money })
  }

  static async start(guest: GuestKind = 'seasoned'): Promise<TwoPlayers> {
    const client = await battleClient(await sameEverywhere(guest))
    await client.tester.wait(TOAST_MS)
    return new TwoPlayers(client, await TestClient.logIn(client.server, client.ports.clock, 'mate'))
  }

  /** Takes these steps from the lobby, and returns the notes. */
  async watch(steps: readonly Step[]): Promise<string> {
    await this.returnToLobby()
    const notes = await this.notes.take(steps)
    await this.returnToLobby()
    expect(commonSettings()).toEqual(this.settings)
    const { errors, serverLog } = this.client
    const faults = [...errors.splice(0), ...serverLog.splice(0)]
    if (faults.length > 0) throw new AggregateError(faults, faults.join('\n'))
    return notes
  }

  /** Another player's match, old enough to be watched. Nothing happens in it but that the time passes. */
  async playMatchOf(player: Player): Promise<BattleHost> {
    const { server, tester } = this.client
    const host = seatInBattle(server.game, [{ player }], { quiet: true })
    host.onLoaded(player)
    host.onOpeningSeen(player)
    for (let seconds = 0; seconds < 75; seconds += 5) {
      host.advance(framesOf(5000))
      await tester.wait(5000)
    }
    return host
  }

  /** Calls the match off. Its results would wait for a player without a screen, who counts as playing meanwhile. */
  endMatchOf(player: Player): void {
    const host = battleHostOf(player, this.client.server.game)!
    host.abort()
    host.leave(player)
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
      updateUser(one, structuredClone(this.belongings), game)
    }
    await tester.wait(TOAST_MS)
    closeScreens()
    ports.clock.setWall(this.noon)
    await tester.wait(TOAST_MS)
    await tester.until(() => !tester.sees('GameNotice'))
    Object.assign(game, { random: new SeededRandom(1) })
    Object.assign(game.rooms, { lastID: 100 })
    seedDice()
  }
}

/** What a battle may change for the whole client, and has to set back. */
function commonSettings(): unknown {
  return [Config, CombatDefine].map((owner) => Object.fromEntries(Object.entries(owner).filter(([, value]) => /number|boolean/.test(typeof value))))
}
