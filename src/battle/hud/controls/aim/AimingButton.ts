import { BATTLE_UI, createBattleUi } from '#battle/context/battleUi'
import type { BattleCancleBtn } from '#battle/hud/controls/aim/BattleCancleBtn'
import { LongPress } from '#battle/hud/controls/pieces/LongPress'
import { MIDDLE_BUTTON, RIGHT_BUTTON } from '#battle/hud/controls/pieces/touchControls'
import type { MyJoystick } from '#battle/hud/panel/joystick/MyJoystick'
import type { JoystickData } from '#battle/hud/panel/joystick/stick'
import { IconBox } from '#battle/hud/pieces/IconBox'
import { NumberText } from '#battle/hud/pieces/NumberText'
import { onTouches } from '#battle/hud/pieces/touches'
import { CancelBtnConfig } from '#battle/scripts/CancelBtnConfig'
import { Config } from '#common/Config'
import { MyJoystickMode } from '#common/define/MyJoystickMode'
import { GlobalValue } from '#common/GlobalValue'
import { FuiUtil } from '#framework/ui/FuiUtil'
import type { RawTouch } from '#platform/engine/input'
import { input } from '#platform/engine/input'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { Vec2 } from '#platform/util/geometry'
import { CommConfig } from '#tables/readers/CommConfig'
import type { ScriptRef } from '#tables/ScriptRef'

const STICK_RADIUS = 90
const PRESSED_SCALE = 0.8

/**
 * What skill buttons and item slots share. Each is three children of its panel: a background, a box that shows the icon
 * and takes the touches, and itself on top. It follows one finger, with a stick to aim and the shared cancel area.
 */
export abstract class AimingButton extends FuiComponent {
  /** True if a press doesn't shrink the button. */
  noScale = false
  protected m_pBox!: FuiComponent
  protected picture!: IconBox
  protected cdTxt!: NumberText
  protected useCntTxt!: NumberText
  protected m_pCancelComp: BattleCancleBtn | null = null
  protected m_pUIScaleBox: FuiComponent | null = null
  protected m_pJoystick: MyJoystick | null = null
  protected readonly longPress = new LongPress()
  protected promptUI: FuiComponent | null = null
  protected bg: FuiComponent | null = null
  /** Where the stick lies in the button. */
  protected abstract readonly stickPlace: Vec2
  private touchId = 0
  /** The system has taken the finger away, which cancels like the cancel area. */
  private isTakenAway = false
  /** The finger is over the cancel area, which follows another one. */
  private isOverOthersArea = false
  /** The cancel script with which this finger takes the area once the other one has left it. */
  private awaitedArea: { script?: ScriptRef | null } | null = null

  override onConstruct(): void {
    super.onConstruct()
    this.touchable = false
    this.cdTxt = new NumberText(this.getChild('cdTxt'))
    this.useCntTxt = new NumberText(this.getChild('useCntTxt'))
    this.cdTxt.field.visible = false
  }

  setIconBox(box: FuiComponent, bg: FuiComponent | null): void {
    this.m_pBox = box
    this.bg = bg
    this.picture = new IconBox(box)
    onTouches(box, this, this.onTouchStart, this.onTouchEnd, this.onTouchMove)
  }

  setCancelBtn(area: BattleCancleBtn): void {
    this.m_pCancelComp = area
  }

  setUIScaleLayer(layer: FuiComponent): void {
    this.m_pUIScaleBox = layer
  }

  setVisible(visible: boolean): void {
    this.visible = this.m_pBox.visible = visible
    if (this.bg) this.bg.visible = visible
  }

  /** Moves the button together with its box and background. */
  moveToX(x: number): void {
    const shift = x - this.x
    for (const part of [this, this.m_pBox, this.bg]) if (part) part.x += shift
  }

  protected abstract onPress(touch: RawTouch): void
  protected abstract onMove(touch: RawTouch): void
  protected abstract onRelease(touch: RawTouch): void
  /** These three are called only while the stick is shown. */
  protected abstract onStickBegin(data: JoystickData, joystick: MyJoystick): void
  protected abstract onStickMove(data: JoystickData, joystick: MyJoystick): void
  protected abstract onStickEnd(data: JoystickData): void

  protected get isInCancel(): boolean {
    return this.isTakenAway || this.isOverOthersArea || (this.m_pCancelComp?.clickItem === this && this.m_pCancelComp.isInCancle())
  }

  private get isOtherAiming(): boolean {
    const area = this.m_pCancelComp
    return !!area?.visible && area.clickItem !== null && area.clickItem !== this
  }

  protected showPressed(isPressed: boolean): void {
    if (!this.noScale) this.setPartsScale(isPressed ? PRESSED_SCALE : 1)
  }

  protected setPartsScale(scale: number): void {
    for (const part of [this, this.m_pBox, this.bg]) part?.setScale(scale, scale)
  }

  /** While another finger aims, which may still want to cancel, this one waits for the area. */
  protected takeCancelArea(script?: ScriptRef | null): void {
    const area = this.m_pCancelComp
    this.awaitedArea = this.isOtherAiming ? { script } : null
    if (!area || this.awaitedArea) return
    area.initCancelBtnConfig(new CancelBtnConfig(script))
    area.onTouchBegin()
    area.clickItem = this
  }

  /** Leaves another finger's area alone. */
  protected hideCancelArea(): void {
    this.awaitedArea = null
    if (this.m_pCancelComp?.clickItem === this) this.m_pCancelComp.visible = false
  }

  /** May be called during a press: the joystick's listener comes after the button's, so the joystick still gets that press. */
  protected createJoystick(pcDeadRadius = CommConfig.inst.pcJoystickRadius): void {
    const joystick = this.m_pJoystick ? null : createBattleUi<MyJoystick>('skillJoystick')
    if (!joystick) return
    this.m_pJoystick = this.addChild(joystick)
    joystick.init(
      STICK_RADIUS,
      STICK_RADIUS,
      MyJoystickMode.Normal,
      false,
      false,
      this.m_pBox,
      Config.isPhone ? CommConfig.inst.nativeJoystickRadius : pcDeadRadius,
    )
    joystick.setPosition(this.stickPlace.x, this.stickPlace.y)
    joystick.visible = false
    joystick.on('onTouchBegin', (data: JoystickData) => {
      if (joystick.visible) this.onStickBegin(data, joystick)
    })
    joystick.on('onTouchMove', (data: JoystickData) => {
      if (joystick.visible) this.onStickMove(data, joystick)
    })
    joystick.on('onTouchEnd', (data: JoystickData) => {
      if (joystick.visible) this.onStickEnd(data)
    })
  }

  protected hideJoystick(): void {
    if (this.m_pJoystick) this.m_pJoystick.visible = false
  }

  /** The bubble of a hint; hidden at first. Without `below` it lies above everything in the button. */
  protected createPromptUI(x: number, y: number, below?: FuiObject): FuiComponent {
    if (this.promptUI) return this.promptUI
    this.promptUI = this.addChildAt(createBubble('usePromptUI'), below ? this.getChildIndex(below) : this.numChildren)
    this.promptUI.setPosition(x, y)
    return this.promptUI
  }

  private onTouchStart(touch: RawTouch): void {
    if (!GlobalValue.gameStart || (this.touchId !== touch.id && input.isTracked(this.touchId))) return
    if (touch.button === MIDDLE_BUTTON || (touch.button === RIGHT_BUTTON && this.isOtherAiming)) return
    this.touchId = touch.id
    this.isTakenAway = this.isOverOthersArea = false
    this.awaitedArea = null
    this.onPress(touch)
  }

  private onTouchMove(touch: RawTouch): void {
    if (touch.id !== this.touchId) return
    const area = this.m_pCancelComp
    if (this.awaitedArea && !area?.visible) this.takeCancelArea(this.awaitedArea.script)
    if (area?.visible && area.clickItem === this) area.OnTouchMove(touch)
    // Once here, the finger still cancels if the area goes with the other one.
    this.isOverOthersArea = !!area && (this.isOtherAiming || this.isOverOthersArea) && area.isUnder(touch)
    this.onMove(touch)
  }

  private onTouchEnd(touch: RawTouch): void {
    if (touch.id !== this.touchId) return
    this.touchId = 0
    this.isTakenAway = !touch.isReleased
    this.longPress.end()
    this.showPressed(false)
    this.onRelease(touch)
    // While the stick is visible, its own release comes later and still needs the cancel area.
    if (!this.m_pJoystick?.visible) this.releaseCancelArea()
  }

  protected releaseCancelArea(): void {
    if (this.m_pCancelComp?.clickItem === this) this.m_pCancelComp.clickItem = null
  }
}

/** Hidden at first. A bubble is larger than what is seen of it, so its touches are also for the button that lies behind it. */
export function createBubble(item: string): FuiComponent {
  const bubble = FuiUtil.createObject<FuiComponent>(BATTLE_UI, item)!
  bubble.node.passThrough = true
  bubble.visible = false
  return bubble
}
