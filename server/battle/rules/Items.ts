import { EffectKind, INTERRUPT_TYPE } from '#common/define/Enums'
import type { Refusal } from '#server/battle/refusals'
import { IN_USE, NO_SUCH, NOT_NOW } from '#server/battle/refusals'
import { isFree, isHuman, isUnder } from '#server/battle/rules/conditions'
import { doesAny } from '#server/battle/rules/effectRows'
import { Rule } from '#server/battle/rules/Rule'
import { bagEntry, chargeTimes } from '#server/battle/snapshot'
import type { Hero, Item } from '#server/battle/state'
import { ITEMS } from '#server/battle/tuning'
import type { Request } from '#server/requests'

/** Uses items of the bag: at once, after a wind-up, or by charging them until the player releases the button. */
export class Items extends Rule {
  isReady({ row, lastUse }: Item): boolean {
    return !row.misc?.isKey && !row.misc?.isSuperKey && (lastUse === undefined || this.match.time >= lastUse + ITEMS.coolDown)
  }

  use(hero: Hero, request: Request): Refusal {
    const item = this.match.bags.find(hero.seat, request.itemId)
    if (!item) return NO_SUCH
    if (!isFree(hero, 'STATUS_TYPE_NO_USE_ITEM') || !this.isReady(item)) return NOT_NOW
    // A ghost stands still after each hit, and may use that time to move.
    if (isHuman(hero) && isUnder(hero, 'STATUS_TYPE_NO_MOVE') && doesAny(item.row.effects, EffectKind.Move)) return NOT_NOW
    // During a wind-up the slot is its own cancel button, and sends the same request.
    if (hero.task?.item === item) return item.row.interruptTypes?.includes(INTERRUPT_TYPE.INITIATIVE) ? this.cancel(hero) : IN_USE
    if (item.row.startEnergyClientScripts?.length) return this.charge(hero, item)
    if (item.row.useTime) return this.windUp(hero, item, item.row.useTime, request)
    this.match.tasks.interrupt(hero, INTERRUPT_TYPE.USE_ITEM)
    this.apply(hero, item, request)
  }

  release(hero: Hero, request: Request): Refusal {
    const item = hero.task?.item
    if (item?.chargeStart === undefined) return NOT_NOW
    this.match.tasks.drop(hero)
    item.chargeStart = undefined
    this.apply(hero, item, request, () => this.match.push('BATTLE_BEGIN_ITEM_BACKWARD', named(hero, item)))
    this.match.after(ITEMS.recoil, () => this.match.push('BATTLE_FINISH_ITEM_BACKWARD', named(hero, item)))
  }

  cancel(hero: Hero): void {
    if (hero.task?.kind === 'item') this.match.tasks.cancel(hero)
  }

  private windUp(hero: Hero, item: Item, time: number, request: Request): void {
    const useStartTime = this.match.toServerTime()
    const prepare = { ...named(hero, item), useStartTime, useEndTime: useStartTime + time }
    const cancel = () => this.match.push('BATTLE_CANCEL_PREPARE_USE_ITEM', named(hero, item))
    this.match.tasks.begin(hero, { kind: 'item', item, isMobile: isMobile(item), shown: { useItemInfo: prepare }, cancel })
    this.match.push('BATTLE_PREPARE_USE_ITEM', prepare)
    this.match.tasks.finishAfter(hero, time, () => this.apply(hero, item, request))
  }

  private charge(hero: Hero, item: Item): void {
    const cancel = () => {
      item.chargeStart = undefined
      this.match.push('BATTLE_CANCEL_ITEM_ENERGY_STORAGE', named(hero, item))
    }
    const charge = { ...named(hero, item), ...chargeTimes(this.match, this.match.time) }
    // A snapshot describes a charge as the use of an item with a wind-up of length 0.
    const useItemInfo = { ...charge, useStartTime: charge.energyStorageStartTime, useEndTime: charge.energyStorageStartTime }
    this.match.tasks.begin(hero, { kind: 'item', item, isMobile: isMobile(item), shown: { useItemInfo }, cancel })
    item.chargeStart = this.match.time
    this.match.push('BATTLE_BEGIN_ITEM_ENERGY_STORAGE', charge)
    this.match.tasks.finishAfter(hero, ITEMS.maxCharge, cancel)
  }

  /** `beforeBag` sends pushes for which the client still has to find the item in the bag. */
  private apply(hero: Hero, item: Item, request: Request, beforeBag?: () => void): void {
    const { effects, bags } = this.match
    const { seat } = hero
    const use = effects.aim(hero, { itemId: item.row.id }, request, item.row.requireArg?.radius)
    this.match.push('BATTLE_USE_ITEM', { userID: seat.userID, ...named(hero, item), radian: use.radian, pos: use.point, clientData: use.clientData })
    effects.run(effects.select(item.row.effects, use), use)
    beforeBag?.()
    item.lastUse = this.match.time
    if (--item.usesLeft === 0) bags.remove(seat, item)
    else this.match.push('BATTLE_HERO_UPDATE_ITEM', { userID: seat.userID, ...bagEntry(this.match, item) })
  }
}

/** In these pushes `itemId` is the row. */
function named(hero: Hero, item: Item) {
  return { heroUid: hero.uid, itemId: item.row.id, itemUid: item.uid }
}

function isMobile({ row }: Item): boolean {
  return !row.interruptTypes?.includes(INTERRUPT_TYPE.MOVE)
}
