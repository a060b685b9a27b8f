import { BuiltInPicture } from '#app/BuiltInPicture'
import type { EntranceViews } from '#app/entranceViews'
import { createEntranceViews } from '#app/entranceViews'
import { fade, fadeSplash } from '#app/fade'
import { loadHostSplash } from '#app/hostSplash'
import { JUST_PATCHED_MS, timeSincePatch } from '#app/patch/patchTime'
import { Channel } from '#common/ChannelFun'
import { Config } from '#common/Config'
import { startsAtTestEntrance } from '#common/testEntrance'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { app } from '#platform/engine/App'
import { NodeComponent } from '#platform/engine/NodeComponent'
import { Sprite } from '#platform/engine/render/Sprite'
import { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import type { SceneNode } from '#platform/engine/SceneNode'
import { sleep, wallNow } from '#platform/engine/time'
import { web } from '#platform/net/web'

/** With less memory, the phone would close the game at some point. */
const MIN_MEMORY_GIB = { android: 2.5, ios: 1.5 }
/** For the file that lists the builds without patches. */
const VERSION_MARK_TIMEOUT_MS = 5000

/** The first scene. Browsers start the game at once; phones first check their memory and whether there are patches. */
export class GameEnterance extends NodeComponent {
  override start(): void {
    app.setStatsVisible(false)
    if (app.isBrowser) this.startGame()
    else this.startPhone()
  }

  startGame(): void {
    app.loadScene(startsAtTestEntrance() ? 'webTestEntrance' : 'main')
  }

  private async startPhone(): Promise<void> {
    app.keepScreenAwake(true)
    const views = createEntranceViews(this.node)
    if (!(await this.checkOpenHotPatch())) {
      this.startGame()
      return
    }
    views.close.on('click', () => app.exit())
    if (Config.displaySplash && timeSincePatch() >= JUST_PATCHED_MS) await this.displaySplash(views)
    if (this.checkMenber()) app.loadScene('hotpatch')
    else await this.showMemoryWarning(views)
  }

  /** false: the server lists this build as one without patches. If the list can't be read, the patch scene checks. */
  async checkOpenHotPatch(): Promise<boolean> {
    if (app.os !== 'android' && app.os !== 'ios') return true
    const version = OpenTarnApi.getAppVersion()
    try {
      const versionMark = JSON.parse(await web.getText(`${Config.remoteAppResUrl}version_mark.json?ver=${wallNow()}`, VERSION_MARK_TIMEOUT_MS))
      const listed: unknown = versionMark[app.os]
      return !Array.isArray(listed) || !(listed.includes(version.code) || listed.includes(version.name))
    } catch (error) {
      console.warn('version_mark.json', error)
      return true
    }
  }

  /** true unless the phone reports too little memory. */
  checkMenber(): boolean {
    const memory = OpenTarnApi.memoryInGib()
    const minimum = MIN_MEMORY_GIB[app.os as keyof typeof MIN_MEMORY_GIB]
    return !memory || !minimum || memory >= minimum
  }

  /** The partner's app has a splash picture of its own, and nothing else may be visible before it. */
  private async displaySplash(views: EntranceViews): Promise<void> {
    const { splash } = views
    const isPartner = Config.getChannel() === Channel.REVODE
    if (isPartner) otherUIActive(views, false)
    const texture = isPartner ? await loadHostSplash() : null
    if (texture) fillScreenWith(splash, new SpriteFrame(texture))
    else splash.addComponent(BuiltInPicture).show('Splash')
    await fadeSplash(splash, () => otherUIActive(views, true))
  }

  /** The only button ends the game. */
  private async showMemoryWarning({ memoryView, checkingView, resultView }: EntranceViews): Promise<void> {
    memoryView.active = true
    await sleep(2000)
    resultView.active = true
    await Promise.all([fade(checkingView, 0, 0.25), fade(resultView, 255, 0.3)])
    checkingView.active = false
  }
}

function otherUIActive({ bg, declareImg }: EntranceViews, active: boolean): void {
  bg.active = active
  declareImg.active = active
}

/** The picture covers the whole screen. If the proportions differ, its edges are cut off. */
function fillScreenWith(node: SceneNode, frame: SpriteFrame): void {
  node.addComponent(Sprite).spriteFrame = frame
  const screen = app.getScreenSize()
  const scale = Math.max(screen.width / node.width, screen.height / node.height)
  node.setSize(node.width * scale, node.height * scale)
}
