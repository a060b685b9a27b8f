import { MultiplePayId } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { MVCMgr } from '#framework/MVCMgr'
import { BaseHandler } from '#net/BaseHandler'
import type { Code } from '#session/handlers/replies'
import { codeOf } from '#session/handlers/replies'
import type { Bonus } from '#session/rules/RewardUtil'

/** Body of `BOX_BONUS`. */
export interface BoxBonus {
  pos: number
  showBonus: Bonus
  /** Only for the box that a battle left over. */
  storeBoxID?: number
}

/** Rows of the table "shareAD": what watching an advertisement is worth. */
enum Advertisement {
  NEW_BOX = 1,
  OPEN,
  SPEED_UP,
}

/** The server's number for the currency that boxes are paid with. */
const BOX_MONEY = 4

/** Treasure boxes; `pos` is a slot, 1 to 4. Paying and watching are matters of other server-side handlers. */
export class BoxHandler extends BaseHandler {
  static readonly instance = new BoxHandler()
  protected override prefix = 'WispwoldArea.'

  $msgBoxBonus(body: BoxBonus): void {
    MVCMgr.facade.sendNotification(MainNotes.BOX_BONUS, body)
  }

  unlockBox(pos: number): Promise<Code> {
    return codeOf(this.sendClientRequest('boxHandler.unlockBox', { pos }))
  }

  openBox(pos: number, store?: number | null): Promise<Code> {
    return codeOf(this.sendClientRequest('boxHandler.openBox', { pos, store: store ?? undefined }))
  }

  /** For an empty slot. */
  watchShare(): Promise<Code> {
    return this.watch(Advertisement.NEW_BOX)
  }

  watchUpOpen(pos: number): Promise<Code> {
    return this.watch(Advertisement.OPEN, pos)
  }

  watchSpeed(pos: number): Promise<Code> {
    return this.watch(Advertisement.SPEED_UP, pos)
  }

  /** Ends the box's waiting time. */
  multiplePay(pos: number, store?: number | null): Promise<Code> {
    return this.pay(MultiplePayId.MP_1, { pos, store: store ?? undefined })
  }

  /** The box that found no free slot after a battle. */
  openTempBox(): Promise<Code> {
    return this.pay(MultiplePayId.MP_2)
  }

  private watch(id: Advertisement, pos?: number): Promise<Code> {
    return codeOf(this.sendClientRequest('shareADHandler.watchShare', { id, pos }))
  }

  private pay(id: MultiplePayId, box?: object): Promise<Code> {
    return codeOf(this.sendClientRequest('playerHandler.multiplePay', { id, moneyType: BOX_MONEY, ...box }))
  }
}
