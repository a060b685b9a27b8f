/** For the tests of the social screens. */
import { afterAll, afterEach, beforeAll, expect } from 'vitest'
import type { OnlineOptions } from '#app/testing'
import { enterLobby } from '#app/testing'
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { app } from '#platform/engine/App'
import { sightsUnder } from '#platform/ui/sights'
import { TestClient } from '#server/testing'

type Client = Awaited<ReturnType<typeof enterLobby>>

/** The client reports it when it enters a room in which somebody is ready, as residents are. */
const READY_MEMBER = '"p3":"7"'

/** Tags, the mark that joins lines in a report, an emoji and a line break. */
export const HOSTILE = '[b]坏[/b]</br>😀\n[url=x]'

/** How the items of all toasts begin. */
const TOAST = 'BlackTips'

/** A client for a whole test file. After each test it is back in the empty lobby, and must have reported nothing. */
export class Town {
  declare client: Client

  constructor(options: OnlineOptions = { server: { guest: 'seasoned' } }) {
    beforeAll(async () => {
      this.client = await enterLobby(options)
      await this.toLobby(6000)
    })
    afterEach(async () => {
      await this.toLobby(500)
      const logged = this.client.serverLog.splice(0).filter((line) => !line.includes(READY_MEMBER))
      expect([this.client.errors.splice(0), logged]).toEqual([[], []])
    })
    afterAll(() => this.client.close())
  }

  get tester(): Client['tester'] {
    return this.client.tester
  }

  get game(): Client['server']['game'] {
    return this.client.server.game
  }

  /** The server's record of the player. */
  get me(): Client['player']['userInfo'] {
    return this.client.player.userInfo
  }

  private async toLobby(ms: number): Promise<void> {
    for (let waited = 0; waited < ms; waited += 500) {
      GameTextTipsMgr.getInstance().clearAllAlert()
      GameTextTipsMgr.getInstance().closeFrameTimeoutAlert()
      ModuleMgr.disposeAllModule([UIDefine.HudMain, UIDefine.TopLayerModule])
      await this.tester.wait(500)
    }
  }

  /** A second player, without a client. */
  async meet(uid: string, userName = uid): Promise<TestClient> {
    const line = await TestClient.logIn(this.client.server, this.client.ports.clock, uid)
    line.player.userInfo.userName = userName
    return line
  }

  /** The texts of all objects with that name, from the top down. */
  textsOf(name: string): string[] {
    const found = sightsUnder(app.scene.root).filter(({ path }) => path.at(-1) === name)
    return found.sort((a, b) => a.y - b.y || a.x - b.x).map(({ text }) => text)
  }

  /** Taps the words, or the object of that name that stands nearest to them: a button of their row. Toasts don't count. */
  async tapAt(words: string, name?: string): Promise<void> {
    const { x, y } = await this.placeOf(words, name)
    const { width, height } = app.getCanvasSize()
    await this.tester.lookAt({ x: x / width, y: y / height })
    this.client.ports.input.tap(x, y)
    await this.tester.wait(1)
  }

  /** Where `tapAt` would tap. */
  async placeOf(words: string, name?: string): Promise<{ x: number; y: number }> {
    await this.tester.reads(words)
    await this.tester.wait(400)
    const sights = sightsUnder(app.scene.root).filter(({ path }) => !path.some((name) => name.startsWith(TOAST)))
    const read = sights.filter(({ text }) => text.includes(words)).at(-1)!
    const [spot = read] = sights.filter(({ path }) => path.at(-1) === name).sort((a, b) => Math.abs(a.y - read.y) - Math.abs(b.y - read.y))
    const { width, height } = app.getCanvasSize()
    return { x: spot.x * width, y: spot.y * height }
  }

  /** Says yes to the question. */
  async agree(question: string): Promise<void> {
    await this.tester.reads(question)
    await this.tester.tap('sureBtn')
    await this.tester.until(() => !this.tester.sees('sureBtn'))
  }

  /** The next such request is refused with these words. */
  refuse(at: string, errMsg = '服务器繁忙'): void {
    this.game.faults.add({ at, reply: { code: 1, errMsg } })
  }
}
