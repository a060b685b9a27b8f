/** Starts the whole client without a page. One call for each test file. */
import { moduleCodes } from '#app/client'
import { FullViewLoading } from '#framework/load/FullViewLoading'
import { app } from '#platform/engine/App'
import { assets } from '#platform/engine/assets/assets'
import { during } from '#platform/headless/activity'
import type { HeadlessOptions, HeadlessPorts } from '#platform/headless/index'
import { headlessPorts } from '#platform/headless/index'
import type { Sight } from '#platform/ui/sights'
import { findSight, sightsUnder, wordsOf } from '#platform/ui/sights'

/** A player in front of the headless screen. Objects are named as `findSight` takes them. */
export class Tester {
  constructor(private readonly _ports: HeadlessPorts) {}

  sees(names: string): boolean {
    return findSight(this._sights(), names) !== undefined
  }

  textOf(names: string): string | undefined {
    return findSight(this._sights(), names)?.text
  }

  /** Every text on the screen. */
  words(): string {
    return wordsOf(this._sights())
  }

  /** Lets frames pass; a failure says what stood on the screen. */
  async until(done: () => boolean, limitMs?: number): Promise<void> {
    try {
      await this._ports.clock.until(done, limitMs)
    } catch (cause) {
      throw new Error(`${(cause as Error).message}\nwaiting for ${done}\nthe screen says:\n${this.words()}`, { cause })
    }
  }

  async wait(ms: number): Promise<void> {
    const end = this._ports.clock.now() + ms
    await this.until(() => this._ports.clock.now() >= end, 2 * ms + 100)
  }

  reads(text: string): Promise<void> {
    return this.until(() => this.words().includes(text))
  }

  /** A real touch, once the object is there and stands still: what covers it takes the touch. */
  async tap(names: string): Promise<void> {
    let spot: Sight | undefined
    await this.until(() => {
      const before = spot
      spot = findSight(this._sights(), names)
      return spot !== undefined && spot.x === before?.x && spot.y === before.y
    })
    const { width, height } = app.getCanvasSize()
    this._ports.input.tap(spot!.x * width, spot!.y * height)
    await this.wait(1)
  }

  private _sights(): Sight[] {
    return sightsUnder(app.scene.root)
  }
}

export interface StartedClient {
  ports: HeadlessPorts
  tester: Tester
  /** Errors that nobody caught; a test that expects none checks that it is empty. */
  errors: unknown[]
}

/** From the entry scene until the loading view has gone: the first module is open. */
export async function startClient(options: Partial<HeadlessOptions> = {}): Promise<StartedClient> {
  const ports = headlessPorts(options)
  // Their source is translated while the stepped clock would run away.
  for (const { id, load } of moduleCodes) assets.registerCode(id, () => during(`code of ${id}`, load()))
  const errors: unknown[] = []
  app.boot(ports, 'gameEntrance')
  await ports.clock.until(() => FullViewLoading.getLoadItemData('mainStartup') !== undefined)
  const report = app.onScriptError
  app.onScriptError = (file, line, message, error) => {
    errors.push(error)
    report?.(file, line, message, error)
  }
  await ports.clock.until(() => FullViewLoading.getLoadItemData('mainStartup') === undefined)
  return { ports, errors, tester: new Tester(ports) }
}
