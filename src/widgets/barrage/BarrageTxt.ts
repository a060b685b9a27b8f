import { ComplainBeType, FrameType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { StringUtil } from '#common/StringUtil'
import { isMe } from '#common/users'
import { SensitiveWordMgr } from '#framework/host/SensitiveWordMgr'
import { bindToCommUi } from '#framework/load/uiClasses'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import type { ChatMessage } from '#models/vo/chat'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import type { FuiRichText } from '#platform/ui/FuiRichText'
import { Color } from '#platform/util/Color'
import { listOf } from '#tables/listOf'
import { CommConfig } from '#tables/readers/CommConfig'
import { FrameConfig } from '#tables/readers/FrameConfig'
import { reportContext } from '#widgets/barrage/reportContext'
import { selectPage } from '#widgets/selectPage'

export interface BarrageMessage extends ChatMessage {
  /** The sender's barrage frame; it decides the colour of the text. */
  raceFrameID?: number
}

/** A bubble starts this far outside the right edge of the screen, and ends as far outside the left one. */
export const BEYOND_EDGE = 100
/** How long a tap stops a bubble. */
const PAUSE_MS = 5000
/** The share of its distance to `targetX` that a bubble moves in each frame. */
const EASE = 1 / 6
const NAME_LENGTH = 12

/** A chat line that moves across the screen. A tap stops another player's line and shows a button for a complaint. */
export class BarrageTxt extends MyFuiComponent {
  /** Moves at a steady speed; `x` is eased towards it. */
  targetX = 0
  /** true: the bubble is stopped, because the player writes a complaint about it. */
  openComplain = false

  protected txtBarrage!: FuiRichText
  protected message: BarrageMessage | undefined = undefined
  /** Units per second. */
  protected speedX = 180
  private isPaused = false
  private pausedMs = 0
  private defaultColor!: Color

  override onConstruct(): void {
    super.onConstruct()
    this.defaultColor = this.txtBarrage.color.clone()
    this.onClick(this.togglePause, this)
    this.findChild('btnComplain')?.onClick(this.complain, this)
  }

  get pause(): boolean {
    return this.isPaused
  }

  set puase(value: boolean) {
    this.isPaused = value
  }

  setComplainState(isOffered: boolean): void {
    selectPage(this, 'complainC', isOffered)
  }

  endComplaint(): void {
    this.openComplain = false
    this.resume()
  }

  /** Lets the bubble move again and hides the complaint. */
  resume(): void {
    this.puase = false
    this.setComplainState(false)
  }

  setBarrageData(message: BarrageMessage): void {
    this.resume()
    this.message = message
    message.raceFrameID ||= FrameConfig.inst.getDefaultByType(FrameType.Barrage)?.id
    const [r, g = 0, b = 0] = listOf(FrameConfig.inst.getTypeData(message.raceFrameID, false)?.color)
    this.txtBarrage.color = r === undefined ? this.defaultColor : new Color(r, g, b)
    this.txtBarrage.text = message.userName ? '加载中...' : message.content
    if (message.userName) this.showWithName(message, message.userName)
    this.targetX = this.x
  }

  /** Moves the bubble for a frame of `dt` seconds; returns whether it has left the screen. */
  updatePos(dt: number): boolean {
    if (this.isPaused && !this.openComplain) {
      if (this.pausedMs >= PAUSE_MS) this.resume()
      this.pausedMs += Math.floor(1000 * dt)
      return false
    }
    this.pausedMs = 0
    if (this.openComplain) return false
    // Slower at half the frame rate, because fast text would be hard to read.
    const distance = this.speedX * dt
    this.targetX -= Math.round(LocalStorageMgr.instance.getFrameRateLocalStorage() ? distance : distance / 3)
    this.x += (this.targetX - this.x) * EASE
    return this.x < -this.width - BEYOND_EDGE
  }

  private async showWithName(message: BarrageMessage, name: string): Promise<void> {
    const clean = await SensitiveWordMgr.instance.replaceSensitiveWord(name, true)
    if (this.isDisposed || this.message !== message) return
    this.txtBarrage.text = `${StringUtil.subChineseStr(clean, NAME_LENGTH)}：${message.content}`
  }

  private togglePause(): void {
    if (!this.message || isOwn(this.message)) return
    this.puase = !this.pause
    this.setComplainState(this.pause)
  }

  private complain(event: FuiEvent): void {
    event.stopPropagation()
    if (!this.message?.userID) return
    const { userID, userName, content, createTime } = this.message
    this.openComplain = true
    // If the complaint can't be opened, nothing would report its closing.
    ModuleMgr.afterOpening(UIDefine.Complain, (isOpen) => {
      if (!isOpen && !this.isDisposed) this.endComplaint()
    })
    const complaint = { userID, userName, content, context: linesAround(this.message), contentTime: createTime, beType: ComplainBeType.PLAYER }
    ModuleMgr.openModule(UIDefine.Complain, true, complaint)
  }
}

export function isOwn({ userID }: BarrageMessage): boolean {
  return isMe(userID)
}

/** What was said in the room before and after it. */
function linesAround(message: BarrageMessage): string {
  const { complainPrev, complainAfter } = CommConfig.inst
  return reportContext(MVCMgr.chatingProxy.roomDataList, message, complainPrev, complainAfter)
}

bindToCommUi(BarrageTxt, 'BarrageTxt')
