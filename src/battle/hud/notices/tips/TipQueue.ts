import { CombatApi } from '#battle/context/CombatApi'
import { centredAt } from '#battle/hud/notices/pieces/views'
import { enqueue, MAX_WAITING } from '#battle/hud/notices/pieces/waiting'
import { passedTime } from '#common/BattleTime'
import { RoleType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import type { TimerId } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { SoundMgr } from '#services/sound/SoundMgr'
import type { BattleTipAnimTypeData } from '#tables/readers/BattleTipAnimConfig'
import { BattleTipAnimConfig } from '#tables/readers/BattleTipAnimConfig'

/** Rows of the table "battleTipAnim". */
export enum TipId {
  GhostUsedItem = 1,
  Eliminated,
  Downed,
  Rescued,
  CofferFull,
  CofferOpened,
  SpeedUp,
  Like,
  ThirdOpening = 21,
  MinutesLeft,
  ManyDowned,
}

export interface Tip {
  id: TipId
  /** Fills the widget when the tip's turn has come; null skips the tip. */
  func(): FuiComponent | null
  /** The widget is made for this one showing. */
  isSingleUse?: boolean
  /** Called when the tip's time is over, but not when it is cleared before. */
  onHide?(ui: FuiComponent): void
}

interface QueuedTip extends Tip {
  typedata: BattleTipAnimTypeData
  /** Smaller is more urgent. */
  priority: number
}

const TOP = 0
/** For a tip at the top while others are waiting. */
const SHORT_TIME_MS = 1000
const CENTRE_TIME_MS = 2000
const MAX_HIDING_MS = 500

/** One of the two positions for tips. It is empty, shows a tip, or plays the tip's closing animation. */
class TipPlace {
  readonly waiting: QueuedTip[] = []
  current: { tip: QueuedTip; ui: FuiComponent; startTime: number } | null = null
  private hideTimer: TimerId = 0

  constructor(
    private readonly host: FuiComponent,
    private readonly y: number,
  ) {}

  get isLeaving(): boolean {
    return this.hideTimer !== 0
  }

  /** Shows the next tip; returns whether the place was free and there was one. */
  showNext(): boolean {
    const tip = this.current ? undefined : this.waiting.shift()
    const ui = tip?.func()
    if (!tip || !ui) return false
    centredAt(this.y)(ui)
    ui.touchable = false
    this.host.addChild(ui).getTransition('t0').play()
    if (tip.typedata.musicID) SoundMgr.instance.playEffect(tip.typedata.musicID)
    this.current = { tip, ui, startTime: passedTime() }
    return true
  }

  hideAfter(limit: number): void {
    if (!this.current || passedTime() - this.current.startTime <= limit) return
    const { tip, ui } = this.current
    const finish = (): void => {
      tip.onHide?.(ui)
      this.empty()
    }
    ui.getTransition('t0').stop()
    ui.getTransition('t1').play(finish)
    this.hideTimer = CombatApi.scope.once(finish, MAX_HIDING_MS)
  }

  /** Ends both the transition and the timer, because either may have called this. */
  empty(): void {
    if (!this.current) return
    const { tip, ui } = this.current
    CombatApi.scope.cancel(this.hideTimer)
    this.hideTimer = 0
    this.current = null
    ui.getTransition('t1').stop()
    if (tip.isSingleUse) ui.dispose()
    else ui.removeFromParent()
  }
}

/** Shows announcements one after the other: at the top the most urgent first, in the centre in the order in which they came. */
export class TipQueue {
  private readonly top: TipPlace
  private readonly centre: TipPlace

  constructor(host: FuiComponent) {
    this.top = new TipPlace(host, 180)
    this.centre = new TipPlace(host, 300)
  }

  /** Dropped when the table doesn't show it to the viewer's side. */
  addTipToQueue(tip: Tip | null): void {
    const typedata = tip && BattleTipAnimConfig.inst.getTypeData(tip.id, false)
    const isHuman = CombatApi.battleProxy.getMyRoleInfo()?.roleType === RoleType.HUMAN
    const priority = isHuman ? typedata?.humanPriority : typedata?.ghostPriority
    if (!tip || !typedata || typeof priority !== 'number') return
    const queued = { ...tip, typedata, priority }
    if (typedata.pos === TOP) this.addAtTop(queued)
    else enqueue(this.centre.waiting, queued)
  }

  update(): void {
    if (GlobalValue.isOutGame) {
      this.clearTipQueue()
      return
    }
    const { top, centre } = this
    if (top.showNext() || centre.showNext() || top.isLeaving) return
    if (top.current) top.hideAfter(timeAtTop(top.current.tip, top.waiting[0]))
    if (!centre.isLeaving) centre.hideAfter(CENTRE_TIME_MS)
  }

  clearTipQueue(): void {
    this.top.waiting.length = this.centre.waiting.length = 0
  }

  clear(): void {
    this.clearTipQueue()
    this.top.empty()
    this.centre.empty()
  }

  /** If the queue is too long, the oldest of its least urgent tips is removed. */
  private addAtTop(tip: QueuedTip): void {
    const { waiting } = this.top
    waiting.push(tip)
    waiting.sort((a, b) => a.priority - b.priority)
    if (waiting.length <= MAX_WAITING) return
    const leastUrgent = waiting[waiting.length - 1].priority
    waiting.splice(
      waiting.findIndex(({ priority }) => priority === leastUrgent),
      1,
    )
  }
}

function timeAtTop(tip: QueuedTip, next: QueuedTip | undefined): number {
  if (next && next.priority < tip.priority) return Number.NEGATIVE_INFINITY
  return next && tip.id !== TipId.CofferFull ? SHORT_TIME_MS : tip.typedata.duration
}
