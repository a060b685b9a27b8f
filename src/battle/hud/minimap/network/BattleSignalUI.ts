import { guideClientBattle } from '#battle/context/battleKind'
import { BATTLE_UI, bindToBattleChild } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import type { PingRecord } from '#battle/define/requests'
import { isOnMobileData, PingReports } from '#battle/hud/minimap/network/PingReports'
import { colorOfPings, colorOfRecord, recentAverage, SignalColor } from '#battle/hud/minimap/network/pingRules'
import { BattleTime } from '#common/BattleTime'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { globalBus } from '#framework/LocalEventDispatcher'
import { Toasts } from '#framework/ui/Toasts'
import { CMD } from '#net/CMD'
import { app } from '#platform/engine/App'
import { now } from '#platform/engine/time'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { Tagged } from '#platform/ui/text/Tagged'
import { CommConfig } from '#tables/readers/CommConfig'
import { CommStrConfig } from '#tables/readers/CommStrConfig'

const PING_INTERVAL_MS = 1000
/** ms; a reply that takes longer has timed out. */
const MAX_PING = 460
/** ms; shown while nothing is measured. */
const IDLE_PING = 20
/** At the start of a battle the device is too busy to measure the network. */
const WARM_UP_MS = 2000
const TOAST_PAUSE_MS = 5000

const KEPT_PINGS = 30
const KEPT_FRAME_RATES = 10
/** By `SignalColor`. Their "s" is drawn as "ms". */
const FONTS = ['fnt_signal_red', 'fnt_signal_yellow', 'fnt_signal_green']

/** Measures the battle link once a second, shows the reply time and warns when it stays bad. In a replay it shows the recorded times. */
export class BattleSignalUI extends FuiComponent {
  private txtPing!: FuiTextField
  private signal!: FuiController
  private netType!: FuiController
  private shownNumber = -1

  private readonly reports = new PingReports()
  private readonly frameRates: number[] = []
  private readonly recorded: PingRecord[] = []
  private playedTime = 0
  /** Engine time of the last ping. */
  private sentAt: number | undefined
  private isAwaited = false
  private isTimedOut = false
  /** The latest reply time, which the next ping reports to the server; 0 for none. */
  private lastPing = 0
  private redCount = 0
  private nextToastAt = 0

  override onConstruct(): void {
    super.onConstruct()
    this.txtPing = this.getChild('txtPing')
    this.signal = this.getController('signal')
    this.netType = this.getController('netType')
    this.netType.selectedIndex = netTypePage()
    this.showColor(SignalColor.GREEN)
    // A reply that was missed while the app was suspended doesn't count as a time-out.
    if (app.isNative) CombatApi.scope.listen(globalBus(), MainNotes.CANVAS_FOCUS_IN, this.forgetPing, this)
  }

  OnEcsUpdate(elapsed: number, engineTime: number): void {
    if (!GlobalValue.gameStart || GlobalValue.isInSettlement || guideClientBattle()) this.setNum(IDLE_PING)
    else if (GlobalValue.watchRecord) this.watchSignalColor()
    else if (this.playedTime < WARM_UP_MS) {
      this.playedTime += elapsed
      this.setNum(IDLE_PING)
    } else this.measure(engineTime)
  }

  checkNetType(): void {
    if (this.netType.selectedIndex === netTypePage()) return
    this.netType.selectedIndex = netTypePage()
    this.reports.netTypeChanges++
  }

  updateWatchSignalColor(record: PingRecord): void {
    if (record.ping && GlobalValue.watchRecord) this.recorded.push(record)
  }

  private measure(engineTime: number): void {
    this.sentAt ??= engineTime
    const waited = engineTime - this.sentAt
    const average = recentAverage(CombatApi.pingValueList)
    if (this.isAwaited && waited > MAX_PING) this.isTimedOut = true
    if (this.isTimedOut) this.setNum(MAX_PING)
    else if (CombatApi.pingValueList.length > 0 && CombatApi.pingValue !== average) this.setNum(average)
    if (waited > PING_INTERVAL_MS) this.sendPing(engineTime, average)
    this.reports.logIfDue(engineTime)
  }

  private sendPing(engineTime: number, ping: number): void {
    const record = this.lastPing ? { ping, preNum: this.lastPing, frameID: BattleTime.inst.frameID, color: this.signal.selectedIndex } : undefined
    this.sentAt = engineTime
    this.isAwaited = true
    this.lastPing = 0
    CombatApi.link.requests.ping((sentAt, receivedAt) => this.pingCB(sentAt, receivedAt), record)
  }

  /** `receivedAt` is when the reply reached the socket, so that a busy page doesn't make the network look slow. */
  private pingCB(sentAt: number, receivedAt: number): void {
    if (this.isDisposed) return
    const ping = Math.max(0, Math.trunc(receivedAt - sentAt))
    this.isAwaited = this.isTimedOut = false
    this.lastPing = ping
    this.reports.add(ping)
    keepLast(CombatApi.pingValueList, ping, KEPT_PINGS)
    keepLast(this.frameRates, app.frameRate, KEPT_FRAME_RATES)
    this.setNum(recentAverage(CombatApi.pingValueList))

    const time = now()
    const recentPings = [...CombatApi.openWanPingList, { time, ping }]
    CombatApi.openWanPingList = recentPings.filter((entry) => time - entry.time < CommConfig.inst.openWanTime)
  }

  private forgetPing(): void {
    this.sentAt = undefined
    this.isAwaited = this.isTimedOut = false
  }

  private setNum(ping: number): void {
    CombatApi.pingValue = ping
    this.reports.reportIfDue(now())
    const isMeasured = this.playedTime >= WARM_UP_MS && !GlobalValue.isInSettlement
    const networkColor = isMeasured ? colorOfPings(CombatApi.pingValueList) : SignalColor.GREEN
    if (networkColor === SignalColor.RED) this.checkBadNetworkTip(++this.redCount)
    // While the network is red, only a number that looks unsteady is shown.
    this.showNumber(networkColor === SignalColor.RED ? 151 + Math.floor(Math.random() * 150) : ping)

    const color = ping === MAX_PING ? SignalColor.RED : networkColor
    if (color === this.signal.selectedIndex) return
    CombatApi.link.requests.pingCollect(ping, recentAverage(this.frameRates))
    this.showColor(color)
  }

  /** Shown when the network was found red for the fifth time, and at every third time after it. A lost connection has a notice of its own. */
  private checkBadNetworkTip(redCount: number): void {
    if (redCount < 5 || (redCount - 5) % 3 !== 0 || now() < this.nextToastAt) return
    if ([CMD.instance.getBattlePomelo(), CMD.instance.clientPomelo].some((socket) => socket && !socket.isConnected())) return
    this.nextToastAt = now() + TOAST_PAUSE_MS
    const texts = CommStrConfig.inst
    const onPhone = isOnMobileData() ? texts.tipBadNetworkMobile : texts.tipBadNetworkWifi
    Toasts.show(Tagged.of(app.isMobile ? onPhone : texts.tipBadNetworkPC))
  }

  private watchSignalColor(): void {
    const { recorded } = this
    if (recorded.length > 1 && recorded[1].frameID <= BattleTime.inst.frameID) recorded.shift()
    if (recorded.length === 0) return
    this.showNumber(recorded[0].ping)
    if (colorOfRecord(recorded[0]) !== this.signal.selectedIndex) this.showColor(colorOfRecord(recorded[0]))
  }

  private showNumber(ping: number): void {
    if (ping === this.shownNumber) return
    this.shownNumber = ping
    this.txtPing.text = `${ping}s`
  }

  private showColor(color: SignalColor): void {
    this.signal.selectedIndex = color
    this.txtPing.font = FuiPackage.itemUrl(BATTLE_UI, FONTS[color]) ?? ''
  }
}

function netTypePage(): number {
  return isOnMobileData() ? 0 : 1
}

function keepLast(list: number[], value: number, limit: number): void {
  if (list.push(value) > limit) list.shift()
}

bindToBattleChild(BattleSignalUI, 'UISkin', 'signalUI')
