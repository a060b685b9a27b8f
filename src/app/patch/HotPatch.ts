/*
 * Shows the player how a patch is checked and downloaded, and ends in the game, in a restart or in
 * an alert. `start` connects a `HotPatchHelper` to this component; from then on the helper does
 * the work and reports, while the methods here switch the views, ask before large downloads and
 * time the retries. The callbacks must be set before `startCheck`, which can report an error or
 * ask for a restart before it returns. Outside a native app there are neither helper nor views,
 * and the next scene is loaded at once.
 */
import { BuiltInPicture } from '#app/BuiltInPicture'
import { fadeSplash } from '#app/fade'
import type { HotPatchAlertButton } from '#app/patch/HotPatchAlert'
import { alertPrefab, HotPatchAlert } from '#app/patch/HotPatchAlert'
import { ErrorCode, HotPatchHelper } from '#app/patch/HotPatchHelper'
import type { PatchViews } from '#app/patch/patchViews'
import { createPatchViews } from '#app/patch/patchViews'
import { Config } from '#common/Config'
import { settings } from '#common/settings'
import { startsAtTestEntrance } from '#common/testEntrance'
import { app, NetworkType } from '#platform/engine/App'
import { BUILT_IN_MANIFEST } from '#platform/engine/files'
import { NodeComponent } from '#platform/engine/NodeComponent'
import { now, timers } from '#platform/engine/time'

/**
 * Below the phone's writable folder. Installed patches are looked up under this name, so with
 * another one they would no longer be found.
 */
const STORAGE_DIR = 'wisp-update'
/** Bytes. Without Wi-Fi, the player is asked before larger downloads. */
const LARGE_DOWNLOAD = 4 * 1024 * 1024
/**
 * Well below the helper's 15 seconds for a stall, so that a short failure is retried before the
 * player sees an alert.
 */
const RETRY_PAUSE_MS = 5000
/** Until the new state has been drawn, because comparing the files keeps the phone busy. */
const DRAWING_MS = 20
/** Nodes that stay visible during the restart after a patch. */
const KEPT_NODES = ['Main Camera', 'bg']

/**
 * ALERT hides both the info and the progress view, so whoever ends an alert without leaving the
 * scene must set another state.
 */
enum ViewState {
  CHECKING,
  ALERT,
  UPDATING,
}

/** The scene in which phones download patches. */
export class HotPatch extends NodeComponent {
  /**
   * Stays null outside a native app.
   */
  private helper: HotPatchHelper | null = null
  private views!: PatchViews
  private totalSizeStr = ''
  /**
   * Time and bytes of the last speed measurement, not of the last progress event.
   */
  private lastUpdateTime = 0
  private lastUpdateSize = 0
  private speedStr = ''
  /**
   * Set from a stall until the next progress, so that one stall opens one alert.
   */
  private updateDeactiveAlert: HotPatchAlert | null = null
  private autoRetryTimer = 0
  private readonly restartButton: HotPatchAlertButton = { label: '再试一次', isNotice: true, callback: () => this.restartGame() }
  private readonly exitButton: HotPatchAlertButton = { label: '退出游戏', callback: () => this.exitGame() }

  override start(): void {
    app.setStatsVisible(false)
    if (app.isNative) this.initPatchHelper()
    else {
      console.log('不是移动端环境，不执行热更')
      this.startGame()
    }
  }

  /**
   * A retry that is still waiting would otherwise start a download for a scene that is gone.
   */
  override onDestroy(): void {
    timers.clear(this.autoRetryTimer)
    this.helper?.dispose()
  }

  private initPatchHelper(): void {
    this.views = createPatchViews(this.node)
    this.updateView(ViewState.CHECKING)
    const helper = new HotPatchHelper({ nativeUrl: BUILT_IN_MANIFEST }, STORAGE_DIR, settings.patches)
    this.helper = helper
    helper.checkingCallback = (text) => this.onCheckingCallback(text)
    helper.errCallback = (text, code) => this.onError(text, code)
    helper.beforeUpdatePrepareCallback = (goOn) => this.onBeforeUpdatePrepared(goOn)
    helper.updatePrepareCallback = () => this.onUpdatePrepared(helper)
    helper.progressCallback = (fraction) => this.onUpdateProgress(helper, fraction)
    helper.filesFailedCallback = () => this.onFilesFailed(helper)
    helper.startGameCallback = (version) => this.startGame(version)
    helper.logCallback = (text) => this.trace(text)
    helper.restartHandler = () => this.restartHandler()
    helper.updateDeactiveCallback = () => this.onUpdateDeactived()
    helper.updateReactiveCallback = () => this.onUpdateReactived()
    helper.startCheck()
  }

  /** Nothing calls it any more, because the entrance scene shows the splash. */
  displaySplash(): Promise<void> {
    const { splash } = this.views
    splash.addComponent(BuiltInPicture).show('Splash')
    return fadeSplash(splash)
  }

  /** The helper prints its lines itself, so they are only printed again with `print`. */
  trace(text: string, print = false): void {
    if (print) console.log(text)
  }

  restartGame(): void {
    app.restart()
  }

  exitGame(): void {
    app.exit()
  }

  private updateView(state: ViewState): void {
    this.views.infoView.active = state === ViewState.CHECKING
    this.views.progressView.active = state === ViewState.UPDATING
  }

  // --- the check

  private onCheckingCallback(text: string): void {
    this.updateView(ViewState.CHECKING)
    this.views.declare.active = true
    this.views.infoLabel.string = text
    this.views.datingLabel.startProgress(6000)
  }

  /**
   * The helper stands still until `goOn` is called. That happens only after `datingLabel` has
   * finished and the new text has had time to appear.
   */
  private onBeforeUpdatePrepared(goOn: () => void): void {
    const { datingLabel, infoLabel, loadingIcon } = this.views
    datingLabel.finish(() => {
      infoLabel.string = '正在对比版本...'
      loadingIcon.active = false
      datingLabel.node.active = false
      timers.once(goOn, DRAWING_MS)
    })
  }

  /** Small downloads, and all downloads in a local network, start without a question. */
  private onUpdatePrepared(helper: HotPatchHelper): void {
    const { totalBytes } = helper
    this.totalSizeStr = HotPatchHelper.getDownloadSizeStr(totalBytes)
    // The limit itself already asks: 4194303 bytes start at once, 4194304 don't.
    if (app.getNetworkType() === NetworkType.LAN || totalBytes < LARGE_DOWNLOAD) {
      this.hotPatch(helper)
      return
    }
    this.showAlert(`有${this.totalSizeStr}文件需要更新，点击“马上更新”按钮开始更新`, [
      { label: '马上更新', isNotice: true, callback: () => this.hotPatch(helper) },
      this.exitButton,
    ])
  }

  // --- the download

  private hotPatch(helper: HotPatchHelper): void {
    this.updateView(ViewState.UPDATING)
    // Reset before `startUpdate`, so that the first speed is measured from here and not from the
    // time spent on the question.
    this.lastUpdateTime = now()
    this.lastUpdateSize = 0
    this.speedStr = ''
    helper.startUpdate()
  }

  private onUpdateProgress(helper: HotPatchHelper, fraction: number): void {
    const bytes = helper.getDownloadedBytes()
    const passed = now() - this.lastUpdateTime
    // Between measurements the old speed stays on the screen, so the number doesn't flicker with
    // every event. During the first second there is none.
    if (passed > 1000) {
      // For example, 307200 more bytes in 1200 ms are 256000 per second, shown as 0.24M/S. The
      // count can fall when a failed file's bytes are taken back, hence the 0.
      const speed = Math.max(0, ((bytes - this.lastUpdateSize) * 1000) / passed)
      this.speedStr = `下载速度:${HotPatchHelper.getDownloadSizeStr(speed)}/S`
      this.lastUpdateTime = now()
      this.lastUpdateSize = bytes
    }
    this.views.progressBar.progress = fraction
    this.views.progressLabel.string = `${this.speedStr}    更新资源:${HotPatchHelper.getDownloadSizeStr(bytes)}/${this.totalSizeStr}`
  }

  private onFilesFailed(helper: HotPatchHelper): void {
    // Keeps a single retry waiting. If files fail again, the helper calls this again, so the
    // retries go on without a limit while the scene lives.
    timers.clear(this.autoRetryTimer)
    this.autoRetryTimer = timers.once(() => helper.retryUpdate(), RETRY_PAUSE_MS)
  }

  private onUpdateDeactived(): void {
    // The retries continue behind the alert. Its button restarts the whole game instead of
    // resuming the download.
    this.updateDeactiveAlert ??= this.showAlert('网络异常，点击“再试一次”按钮更新剩余文件', [this.restartButton, this.exitButton])
  }

  private onUpdateReactived(): void {
    this.updateDeactiveAlert?.close()
    // Cleared, so that a later stall can open a new alert.
    this.updateDeactiveAlert = null
    this.updateView(ViewState.UPDATING)
  }

  /** Keeps the picture on the screen while the engine restarts. */
  private restartHandler(): void {
    // This also hides an open alert, because alerts are children of this node.
    for (const child of this.node.children) if (!KEPT_NODES.includes(child.name)) child.active = false
    // The same pause as in the helper's own restart, which this handler replaces.
    timers.once(() => this.restartGame(), 100)
  }

  // --- errors and the game's start

  private onError(text: string, code: ErrorCode): void {
    // Enters with the files that are installed and without a version, so `Config.version` becomes
    // empty.
    const enter = { label: '进入游戏', isNotice: true, callback: () => this.startGame() }
    const repair = {
      label: '一键修复',
      // The host must be reset first, because the next run reads it from the storage. Otherwise it
      // would fail at the same host again.
      callback: () => {
        this.helper?.resetHotPatchSetting()
        this.restartGame()
      },
    }
    this.showAlert(text, code === ErrorCode.ERROR_DOWNLOAD_MANIFEST ? [this.restartButton, repair] : [enter])
  }

  private showAlert(text: string, buttons: HotPatchAlertButton[]): HotPatchAlert {
    const node = alertPrefab.instantiate()
    const alert = node.getComponent(HotPatchAlert) as HotPatchAlert
    alert.showAlert(text, buttons)
    // Added to this node, which must be in the middle of the screen for the alert to be placed
    // correctly.
    this.node.addChild(node)
    this.updateView(ViewState.ALERT)
    return alert
  }

  /** Testers can start with the test entrance instead. */
  private startGame(version = ''): void {
    if (startsAtTestEntrance()) {
      app.loadScene('webTestEntrance')
      return
    }
    // Set before the scene is loaded, so that the main scene can already read it. The test
    // entrance is loaded without setting it.
    Config.version = version
    app.loadScene('main')
  }
}
