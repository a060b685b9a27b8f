import { MultiplePayId } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { MVCMgr } from '#framework/MVCMgr'
import { BaseHandler } from '#net/BaseHandler'
import type { Code } from '#session/handlers/replies'
import { codeShowingRefusal } from '#session/handlers/replies'
import type { Bonus } from '#session/rules/RewardUtil'
import { Advertisement } from '#tables/readers/ShareADConfig'

/** Body of `BOX_BONUS`. */
export interface BoxBonus {
  pos: number
  showBonus: Bonus
  /** Only for a box that found no free slot after a battle. */
  storeBoxID?: number
}

/** The server's number for the currency that boxes are paid with. */
const BOX_MONEY = 4

/** Treasure boxes; `pos` is a slot, 1 to 4. Payments and advertisements use other server-side handlers. */
export class BoxHandler extends BaseHandler {
  static readonly instance = new BoxHandler()
  protected override prefix = 'WispwoldArea.'

  $msgBoxBonus(body: BoxBonus): void {
    MVCMgr.facade.sendNotification(MainNotes.BOX_BONUS, body)
  }

  unlockBox(pos: number): Promise<Code> {
    return codeShowingRefusal(this.sendClientRequest('boxHandler.unlockBox', { pos }))
  }

  openBox(pos: number, store?: number | null): Promise<Code> {
    return codeShowingRefusal(this.sendClientRequest('boxHandler.openBox', { pos, store: store ?? undefined }))
  }

  /** Brings a new box for an empty slot. */
  watchShare(): Promise<Code> {
    return this.watchAdvertisement(Advertisement.NewBox)
  }

  watchUpOpen(pos: number): Promise<Code> {
    return this.watchAdvertisement(Advertisement.UpgradeBox, pos)
  }

  watchSpeed(pos: number): Promise<Code> {
    return this.watchAdvertisement(Advertisement.SpeedUpBox, pos)
  }

  /** Ends the box's waiting time. */
  multiplePay(pos: number, store?: number | null): Promise<Code> {
    return this.pay(MultiplePayId.MP_1, { pos, store: store ?? undefined })
  }

  /** The box that found no free slot after a battle. */
  openTempBox(): Promise<Code> {
    return this.pay(MultiplePayId.MP_2)
  }

  private watchAdvertisement(id: Advertisement, pos?: number): Promise<Code> {
    return codeShowingRefusal(this.sendClientRequest('shareADHandler.watchShare', { id, pos }))
  }

  private pay(id: MultiplePayId, box?: object): Promise<Code> {
    return codeShowingRefusal(this.sendClientRequest('playerHandler.multiplePay', { id, moneyType: BOX_MONEY, ...box }))
  }
}
