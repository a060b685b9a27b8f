import { onTestFailed, vi } from 'vitest'
import { findSight } from '#platform/ui/sights'
import type { BattleHost } from '#server/battle/BattleHost'
import type { BattleOptions } from '#server/battle/testing'
import { seatInBattle } from '#server/battle/testing'
import { battleHostOf } from '#server/battles'
import type { Player } from '#server/Player'
import type { Site } from './Site'
import type { Visitor } from './Visitor'
import { VISITOR_TIMEOUT_MS } from './Visitor'

/** The page's size while a battle loads: loading continues between frames, and small frames are drawn much faster. */
const LOADING_SIZE = { width: 160, height: 90 }

/** Share of the screen's height that the finger moves: far enough to aim, but not yet a drag. */
const AIM_DISTANCE = 0.08

/** A visitor in a match of the site's own server. */
export class BattleVisit {
  private constructor(
    private readonly site: Site,
    readonly visitor: Visitor,
    readonly player: Player,
    readonly host: BattleHost,
  ) {
    // A page that draws in software can be silent for so long that a bot would take over, so that is switched off.
    vi.spyOn(host.match.takeOver, 'step').mockReturnValue()
    // Leaves the battle, so that the next test begins in the lobby.
    onTestFailed(async () => {
      if (battleHostOf(player, site.server.game) === host) await this.leave()
    }, VISITOR_TIMEOUT_MS)
  }

  /** Takes the player from the lobby into a battle, without a room, and waits for the battle's window. */
  static async begin(site: Site, visitor: Visitor, { as, camp, roleId, skinId, itemIds, ...match }: BattleOptions = {}): Promise<BattleVisit> {
    const player = await site.playerOf(visitor)
    const battle = new BattleVisit(site, visitor, player, seatInBattle(site.server.game, [{ player, as, camp, roleId, skinId, itemIds }], match))
    await battle.load()
    return battle
  }

  /** Like `begin`, and waits until the opening is over and the HUD is shown. */
  static async enter(site: Site, visitor: Visitor, options?: BattleOptions): Promise<BattleVisit> {
    const battle = await BattleVisit.begin(site, visitor, options)
    await battle.waitForOpening()
    return battle
  }

  /** For a player whose room is matching: waits until the HUD is shown. */
  static async join(site: Site, visitor: Visitor, player: Player): Promise<BattleVisit> {
    const host = await vi.waitUntil(() => battleHostOf(player, site.server.game), VISITOR_TIMEOUT_MS)
    const battle = new BattleVisit(site, visitor, player, host)
    await battle.load()
    await battle.waitForOpening()
    return battle
  }

  private async load(): Promise<void> {
    const { page } = this.visitor
    const size = page.viewportSize()!
    await page.setViewportSize(LOADING_SIZE)
    await this.until(async () => findSight(await this.visitor.sights(), 'battleScene') !== undefined)
    await page.setViewportSize(size)
  }

  private async waitForOpening(): Promise<void> {
    await this.until(() => this.match.frameId > 0)
    await this.visitor.find('gameUIComp/unameTxt')
  }

  get match(): BattleHost['match'] {
    return this.host.match
  }

  /** The server's side of the player. */
  get seat() {
    return this.match.seatOf(String(this.player.userID))!
  }

  /** What the page has thrown. */
  get errors(): string[] {
    return this.visitor.errors
  }

  /** Fails at the page's first error. */
  async until(done: () => boolean | Promise<boolean>): Promise<void> {
    const end = Date.now() + VISITOR_TIMEOUT_MS
    while (!(await done())) {
      if (Date.now() > end || this.errors.length > 0) throw new Error(`still waiting for ${done}\n${this.errors.slice(0, 3).join('\n')}`)
      await this.visitor.page.waitForTimeout(150)
    }
  }

  /** Holds keys down until `done`: `walk('wd', () => hero.pos.x > 950)`. */
  async walk(keys: string, done: () => boolean): Promise<void> {
    const { page } = this.visitor
    for (const key of keys) await page.keyboard.down(key)
    await this.until(done)
    for (const key of keys) await page.keyboard.up(key)
  }

  /** Drags the mouse from a skill's or an item's button and lets go; 0 is to the right, and angles turn clockwise. */
  async aim(button: string, radian: number): Promise<void> {
    const { page } = this.visitor
    const { width, height } = page.viewportSize()!
    const { x, y } = await this.visitor.find(button)
    await page.mouse.move(x * width, y * height)
    await page.mouse.down()
    await page.mouse.move(x * width + AIM_DISTANCE * height * Math.cos(radian), y * height + AIM_DISTANCE * height * Math.sin(radian))
    await page.mouse.up()
  }

  /** One thumb pushes the joystick to the right and a second one rests on a button, until `done`. */
  async walkAndHold(button: string, done: () => boolean): Promise<void> {
    const { page } = this.visitor
    const { width, height } = page.viewportSize()!
    const [stick, held] = [await this.visitor.find('joystickUI/bg'), await this.visitor.find(button)]
    const left = { id: 0, x: stick.x * width, y: stick.y * height }
    const pushed = { ...left, x: left.x + AIM_DISTANCE * height }
    const right = { id: 1, x: held.x * width, y: held.y * height }
    const screen = await page.context().newCDPSession(page)
    await screen.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [left] })
    await screen.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: [pushed] })
    await screen.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [pushed, right] })
    await this.until(done)
    await screen.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  }

  /** The server puts the player's hero there. */
  teleport(at: { x: number; y: number }): void {
    this.match.moves.teleport(this.seat.hero, at)
  }

  /** Ends the match without a result, and returns to the lobby. */
  async leave(): Promise<void> {
    this.host.abort()
    await this.visitor.passResults()
  }

  /**
   * Cuts the battle's connection, and waits until the client has asked for a new snapshot. The cut itself may be over too soon to be noticed by
   * polling.
   */
  async reconnect(): Promise<void> {
    const resume = vi.spyOn(this.host, 'resume')
    this.site.server.game.drop(this.player, 'battle')
    await this.until(() => resume.mock.calls.length > 0)
    resume.mockRestore()
  }
}
