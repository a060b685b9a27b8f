import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MainTimer } from '#framework/MainTimer'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { Emitter } from '#platform/util/Emitter'
import type { Vec2 } from '#platform/util/geometry'
import type { BarrageMessage, BarrageTxt } from '#widgets/barrage/BarrageTxt'
import { BEYOND_EDGE, isOwn } from '#widgets/barrage/BarrageTxt'

/** The minimum distance between two bubbles in a row. */
const BUBBLE_GAP = 50
const RANDOM_ROW_TRIES = 10

/** Moves chat lines across a container, from right to left. Emits "disposeBarrageTxt" when one has left the screen. */
export class BarrageMgr extends Emitter {
  private static _instance: BarrageMgr | undefined

  /** While true, nothing moves, and stopped bubbles stay stopped. */
  pause = false
  // --- settings that screens can change before `initBarrage`
  _rowH = 60
  /** If this many bubbles are on the screen, other players' lines have to wait. */
  _barrageLimit = 5

  /** The oldest first. */
  readonly _curBarrageList: BarrageTxt[] = []
  readonly _waitList: BarrageMessage[] = []
  private maxRowNum = 0
  private container: FuiComponent | undefined

  static get instance(): BarrageMgr {
    BarrageMgr._instance ??= new BarrageMgr()
    return BarrageMgr._instance
  }

  initBarrage(container: FuiComponent): void {
    this.container = container
    container.node.active = true
    // Touches beside the lines are for what lies below.
    container.opaque = false
    this.maxRowNum = Math.floor(container.height / this._rowH)
  }

  /** Creates a bubble. Replaced by screens that have their own kind of bubbles. */
  createBarrageTxt(): BarrageTxt {
    return FuiPackage.create(UIDefine.commui, 'BarrageTxt') as BarrageTxt
  }

  /** The player's own lines never wait. */
  addBullet(message: BarrageMessage): void {
    if (this._curBarrageList.length >= this._barrageLimit && !isOwn(message)) {
      this._waitList.push(message)
      return
    }
    const bubble = this.createBarrageTxt()
    bubble.setBarrageData(message)
    bubble.ensureSize()
    const { x, y } = this.findPlace()
    this._curBarrageList.push(bubble)
    this.container?.addChild(bubble)
    bubble.setPosition(x, y)
    bubble.targetX = x
    bubble.on(FuiEvents.SIZE_CHANGED, this.keepApart, this)
    MainTimer.instance.node.on(MainTimer.ON_TIMER, this.tick, this)
  }

  clearBarrage(): void {
    this.stopTicking()
    for (const bubble of this._curBarrageList.splice(0)) bubble.dispose()
    this._waitList.length = 0
  }

  showOrHideBarrage(isShown: boolean): void {
    if (this.container) this.container.visible = isShown
  }

  get isBarrageOpened(): boolean {
    return this.container?.visible ?? false
  }

  // --- stopped bubbles

  onClickStage({ pos }: Pick<FuiEvent, 'pos'>): void {
    for (const bubble of this._curBarrageList) if (!bubble.containsPoint(pos.x, pos.y)) bubble.resume()
  }

  clearBarragePause(): void {
    for (const bubble of this._curBarrageList) bubble.resume()
  }

  closeComplainResumeMove(): void {
    for (const bubble of this._curBarrageList) if (bubble.openComplain) bubble.endComplaint()
  }

  // --- moving

  /** The start of a random free row. If none is found, the place behind the last bubble in the row of one of the two newest, whichever ends first. */
  private findPlace(): Vec2 {
    const others = this._curBarrageList
    const x = Math.round(GlobalValue.getScreenSize().width + BEYOND_EDGE)
    if (others.length === 0) return { x, y: 0 }
    for (let tries = 0; tries < RANDOM_ROW_TRIES; tries++) {
      const y = Math.floor(Math.random() * this.maxRowNum) * this._rowH
      if (!others.some((other) => other.y === y && nextStartAfter(other) > x)) return { x, y }
    }
    const { y } = others.slice(-2).reduce((older, newer) => (nextStartAfter(older) < nextStartAfter(newer) ? older : newer))
    return { x: Math.max(x, ...others.filter((other) => other.y === y).map(nextStartAfter)), y }
  }

  /** Called when a bubble grows, because its sender's name has arrived. Bubbles behind it that can't be seen yet move away. */
  private keepApart(): void {
    const edge = GlobalValue.getScreenSize().width
    const rowEnds = new Map<number, number>()
    for (const bubble of this._curBarrageList) {
      const overlap = (rowEnds.get(bubble.y) ?? 0) - bubble.x
      if (overlap > 0 && bubble.x >= edge) {
        bubble.x += overlap
        bubble.targetX += overlap
      }
      rowEnds.set(bubble.y, nextStartAfter(bubble))
    }
  }

  private tick(dt: number): void {
    if (this.pause) return
    const bubbles = this._curBarrageList
    if (bubbles.length === 0) this.stopTicking()
    for (let i = 0; i < bubbles.length; i++) {
      if (!bubbles[i].updatePos(dt)) continue
      this.remove(bubbles.splice(i--, 1)[0])
      const next = this._waitList.shift()
      if (next) this.addBullet(next)
    }
  }

  private remove(bubble: BarrageTxt): void {
    bubble.dispose()
    this.emit('disposeBarrageTxt')
  }

  private stopTicking(): void {
    MainTimer.instance.node.off(MainTimer.ON_TIMER, this.tick, this)
  }
}

/** The x at which the next bubble in the same row may begin. */
function nextStartAfter(bubble: BarrageTxt): number {
  return bubble.x + bubble.width + BUBBLE_GAP
}
