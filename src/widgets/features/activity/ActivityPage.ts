import { DebugValue } from '#common/DebugValue'
import { LogId, LogType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { daysSince1970 } from '#common/serverDays'
import { MVCMgr } from '#framework/MVCMgr'
import { Click, hearsClicksOn } from '#framework/module/bindings'
import { WindowFrame } from '#framework/module/WindowFrame'
import type { CustomData } from '#models/ActivityProxy'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import type { FieldInterests } from '#models/activity/BaseActivityWindow'
import { BaseActivityWindow } from '#models/activity/BaseActivityWindow'
import { CMD } from '#net/CMD'
import type { Reply } from '#net/reply'
import { isAccepted } from '#net/reply'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { Vec2 } from '#platform/util/geometry'
import type { ActivityOper } from '#session/handlers/ActivityHandler'
import { ActivityHandler } from '#session/handlers/ActivityHandler'
import { activityRecord } from '#tables/activityRecord'
import { ActivityConfig } from '#tables/readers/ActivityConfig'
import type { PageParams } from '#widgets/features/activity/pageContract'
import { queuePopup, whenClosed } from '#widgets/features/queuePopup'
import { RoleFigure } from '#widgets/features/roles/RoleFigure'
import { selectPageIfThere } from '#widgets/selectPage'

/**
 * The page of an activity: it draws `record` and `args` in `refresh`, and acts with `send`. It changes nothing by
 * itself: the server's push of the record draws it anew. `Fields` are those of its record, `Args` those of its row.
 */
export abstract class ActivityPage<Fields = object, Args = object> extends BaseActivityWindow {
  override showModal = false
  override _autoSize = false
  private readonly figures = new Map<FuiComponent, RoleFigure>()
  private drawnOnDay = daysSince1970()

  constructor(params?: PageParams) {
    super()
    this.centerDisplay = !params?.container
    this.activityId = params?.activityId ?? 0
    this.typeData = ActivityConfig.inst.getTypeData(this.activityId)!
  }

  /** Draws the page. Called at every opening, for every push of its record, and when midnight passes. */
  protected abstract refresh(): void

  /** To be called when something else that the page shows has changed. A page in the cache is drawn at its next opening. */
  protected refreshIfShown(): void {
    if (this.onStage) this.refresh()
  }

  protected get record(): Partial<Fields> {
    return (activityRecord(this.activityId) ?? {}) as Partial<Fields>
  }

  protected get args(): Args {
    return this.typeData.activityRuleArg ?? {}
  }

  /** What has the page's controllers. Some packages keep everything in a child "content". */
  protected get content(): FuiComponent {
    return this.contentPane!.findChild<FuiComponent>('content') ?? this.contentPane!
  }

  override get listFieldInterests(): FieldInterests {
    return [this.activityId]
  }

  protected override initView(): void {
    super.initView()
    selectPageIfThere(this.content, 'debug', DebugValue.isDebug)
  }

  override onStartUp(): void {
    this.drawnOnDay = daysSince1970()
    this.refresh()
  }

  override onSetUserActivityInfo(isUpdate: boolean): void {
    if (isUpdate) this.refreshIfShown()
  }

  override onFrame(dt: number): void {
    super.onFrame(dt)
    if (this.drawnOnDay === daysSince1970()) return
    this.drawnOnDay = daysSince1970()
    this.refresh()
  }

  /** Called at every opening, because a battle may have released the figure's skeleton. `feet`: as for `RoleFigure`. */
  protected showFigure(holder: FuiComponent, skin: number | string, feet?: Readonly<Vec2>): void {
    const figure = this.figures.get(holder) ?? new RoleFigure(holder, feet)
    this.figures.set(holder, figure)
    figure.show(skin)
  }

  override dispose(): void {
    for (const figure of this.figures.values()) figure.free()
    super.dispose()
  }

  /** A center gives its pages their size by itself. */
  override doAdaptScreen(): void {
    if (this.adaptScreen) this.fillScreen()
  }

  /**
   * For a page that no center closes: it darkens what lies below, and gets a close button if its package has none. It follows the
   * screen if it is drawn for all of it; others stay in the middle, in their own size.
   */
  standAlone(): void {
    const page = this.contentPane!
    this.adaptScreen = page.initWidth >= GlobalValue.designScreeWidth
    this.showModal = true
    this.updateAdapt()
    if (page.findChild('btnClose') || hearsClicksOn(this, 'btnClose')) return
    const button = WindowFrame.createCloseButton()
    if (!button) return
    button.name = 'btnClose'
    // Beside the page, where it covers nothing, if the screen has room there.
    const margin = ((this.root?.width ?? 0) - page.width) / 2
    page.addChild(button).setPosition(margin >= button.width ? page.width : page.width - button.width, 0)
    button.addRelation(page, 'right-right')
    button.onClick(() => this.closeWindow())
  }

  // --- buttons for testers

  @Click('dbgReset', { optional: true })
  onDebugReset(): void {
    this.send('reset')
  }

  @Click('dbgAddNum', { optional: true })
  onDebugAddNum(): void {
    this.send('tstAddNum')
  }

  @Click('dbgAddCnts', { optional: true })
  onDebugAddCounts(): void {
    this.send('addCnts')
  }

  // --- requests; the reason of a refusal is shown as a toast

  /** Sends an operation, unless the same one is still under way. true: the server has accepted it. */
  protected async send(oper: ActivityOper, extra?: object): Promise<boolean> {
    return !!(await this.guarded(JSON.stringify([oper, extra]), () => isAccepted(this.request(oper, extra))))
  }

  /** Like `send`, for a reward. If the activity is over, the player is told so instead. */
  protected async claim(oper: ActivityOper, extra?: object): Promise<boolean> {
    this.logClaim()
    return !this.showIfExpired() && this.send(oper, extra)
  }

  /** For operations whose reply is needed. The page may be closed by then. */
  protected request<Data>(oper: ActivityOper, extra?: object): Promise<Reply & { data?: Data }> {
    return new Promise((answered) => ActivityHandler.instance.doActivity(this.activityId, oper, extra, answered))
  }

  /** Plays an animation that no queued popup may cover. The queue goes on when it ends or fails, or when the page is closed. */
  protected playInPopupQueue(play: () => Promise<unknown>): void {
    queuePopup(() => this.onStage && Promise.race([play(), whenClosed(this)]))
  }

  /** Saves what the player has seen, so that the activity's rule shows no red dot for it. */
  protected saveSeen(values: CustomData): void {
    ActivityMgr.setCustomDataValue(this.activityId, values)
  }

  /** true: the activity is over, and the player was told so. */
  protected showIfExpired(): boolean {
    return MVCMgr.activityProxy.isActivityExpired(this.activityId, true)
  }

  protected logClaim(): void {
    CMD.instance.operlog(LogId.Log_2803, LogType.OutBattle, [this.typeData.activityName])
  }

  protected logGo(): void {
    CMD.instance.operlog(LogId.Log_2804, LogType.OutBattle, [this.typeData.activityName])
  }
}
