import { bindToBattleChild } from '#battle/context/battleUi'
import { showTutorialHand } from '#battle/hud/controls/pieces/touchControls'
import { BattleBaseBagItemComp } from '#battle/hud/controls/slots/BattleBaseBagItemComp'
import { OperationOffer } from '#battle/hud/controls/slots/OperationOffer'
import { onTouches } from '#battle/hud/pieces/touches'
import type { BagItemInfo } from '#battle/model/BagItemInfo'
import { BattleBagItemOperationMode } from '#common/define/Enums'
import type { RawTouch } from '#platform/engine/input'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { selectPageIfThere } from '#widgets/selectPage'

/** A human's item slot. The panel can make it offer to drop, exchange or transform its item. */
export class BattleHumanItemComp extends BattleBaseBagItemComp {
  /** Called when the player has answered the offers at this slot; the panel fills it. */
  onAnswer: () => void = () => {}
  private offer!: OperationOffer
  /** The offer is only made for items with at most this many uses; 0: for all. */
  private levelLimit = 0

  override onConstruct(): void {
    super.onConstruct()
    this.offer = new OperationOffer(this)
    onTouches(this.offer.button, this, this.onOfferPressed)
  }

  setOperationMode(mode: BattleBagItemOperationMode, levelLimit = 0): void {
    this.operationMode = mode
    this.levelLimit = levelLimit
    this.offer.set(mode, !!this.info && (levelLimit === 0 || this.info.useCnt <= levelLimit))
  }

  resetOperationMode(): void {
    this.setOperationMode(BattleBagItemOperationMode.USE)
  }

  /** Ends an offer that was answered at another slot: the next tap here is meant for the item. */
  endAnsweredOffer(): void {
    this.resetOperationMode()
    this.offer.forgetEnd()
  }

  override setInfo(info: BagItemInfo | null | undefined): boolean {
    const isNew = super.setInfo(info)
    this.setVisible(true)
    selectPageIfThere(this.bg, 'isFilled', !!info)
    this.setOperationMode(this.offer.mode, this.levelLimit)
    return isNew
  }

  override OnEcsUpdate(elapsed: number): void {
    if (this.offer.isStale) this.resetOperationMode()
    super.OnEcsUpdate(elapsed)
  }

  protected createBubble(): FuiComponent {
    return this.createPromptUI(71, 37, this.useCntTxt.field)
  }

  protected override onPress(touch: RawTouch): void {
    if (!this.offer.hasJustEnded) super.onPress(touch)
  }

  override handleOperation(mode: BattleBagItemOperationMode, touch?: RawTouch): void {
    const wasOffering = this.operationMode !== BattleBagItemOperationMode.USE
    super.handleOperation(mode, touch)
    if (wasOffering && (this.operationMode === BattleBagItemOperationMode.USE || this.offer.isStale)) this.onAnswer()
  }

  protected override useItem(touch?: RawTouch): void {
    showTutorialHand(this, false, 'HandWaveComClickRemove')
    super.useItem(touch)
  }

  protected override onRightButtonDown(): void {
    this.handleOperation(this.operationMode === BattleBagItemOperationMode.USE ? BattleBagItemOperationMode.DROP : this.operationMode)
  }

  /** The button still takes touches while it fades. */
  private onOfferPressed(): void {
    if (this.operationMode !== BattleBagItemOperationMode.USE && this.safetyCheck()) this.handleOperation(this.operationMode)
  }
}

bindToBattleChild(BattleHumanItemComp, 'HumanControlUI', 'item0', 'item1', 'item2', 'item3')
