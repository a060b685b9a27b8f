/*
 * Gives every MoneyType a way to read the held amount as text and a way to get more of it. Amounts
 * come either from a field of the user info or from the bag, and are read anew on each call, so
 * callers must ask again after a change.
 */
import { ItemId, LogId, MoneyType, StorePage } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { CMD } from '#net/CMD'

interface Currency {
  /** How much the player has, as the text of the bar. */
  amount(): string
  /** Opens the page that sells the currency. */
  getMore(): void
}

/** Amounts from this one on are shown in ten thousands. */
const SHORTEN_FROM = 1_000_000
const STAR_EXCHANGE = 2

/**
 * `more` is spread last, so a gotoPage in it would replace the given one.
 */
function openStore(gotoPage: StorePage, more?: object): void {
  ModuleMgr.openModule(UIDefine.Store, false, { gotoPage, ...more })
}

function ofUser(field: 'money' | 'smoney' | 'emoney', logId: LogId, page: StorePage): Currency {
  return {
    amount() {
      const amount = GlobalValue.userInfo[field] ?? 0
      // Rounds down so that the text doesn't promise more than the player has: 1,239,999 becomes
      // 123万, while 999,999 is still written in full.
      return amount < SHORTEN_FROM ? String(amount) : `${Math.floor(amount / 10_000)}万`
    },
    getMore() {
      CMD.instance.operlog(logId)
      openStore(page)
    },
  }
}

function inBag(itemId: ItemId, getMore: () => void): Currency {
  return { amount: () => String(MVCMgr.itemProxy.getCanItemTotalAmount(itemId)), getMore }
}

export const currencies: Readonly<Record<MoneyType, Currency>> = {
  [MoneyType.money]: ofUser('money', LogId.Log_2004, StorePage.Money),
  [MoneyType.smoney]: ofUser('smoney', LogId.Log_2005, StorePage.Money),
  [MoneyType.emoney]: ofUser('emoney', LogId.Log_2040, StorePage.EMoney),
  [MoneyType.stone]: inBag(ItemId.STONE, () => openStore(StorePage.Treasure)),
  [MoneyType.star]: inBag(ItemId.STAR, () => {
    // An open treasure panel is told by notification; otherwise the store is opened with the
    // subpage in its parameters.
    if (ModuleMgr.moduleIsOpen(UIDefine.StoreTreasurePanel)) MVCMgr.facade.sendNotification(MainNotes.TREASURE_STAR)
    else openStore(StorePage.Treasure, { subPage: STAR_EXCHANGE })
  }),
  [MoneyType.jingcui]: inBag(ItemId.JING_CUI, () => ModuleMgr.openModule(UIDefine.StoreTips, true, { type: 0 })),
}
