import type { Browser, BrowserContextOptions, Page } from 'playwright-core'
import type { Sight } from '#platform/ui/sights'
import { findSight, sightsUnder, wordsOf } from '#platform/ui/sights'

/** Only for what never comes: drawing in software on a busy machine is slow. Polls have the same limit. */
export const VISITOR_TIMEOUT_MS = 180_000
const TAP_PAUSE_MS = 1000
const SECOND_TAP_MS = 600
/** The buttons that close the screens after a battle. */
const NEXT_BUTTONS = ['btnNext', 'btnClose']

/**
 * Reaches the scene through the main component, which is published for phone hosts. It waits for the next frame, because on a busy machine two looks
 * could fall into the same one, and what moves would seem to stand still.
 */
const LOOK = `(async () => {
  await Promise.race([new Promise(requestAnimationFrame), new Promise((done) => setTimeout(done, 2000))])
  let node = globalThis.Main?.instance?.node
  while (node?.parent) node = node.parent
  return node ? (${sightsUnder})(node) : []
})()`

/** A page that is given as much time for everything as a visitor. */
export async function openPage(browser: Browser, options?: BrowserContextOptions): Promise<Page> {
  const context = await browser.newContext(options)
  context.setDefaultTimeout(VISITOR_TIMEOUT_MS)
  return context.newPage()
}

/** A player in front of a real page. Objects are named as `findSight` takes them. */
export class Visitor {
  /** Uncaught errors of the page. */
  readonly errors: string[] = []
  private lastClick = { x: -1, y: -1 }

  constructor(readonly page: Page) {
    page.on('pageerror', (error) => this.errors.push(error.stack ?? error.message))
  }

  sights(): Promise<Sight[]> {
    // A page that is loading anew shows nothing.
    return this.page.evaluate<Sight[]>(LOOK).catch(() => [])
  }

  /** Waits until the object is there and stands still. */
  find(names: string): Promise<Sight> {
    let before: Sight | undefined
    return this.waitFor(`"${names}"`, (sights) => {
      const sight = findSight(sights, names)
      const still = sight?.x === before?.x && sight?.y === before?.y
      before = sight
      return still ? sight : undefined
    })
  }

  /** Waits for any of the texts, and gives the first that is there. */
  waitForText(...texts: string[]): Promise<string> {
    return this.waitFor(`the words "${texts.join('" or "')}"`, (sights) => texts.find((text) => wordsOf(sights).includes(text)))
  }

  async tap(names: string): Promise<void> {
    await this.click(await this.find(names))
  }

  /** Taps the object until it, or `leaving`, has gone. For screens that ignore taps while they move. */
  async tapAway(names: string, leaving = names): Promise<void> {
    await this.tap(names)
    await this.waitFor(`"${leaving}" to go`, async (sights) => {
      if (!findSight(sights, leaving)) return true
      await this.page.waitForTimeout(TAP_PAUSE_MS)
      const sight = findSight(await this.sights(), names)
      if (sight) await this.click(sight)
      return undefined
    })
  }

  async type(names: string, text: string): Promise<void> {
    await this.tap(names)
    await this.page.waitForFunction(() => document.activeElement?.matches('input, textarea'))
    await this.page.keyboard.insertText(text)
  }

  /** For a first visit: accepts the privacy policy and the agreement, and presses the button that asks the gate. */
  async reachGate(): Promise<void> {
    await this.tap('btnCloseWeb')
    await this.waitUntilGone('btnCloseWeb')
    await this.tap('btnCheck')
    await this.askGate()
  }

  /** Presses the login screen's button once: the gate names the servers, and the next press logs in. */
  async askGate(): Promise<void> {
    await this.tap('comClick')
    await this.waitForText('大区')
  }

  /** For a first visit: logs in, until the login screen has made room for the lobby. */
  async logIn(): Promise<void> {
    await this.reachGate()
    await this.tap('comClick')
    await this.waitUntilGone('comClick')
  }

  /** For a later visit on the same device: logs in, until the lobby is there. */
  async logInAgain(): Promise<void> {
    await this.askGate()
    await this.tap('comClick')
    await this.find('btnStartGame')
  }

  /** A guest who has a login reward waiting is greeted with it, and leaves it for later. */
  async declineGreeting(): Promise<void> {
    await this.find('day1')
    await this.tap('uiCom/btnClose')
    await this.tap('sureBtn')
    await this.waitUntilGone('day1')
  }

  /** After a match: clicks through its last screens, until the lobby is there. */
  async passResults(): Promise<void> {
    await this.waitFor('the end of the results', async (sights) => {
      const next = NEXT_BUTTONS.map((names) => findSight(sights, names)).find(Boolean)
      if (next) await this.click(next)
      return (!next && !findSight(sights, 'battleScene')) || undefined
    })
    await this.find('btnStartGame')
  }

  async waitUntilGone(names: string): Promise<void> {
    await this.waitFor(`"${names}" to go`, (sights) => !findSight(sights, names) || undefined)
  }

  private async click({ x, y }: Sight): Promise<void> {
    const { width, height } = this.page.viewportSize()!
    // No button that has just come to the same place takes it, because players tap again before they have seen it.
    if (Math.hypot(x - this.lastClick.x, y - this.lastClick.y) < 0.1) await this.page.waitForTimeout(SECOND_TAP_MS)
    this.lastClick = { x, y }
    await this.page.mouse.click(x * width, y * height)
  }

  private async waitFor<T>(what: string, pick: (sights: Sight[]) => T | undefined | Promise<T | undefined>): Promise<T> {
    const end = Date.now() + VISITOR_TIMEOUT_MS
    for (;;) {
      const sights = await this.sights()
      const found = await pick(sights)
      if (found !== undefined) return found
      if (Date.now() > end) throw new Error(`still waiting for ${what}; the screen says:\n${wordsOf(sights)}\n${this.errors.join('\n')}`)
      await this.page.waitForTimeout(100)
    }
  }
}
