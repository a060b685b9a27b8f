/*
 * Brings up the client: screen, UI root, timer, layers and loading view come first, then the queue
 * of start-up tasks, which reports its progress to that view and closes it at the end. `start`
 * calls the steps in a fixed order, because later ones use what earlier ones made: the root before
 * its children, the queue before it is started. After that the class passes on events of the app
 * and the page, such as resizing, hiding, showing and focus, to the MVC facade, the global bus and
 * the services. The flags it sets along the way are in `GlobalValue` and `Config`.
 */
import { fitScreen } from '#app/fitScreen'
import { StartUpDialog } from '#app/StartUpDialog'
import { StartUpQueue } from '#app/StartUpQueue'
import { reportScriptErrors } from '#app/scriptErrors'
import { startUpTasks } from '#app/startUpTasks'
import { Channel, ChannelFun } from '#common/ChannelFun'
import { Config } from '#common/Config'
import { LogId, LogType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { settings } from '#common/settings'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { globalBus } from '#framework/LocalEventDispatcher'
import { FileExtendMgr } from '#framework/load/FileExtendMgr'
import { FullViewLoading } from '#framework/load/FullViewLoading'
import { LoadMgr } from '#framework/load/LoadMgr'
import { START_UP } from '#framework/load/loadingViews'
import { MainTimer } from '#framework/MainTimer'
import { MVCMgr } from '#framework/MVCMgr'
import { runStartUpSteps } from '#framework/startUp'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import { CMD } from '#net/CMD'
import { app } from '#platform/engine/App'
import { input, KeyCode } from '#platform/engine/input'
import { NodeComponent } from '#platform/engine/NodeComponent'
import type { PagePort } from '#platform/ports'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { globals } from '#platform/util/globals'
import { AgoraReMgr } from '#services/voice/AgoraReMgr'
import { BehaviorConfig } from '#tables/readers/BehaviorConfig'

/**
 * Starts the client. Every channel has a subclass. It fills `ChannelFun` right after this `start`, before any file of the start-up has loaded.
 */
export abstract class Main extends NodeComponent {
  static instance: Main
  startUpQueue!: StartUpQueue

  override start(): void {
    Main.instance = this
    if (Config.isAndroid) this.startAndroid()
    app.setResizeCallback(() => this.onResize())
    runStartUpSteps('prepare')
    app.setStatsVisible(false)
    this.updateResolution()
    this.createRoot()
    LoadMgr.getInstance().overrideEngine()
    this.createChildren()
    this.initStartUpQueue()
    this.startUp()
    OpenTarnApi.init()
    runStartUpSteps('started')
    app.on('hide', this.signOutGame, this)
    app.on('show', this.BackGame, this)
    this.chooseGate()
    if (app.ports.page) this.startPage(app.ports.page)
    OpenTarnApi.enableMultiTouch(false)
  }

  /**
   * The default host brings wss '1' with it, while a host set earlier keeps its own value. The
   * local network is checked last, so its '-1' wins in both cases. The port is filled in only if
   * it is still empty or 0.
   */
  private chooseGate(): void {
    if (Config.serverHost === undefined) {
      Config.serverHost = settings.gateHost
      Config.wss = '1'
    }
    if (Config.serverHost.includes('192.168')) Config.wss = '-1'
    Config.serverPort ||= settings.gatePort
  }

  // --- screen

  updateResolution(): void {
    fitScreen()
  }

  onResize(): void {
    this.updateResolution()
    GlobalValue.renderScaleDirty = true
    GlobalValue.updateScreenPaddingWidth()
    // The resize callback is registered before `MVCMgr.start` runs, so the facade is optional
    // here, unlike in the handlers registered after it.
    MVCMgr.facade?.sendNotification(MainNotes.WINDOW_RESIZE)
    globalBus().dispatchEvent(MainNotes.WINDOW_RESIZE)
  }

  private createRoot(): void {
    const root = FuiRoot.create()
    Log.i('Main/start()')
    GlobalValue.oldSize = app.getScreenSize()
    FileExtendMgr.getInstance().init()
    FuiUtil.overrideUiRuntime()
    root.addOnResize()
  }

  createChildren(): void {
    // Needs the root from `createRoot`. The timer hangs on the root's node, and the loading view
    // opened here stays until the queue's `complete` closes it under the same START_UP.
    const root = FuiRoot.inst
    MainTimer.instance = root.node.addComponent(MainTimer)
    MyLayerMgr.instance.initLayer()
    root.modalLayer.touchable = true
    // biome-ignore lint/suspicious/noTemplateCurlyInString: the loading view replaces it
    FullViewLoading.showLoading(START_UP, '正在进入游戏 ${progressTxt}')
  }

  // --- start-up

  initStartUpQueue(): void {
    reportScriptErrors()
    const complete = () => {
      Log.i('startup complete')
      FullViewLoading.closeLoading(START_UP)
    }
    const progress = (fraction: number) => FullViewLoading.setProgress(START_UP, fraction)
    this.startUpQueue = new StartUpQueue(startUpTasks(), new StartUpDialog(), complete, progress)
  }

  startUp(): void {
    MVCMgr.start()
    this.startUpQueue.start()
  }

  // --- phones

  private startAndroid(): void {
    // The answer is ignored: start-up doesn't wait for the permission.
    if (Config.getChannel() !== Channel.REVODE) OpenTarnApi.requestPermission('android.permission.RECORD_AUDIO', () => {})
    input.onKey('down', ({ keyCode }) => {
      // Looked up at each press, because the subclass fills `ChannelFun` only after `start`; until
      // then the key does nothing.
      if (keyCode === KeyCode.BACK) ChannelFun.queryExit?.()
    })
    this.checkModuleCache()
  }

  /** On phones with little memory, closed modules aren't kept. */
  checkModuleCache(): void {
    const memory = OpenTarnApi.memoryInGib()
    if (memory === undefined) return
    // Memory equal to the limit counts as small. The cache is only ever switched off here, and an
    // unknown amount leaves it as it was.
    const isSmall = memory <= Config.minAndroidMemory
    if (isSmall) Config.useModuleCache = false
    Log.i(isSmall ? '内存小于' : '内存大于', Config.minAndroidMemory)
  }

  // --- background and focus

  /** The app goes to the background. */
  signOutGame(): void {
    // Set before the notification, so that its receivers already see the new state.
    GlobalValue.isOutGame = true
    MVCMgr.facade.sendNotification(MainNotes.EVENT_OUT_GAME)
    CMD.instance.backGroundCut()
    AgoraReMgr.instance.signOutGame()
    logBehavior(LogId.Log_1902)
  }

  BackGame(): void {
    GlobalValue.isOutGame = false
    MVCMgr.facade.sendNotification(MainNotes.EVENT_BACK_GAME)
    AgoraReMgr.instance.backToGame()
    logBehavior(LogId.Log_1903)
  }

  onFocusIn(): void {
    dispatchFocusEvent(MainNotes.CANVAS_FOCUS_IN)
  }

  onFocusOut(): void {
    dispatchFocusEvent(MainNotes.CANVAS_FOCUS_OUT)
  }

  /**
   * Only runs where the platform has a page. Publishes `_videoUrl` and `_videoCamp`, each
   * undefined if the query gives null.
   */
  private startPage(page: PagePort): void {
    page.onFocus((inside) => (inside ? this.onFocusIn() : this.onFocusOut()))
    // If the page's address names a recorded battle, the lobby opens it.
    for (const name of ['videoUrl', 'videoCamp']) globals.publish(`_${name}`, page.query(name) ?? undefined)
  }
}

function dispatchFocusEvent(event: string): void {
  if (!GlobalValue.debugRemovefocus) globalBus().dispatchEvent(event)
}

/** Does nothing until the table that describes the actions is loaded. */
function logBehavior(id: LogId): void {
  if (BehaviorConfig.inst.isSetDataSource) CMD.instance.operlog(id, GlobalValue.isInBattle ? LogType.InBattle : LogType.OutBattle)
}

// Happens as the module loads, so the class is reachable before `start` has set `instance`.
globals.publish('Main', Main)
