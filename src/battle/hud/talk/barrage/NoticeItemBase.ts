import type { BattleBarrageInfo } from '#battle/comps/BattleBarrageInfo'
import { CombatApi } from '#battle/context/CombatApi'
import { onTouches } from '#battle/hud/pieces/touches'
import { heroOf } from '#battle/hud/talk/barrage/senders'
import { broadcast } from '#battle/hud/talk/chat/sending'
import { GlobalValue } from '#common/GlobalValue'
import { isMe } from '#common/users'
import type { RawTouch } from '#platform/engine/input'
import type { FuiButton } from '#platform/ui/FuiButton'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { Tagged } from '#platform/ui/text/Tagged'
import type { Color } from '#platform/util/Color'
import type { BattleTipTypeData } from '#tables/readers/BattleTipConfig'
import { BattleTipConfig } from '#tables/readers/BattleTipConfig'
import { selectPage } from '#widgets/selectPage'

/** Units a second. */
const SPEED = 250
/** In each frame the notice moves by this share of the way to `realX`. */
const EASING = 1 / 6

/**
 * One line that flies across the screen. Each tick moves `realX`, and each frame eases the drawn position towards it. The package places the fields,
 * all of which are plain text, so that typed tags aren't interpreted.
 */
export abstract class NoticeItemBase extends FuiComponent {
  barrageInfo!: BattleBarrageInfo
  realX = 0
  isTouchDown = false
  isReporting = false
  /** The line has left the screen, and waits for its return to the pool. */
  waitingRecover = false
  /** A later notice follows it in its lane. */
  hasNext = false
  /** Called at a press that may lead to a complaint. */
  onReportRequest: ((notice: NoticeItemBase) => void) | null = null

  protected speed = SPEED
  /** The ready-made phrase with the same text, if there is one. */
  protected battleTipTypeData: BattleTipTypeData | null = null
  private isReplied = false
  private offersReply = false
  private isMouseOver = false
  private btnReply: FuiButton | null = null
  private ground!: FuiObject

  override onConstruct(): void {
    super.onConstruct()
    this.ground = this.getChild('bg')
    this.btnReply = this.findChild('btnReply')
    this.btnReply?.onClick(this.sendReply, this)
    // Touches pass through, because notices fly over the controls.
    this.node.passThrough = true
    onTouches(this, this, this.onPress, this.onRelease)
    this.node.on('mouse-enter', () => this.hover(true))
    this.node.on('mouse-leave', () => this.hover(false))
  }

  get myWidth(): number {
    return this.ground.width
  }

  get canReport(): boolean {
    return !isMe(this.barrageInfo.userID)
  }

  get canReply(): boolean {
    if (!this.battleTipTypeData?.replyOper || isMe(this.barrageInfo.userID)) return false
    return heroOf(CombatApi.battleProxy.getMyRoleInfo())?.hurtInfloor === false
  }

  /** Resets everything from the last use. */
  init(): void {
    this.waitingRecover = this.hasNext = this.isReporting = this.isTouchDown = this.isMouseOver = this.isReplied = false
    this.x = this.realX = GlobalValue.getScreenSize().width
    this.speed = SPEED
    this.battleTipTypeData = null
  }

  setData(info: BattleBarrageInfo): void {
    this.barrageInfo = info
    this.fill(info)
    this.offerReply(this.canReply)
  }

  update(elapsed: number): void {
    const { canReply } = this
    if (!this.isPaused(canReply)) this.realX -= (this.speed * elapsed) / 1000
    const offersReply = canReply && !this.isReplied
    if (offersReply !== this.offersReply) this.offerReply(offersReply)
  }

  override onUpdate(dt: number): void {
    super.onUpdate(dt)
    this.x += (this.realX - this.x) * EASING
    if (this.x >= -this.myWidth) return
    this.removeFromParent()
    this.waitingRecover = true
  }

  sendReply(): void {
    if (this.isReplied) return
    this.isReplied = true
    this.reply()
  }

  protected abstract fill(info: BattleBarrageInfo): void

  /** Not every notice has room for a title. */
  protected showTitle(words: string, color?: Color): void {
    const title = this.findChild('txtTitle')
    if (!title) return
    title.text = words
    if (color) title.color = color
  }

  protected reply(): void {
    if (this.battleTipTypeData) broadcast(this.barrageInfo.channel, this.battleTipTypeData.replyContent)
  }

  protected isPaused(canReply: boolean): boolean {
    return this.isReporting || (canReply && (this.isMouseOver || this.isTouchDown))
  }

  /** Looks for a ready-made phrase with the notice's text. If the phrase has an answer, the notice offers it. */
  protected findPhrase(): BattleTipTypeData | null {
    const tip = BattleTipConfig.inst.getByContent(this.barrageInfo.desc)
    if (tip?.replyOper && this.btnReply) this.btnReply.text = Tagged.of(tip.replyOper)
    this.battleTipTypeData = tip
    return tip
  }

  /** Only the answer catches clicks. All others go to the buttons over which the notice flies. */
  override fuiHit(globalX: number, globalY: number): FuiObject | null {
    return this.touchable ? (this.btnReply?.fuiHit(globalX, globalY) ?? null) : null
  }

  private offerReply(offersReply: boolean): void {
    this.offersReply = offersReply
    selectPage(this, 'canReply', offersReply)
  }

  private onPress({ target }: RawTouch): void {
    this.isTouchDown = true
    if (this.canReport && !(this.btnReply && target.isWithin(this.btnReply.node))) this.onReportRequest?.(this)
  }

  private onRelease(): void {
    this.isTouchDown = false
  }

  private hover(isOver: boolean): void {
    this.isMouseOver = isOver
    if (this.btnReply?.hasState('over')) this.btnReply.setState(isOver ? 'over' : 'up')
  }
}
