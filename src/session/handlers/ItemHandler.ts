import type { CallBackVo } from '#common/CallBackVo'
import { MainNotes } from '#common/define/MainNotes'
import { MVCMgr } from '#framework/MVCMgr'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { BaseMyHandler } from '#net/BaseMyHandler'
import type { Reply } from '#net/reply'
import { isAccepted, showRefusal } from '#net/reply'
import type { Code } from '#session/handlers/replies'
import { replyShowingRefusal } from '#session/handlers/replies'

/** Body of `EQUIP_LEVEL_UP`. */
export interface EquipLeveUp {
  oldItemID: number
  oldFeedExp: number
  newFeedExp: number
  oldLevel: number
  newLevel: number
}

/** An amount of one entry of the bag. */
export interface ItemPortion {
  rid: string
  amount: number
}

/** The bag and the equipment of roles. Refusals are shown as toasts. Changes come as pushes. */
export class ItemHandler extends BaseMyHandler {
  static readonly instance = new ItemHandler()
  protected override prefix = 'WispwoldArea.itemHandler.'

  protected override initBroadcast(): void {
    this.m_pClientPomelo?.Broadcast('msgEquipLeveUp', (body: EquipLeveUp) => MVCMgr.facade.sendNotification(MainNotes.EQUIP_LEVEL_UP, body))
    this.m_pClientPomelo?.Broadcast('MSG_ITEM_GIFT_LOG', (counts) => MVCMgr.itemProxy.initItemGiftLogData(counts))
    this.m_pClientPomelo?.Broadcast('MSG_UPDATE_ITEM_GIFT_LOG', (count) => MVCMgr.itemProxy.updateItemGiftLogData(count))
  }

  /** Uses an entry of the bag or, without `rid`, items of that `id` from all entries. `selectRoleIDs`: how many go to each role. */
  async costItem(
    rid: string | null,
    amount: number,
    roleID?: number | null,
    selectRoleIDs?: readonly { roleID: number; amount: number }[] | null,
    selectEntryRole?: readonly number[] | null,
    id = 0,
  ): Promise<Code> {
    // Looked up before the request, because the last item is gone from the bag when the reply comes.
    const item = rid ? MVCMgr.itemProxy.getItemInfoByRid(rid) : undefined
    const usedFields = Object.entries({ rid, id, roleID, selectRoleIDs, selectEntryRole }).filter(([, value]) => value)
    const code = await this.sendAndLog('costItem', { ...Object.fromEntries(usedFields), amount }, '使用道具失败...000 ', '使用道具成功...111 ')
    if (!code && item) LocalStorageMgr.instance.addUseItemLog(item.id)
    return code
  }

  sellItem(rid: string, amount: number): Promise<Code> {
    return this.sendAndLog('sellItem', { rid, amount }, '出售道具失败...000 ', '出售道具成功...111 ')
  }

  /** `copyRoleID` gets the level of `roleID`. A refusal is left to the caller to show. */
  costCopyLvCard(rid: string, roleID: number, copyRoleID: number): Promise<Reply> {
    return this.request('costItem', { rid, roleID, copyRoleID })
  }

  compoundItem(itemList: readonly ItemPortion[]): Promise<Code> {
    return this.sendAndLog('compoundItem', { itemList }, '道具合成失败...000 ', '道具合成成功...111 ')
  }

  feedEquip(itemList: readonly ItemPortion[], targetRid: string): Promise<Code> {
    return this.sendAndLog('feedEquip', { itemList, targetRid }, '装备喂养失败...000 ', '装备喂养成功...111 ')
  }

  /** The callback is only called after a success, with the reply and its first bound argument. */
  loadEquip(rid: string, roleID: number, pos: number, callback?: CallBackVo | null): void {
    this.sendClientRequest('loadEquip', { rid, roleID, pos }, (reply) => {
      if (isAccepted(reply)) callback?.handeler?.call(callback.thisObj, reply, callback.arg?.[0])
    })
  }

  unloadEquip(roleID: number, pos: number): void {
    this.sendClientRequest('unloadEquip', { roleID, pos }, showRefusal)
  }

  dropItem(rid: string): void {
    this.sendClientRequest('dropItem', { rid }, showRefusal)
  }

  /** Marks the role's new slot as seen. */
  resetNewSlot(roleID: number): void {
    this.sendClientRequest('resetNewSlot', { roleID })
  }

  private async sendAndLog(operation: string, body: object, failure: string, success: string): Promise<Code> {
    const reply = await replyShowingRefusal(this.request(operation, body))
    console.log(reply.code ? failure : success, reply)
    return reply.code ?? 0
  }
}
