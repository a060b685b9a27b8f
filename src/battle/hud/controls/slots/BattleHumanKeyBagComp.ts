/*
 * Turns touches on one key slot into requests to move, drop or exchange the key. In the USE mode a
 * press shows the progress and may begin a drag, and the release picks the request by what lies
 * under the finger; in the other modes a press answers the offer instead. A drop or a move hides
 * the key at once, and the reply brings it back only if the server refuses. The key's info, the
 * offer's mode and the running drag are the state that these paths share, and clearing the slot
 * also ends a drag.
 */
import { bindToBattleChild } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { cofferOfColor, isPlaying, logAction } from '#battle/context/player'
import { CombatDefine } from '#battle/define/CombatDefine'
import { lift, putBack } from '#battle/hud/controls/pieces/lifting'
import { ControlsLook, RIGHT_BUTTON } from '#battle/hud/controls/pieces/touchControls'
import { exchangeForGroundItem, mayDrop, OperationOffer } from '#battle/hud/controls/slots/OperationOffer'
import { onScreen, onTouches } from '#battle/hud/pieces/touches'
import type { BagItemInfo } from '#battle/model/BagItemInfo'
import { BattleBagItemOperationMode, LogId } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import type { ReplyFn } from '#net/reply'
import type { RawTouch } from '#platform/engine/input'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { Vec2 } from '#platform/util/geometry'
import { selectPage } from '#widgets/selectPage'

/** A key slot. A press shows how far the key's coffer is opened. Dragging the key to the other slot moves it; dragging it away drops it. */
export class BattleHumanKeyBagComp extends FuiComponent {
  /** The index of the key slot under a point of the screen; the panel fills it. */
  slotAt: (point: Vec2) => number | undefined = () => undefined
  private m_pInfo: BagItemInfo | undefined
  private mc!: FuiComponent
  private bg!: FuiComponent
  /** The key's place when nobody drags it. */
  private home: Vec2 = { x: 0, y: 0 }
  private proComp!: FuiComponent
  private offer!: OperationOffer
  private m_pUIType = ControlsLook.Playing
  /**
   * Remembers which finger drags, so that the release of another one doesn't end the drag.
   */
  private drag: { touchId: number } | null = null

  override onConstruct(): void {
    super.onConstruct()
    // So that the key, which lies above the ground, doesn't take the touches that are meant for that.
    this.touchable = false
    this.mc = this.getChild('mc')
    this.bg = this.getChild('bg')
    this.home = { x: this.mc.x, y: this.mc.y }
    this.proComp = this.getChild('proComp')
    this.offer = new OperationOffer(this)
    onTouches(this.bg, this, this.press, this.release)
    // A press on the background bubbles up to here too, so both handlers run for it. They don't
    // act twice, because press works only in the USE mode and pressOffer only in EXCHANGE and
    // DROP.
    onTouches(this, this, this.pressOffer)
    // The button may lie beside the slot. Its touches bubble up to the slot.
    onTouches(this.offer.button, this, () => {})
    this.clearInfo()
  }

  setInfo(info: BagItemInfo | undefined): void {
    // Compared by identity: another object is a new key and clears the slot first, while the same
    // object with another colour only plays the change of colour.
    const isNew = info !== this.m_pInfo
    if (isNew) this.clearInfo()
    this.m_pInfo = info
    // The mode stays the same, but the button has to appear or vanish with the key. This must come
    // after the assignment above, because setOperationMode reads the field.
    this.setOperationMode(this.offer.mode)
    if (!info) return
    this.mc.visible = true
    if (isNew) this.showKey(info)
    else if (this.mc.getChild<FuiComponent>('newKeyCom').getController('c1').selectedIndex !== info.color) this.changeKey(info)
  }

  clearInfo(): void {
    this.m_pInfo = undefined
    this.mc.visible = this.proComp.visible = false
    this.endDrag()
  }

  OnEcsUpdate(): void {
    if (this.offer.isStale) this.resetOperationMode()
  }

  changeUIType(look: ControlsLook): void {
    // A move is not checked again at the release, so a drag must not outlive the look in which it
    // began.
    this.m_pUIType = look
    this.endDrag()
  }

  setOperationMode(mode: BattleBagItemOperationMode): void {
    this.offer.set(mode, !!this.m_pInfo)
  }

  resetOperationMode(): void {
    this.setOperationMode(BattleBagItemOperationMode.USE)
  }

  isTouchInArea({ x, y }: Vec2): boolean {
    return this.bg.containsPoint(x, y)
  }

  // --- its look

  private showKey(key: BagItemInfo): void {
    this.mc.visible = true
    this.paint('old', key)
    this.paint('new', key)
    this.mc.getTransition('show').play()
  }

  private changeKey(key: BagItemInfo): void {
    this.paint('new', key)
    selectPage(this.mc.getChild('lightComp'), 'c1', key.color)
    // The old layer keeps the previous colour until the animation is over. By then the slot may
    // hold another key, so the current one is painted if there is one.
    this.mc.getTransition('t0').play(() => this.paint('old', this.m_pInfo ?? key))
  }

  private paint(layer: 'old' | 'new', { name, color }: BagItemInfo): void {
    this.mc.getChild(`${layer}Txt`).text = name
    selectPage(this.mc.getChild(`${layer}KeyCom`), 'c1', color)
  }

  private showProgress({ name, color }: BagItemInfo): void {
    this.proComp.visible = true
    this.proComp.getChild('fiveTxt').text = name
    this.proComp.getChild('descTxt').text = `用于开启${CombatDefine.FIVE_COLOR_NAME[color]}色的玄关当前进度：`
    this.proComp.getChild('numTxt').text = `${cofferOfColor(color)?.boxComp.openCount ?? 0}/`
  }

  // --- touches

  private get mayAct(): boolean {
    // The key's visibility also serves as a lock: while a request has hidden it, no further drag,
    // drop or exchange can start.
    return this.m_pUIType === ControlsLook.Playing && this.mc.visible && isPlaying(CombatApi.controlEntity)
  }

  private press(touch: RawTouch): void {
    const key = this.m_pInfo
    if (!key || this.drag || this.offer.mode !== BattleBagItemOperationMode.USE) return
    if (touch.button === RIGHT_BUTTON) this.dropKey(key)
    else {
      // The progress is shown even to someone who may not act; only the drag needs mayAct.
      this.showProgress(key)
      if (this.mayAct) this.beginDrag(touch)
    }
  }

  private pressOffer(): void {
    const key = this.m_pInfo
    if (!key || this.drag) return
    if (this.offer.mode === BattleBagItemOperationMode.EXCHANGE) this.exchangeKey(key)
    else if (this.offer.mode === BattleBagItemOperationMode.DROP) this.dropKey(key)
  }

  private release(touch: RawTouch): void {
    const key = this.m_pInfo
    this.proComp.visible = false
    // Lifting any finger that pressed the slot hides the progress, but only the dragging finger
    // gets past this line.
    if (!key || touch.id !== this.drag?.touchId) return
    const target = this.slotAt(onScreen(touch))
    // The key goes home before the outcome is decided, so it is in its place if nothing is sent or
    // the server refuses. For a key with index 0, a release over slot 1 sends moveKey(0, 1), one
    // over slot 0 sends nothing, and one outside the slots drops the key.
    this.endDrag()
    // A touch that was taken away without being released ends the drag but sends nothing.
    if (!touch.isReleased) return
    if (target === undefined) this.dropKey(key)
    else if (target !== key.index) CombatApi.link.requests.moveKey(key.index, target, this.hideUntilRefused(key))
  }

  private beginDrag(touch: RawTouch): void {
    if (!this.parent) return
    this.drag = { touchId: touch.id }
    lift(this)
    this.mc.getTransition('show').stop()
    this.mc.startDrag(touch.id)
    selectPage(this.mc, 'zoom', 1)
  }

  private endDrag(): void {
    // Callers needn't know whether a drag is running. Without this check, putBack could run
    // without the lift that belongs to it.
    if (!this.drag) return
    this.drag = null
    putBack(this)
    this.mc.stopDrag()
    this.mc.setPosition(this.home.x, this.home.y)
    selectPage(this.mc, 'zoom', 0)
  }

  // --- requests

  private dropKey(key: BagItemInfo): void {
    if (!this.mayAct || !mayDrop()) return
    CombatApi.link.requests.dropItem(key.uid, this.hideUntilRefused(key))
    logAction(LogId.Log_1014)
  }

  private exchangeKey(key: BagItemInfo): void {
    if (this.mayAct && exchangeForGroundItem(key, SoundEnum.ShiQuYaoShi)) logAction(LogId.Log_1018)
  }

  /** Hides the key, and returns a handler for the reply, which shows the key again if the server refuses. */
  private hideUntilRefused(key: BagItemInfo): ReplyFn {
    this.mc.visible = false
    return ({ code }) => {
      // A code other than 0 is a refusal. If the slot has received another key in the meantime,
      // the late reply must not paint the old one over it.
      if (code && key === this.m_pInfo) this.showKey(key)
    }
  }
}

bindToBattleChild(BattleHumanKeyBagComp, 'HumanControlUI', 'key0', 'key1')
