/*
 * Splits a cast into two touches: the tap on the skill puts the item slots into an operation mode,
 * and the touch of a slot comes back as an event that carries the item and sends the request. A
 * finished choice and a cancelled one both end with the same reset event, which closes the slots.
 */
import { CombatApi } from '#battle/context/CombatApi'
import { hudBus, refuse } from '#battle/context/player'
import { registerScripts } from '#battle/context/ScriptDefine'
import { BattleEvent } from '#battle/define/BattleEvent'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { BagItemInfo } from '#battle/model/BagItemInfo'
import { BaseCancelSkill, CancelMode } from '#battle/scripts/BaseCancelSkill'
import { BaseCast } from '#battle/scripts/cast/BaseCast'
import { BattleBagItemOperationMode } from '#common/define/Enums'

/** Only items of this level can be transformed. */
const LEVEL = 1

/** After the tap the player chooses an item slot, whose touch requests the cast. */
class Cast_1014 extends BaseCast<{ mode: BattleBagItemOperationMode }> {
  /**
   * Keeps the tap from sending a request by itself; transform does that once the item is known.
   */
  protected override customSend = true
  private readonly stopListening = CombatApi.scope.listen(hudBus(), BattleEvent.TRANSFORM_ITEM, this.transform, this)

  protected override checkUserTouchEndOther(): boolean {
    const items = CombatApi.battleProxy.getMyRoleInfo()?.getAllItemByType(CombatDefine.BAG_TYPE_ITEM)
    // Keys don't count. An empty bag and missing role info are refused like a bag without a
    // fitting item.
    if (!items?.some((item) => !item.typeData?.isKey && item.useCnt === LEVEL)) return refuse('身上未携带1级道具，无法使用')
    const panel = CombatApi.hud(EcsDefine.HUD_HUMAN_CONTROL_UI)
    panel?.resetOperationMode()
    panel?.setItemOperationMode(this.m_pParam?.mode ?? BattleBagItemOperationMode.TRANSFORM, LEVEL)
    return true
  }

  override destory(): void {
    super.destory()
    // Without this, a script that has been replaced would still answer the event and request a
    // cast, too.
    this.stopListening()
  }

  private transform(item: BagItemInfo): void {
    if (item.useCnt > LEVEL) {
      refuse('无法变换1级以上道具')
      return
    }
    // Must precede the sending, because the request takes its data from m_pSendData.
    this.m_pSendData.itemUid = String(item.uid)
    this.UserTouchEndToServer()
    hudBus().dispatchEvent(BattleEvent.RESET_TIEM_OPERATION)
  }
}

/** The cancel area appears after the tap, and ends the choice of a slot. */
class CancelSkill_1000 extends BaseCancelSkill {
  override mode = CancelMode.delayAutoRemove

  override onCancel(): void {
    hudBus().dispatchEvent(BattleEvent.RESET_TIEM_OPERATION)
  }
}

registerScripts({ Cast_1014, CancelSkill_1000 })
