import type { EntranceViews } from '#app/entranceViews'
import { createEntranceViews } from '#app/entranceViews'
import { Config } from '#common/Config'
import { hostBridge } from '#common/hostBridge'
import { app } from '#platform/engine/App'
import { NodeComponent } from '#platform/engine/NodeComponent'
import type { SceneNode } from '#platform/engine/SceneNode'
import { storage } from '#platform/engine/storage'
import { sleep, wallNow } from '#platform/engine/time'
import { tween } from '#platform/engine/tween'
import { web } from '#platform/net/web'

const GIB = 1024 ** 3
/** GiB; with less the game would be closed by the phone sooner or later. */
const LEAST_MEMORY = { android: 2.5, ios: 1.5 }
/** ms after a patch in which its restart is no new start for the player. */
const JUST_PATCHED = 3000

/** The first scene of every run: browsers go on at once, phones first ask whether their build is up to date. */
export class GameEnterance extends NodeComponent {
  override start(): void {
    app.setStatsVisible(false)
    if (app.isBrowser) this.startGame()
    else this.startPhone()
  }

  startGame(): void {
    app.loadScene(storage.getItem('start-from-web-test-entrance') === '1' ? 'webTestEntrance' : 'main')
  }

  private async startPhone(): Promise<void> {
    app.keepScreenAwake(true)
    const views = createEntranceViews(this.node)
    if (!(await this.checkOpenHotPatch())) {
      this.startGame()
      return
    }
    views.close.on('touch-end', () => app.exit())
    if (Config.displaySplash && !wasJustPatched()) await this.displaySplash(views)
    if (this.checkMenber()) app.loadScene('hotpatch')
    else await this.showMemoryWarning(views)
  }

  /** Builds that the release names go without patches. Whatever can't be read, the patch scene looks for itself. */
  async checkOpenHotPatch(): Promise<boolean> {
    const version = hostBridge()?.getAppVersion()
    if (!version || (app.os !== 'android' && app.os !== 'ios')) return true
    try {
      const marks = JSON.parse(await web.getText(`${Config.remoteAppResUrl}version_mark.json?ver=${wallNow()}`))
      const listed: unknown = marks[app.os]
      return !Array.isArray(listed) || !(listed.includes(version.code) || listed.includes(version.name))
    } catch (error) {
      console.warn('version_mark.json', error)
      return true
    }
  }

  /** Enough memory, or nobody knows. */
  checkMenber(): boolean {
    const memory = hostBridge()?.getMemoryInfo()
    const least = LEAST_MEMORY[app.os as keyof typeof LEAST_MEMORY]
    return !memory || !least || memory.totalMem / GIB >= least
  }

  private async displaySplash({ splash }: EntranceViews): Promise<void> {
    await fade(splash, 255, 0.15)
    await sleep(1000)
    await fade(splash, 0, 0.25)
    splash.destroy()
  }

  /** There is no way on from here; the only button ends the game. */
  private async showMemoryWarning({ memoryView, checkingView, resultView }: EntranceViews): Promise<void> {
    memoryView.active = true
    await sleep(2000)
    resultView.active = true
    await Promise.all([fade(checkingView, 0, 0.25), fade(resultView, 255, 0.3)])
    checkingView.active = false
  }
}

function wasJustPatched(): boolean {
  return wallNow() - (Number.parseInt(storage.getItem('last-patch-time') ?? '', 10) || 0) < JUST_PATCHED
}

function fade(node: SceneNode, opacity: number, seconds: number): Promise<void> {
  return new Promise((done) => tween(node).to(seconds, { opacity }).call(done).start())
}
