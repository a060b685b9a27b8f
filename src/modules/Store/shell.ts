/** Shared by the shop with tabs and the single-window store: pages, the currency bar, scroll arrows and leaving. */
import { Config } from '#common/Config'
import { LogId, MoneyType, ShopPageType, StorePage } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { CMD } from '#net/CMD'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { ShopConfig } from '#tables/readers/ShopConfig'
import type { MoneyCom } from '#widgets/money/MoneyCom'

const { money, smoney, emoney, stone, star, jingcui } = MoneyType

/** The page of the smoney packs. The shop with tabs has no such page and opens that with all packs instead. */
export const SMONEY_PAGE = 5 as StorePage

/** The page that sells these goods. Roles are sold on the page of their camp. */
export function pageOfGoods(shopID: number): StorePage | undefined {
  const goods = ShopConfig.inst.getTypeData(shopID)
  if (!goods) return undefined
  if (goods.pageType !== ShopPageType.ROLE) return goods.pageType + 1
  const role = goods.roleList?.[0] && RoleConfig.inst.getTypeData(goods.roleList[0].id)
  return role ? Number(role.type) : StorePage.Skin
}

interface CurrencyBar {
  /** By default the usual three. */
  kinds?: MoneyType[]
  /** Currencies that have no buy button, because it would only open this page. */
  soldHere?: MoneyType[]
}

const CURRENCY_BARS: Partial<Record<number, CurrencyBar>> = {
  [StorePage.EMoney]: { soldHere: [emoney] },
  [SMONEY_PAGE]: { soldHere: [smoney] },
  [StorePage.Money]: { soldHere: [money, smoney] },
  [StorePage.Treasure]: { kinds: [stone, star, emoney], soldHere: [stone] },
  [StorePage.BinFen]: { kinds: Config.iosGameReview ? undefined : [money, smoney, emoney, jingcui] },
}

/** Without a page the usual currencies are shown. */
export function showCurrenciesOf(bar: MoneyCom, page = 0): void {
  const { kinds, soldHere = [] } = CURRENCY_BARS[page] ?? {}
  bar.init(kinds)
  for (const kind of soldHere) bar.setChargeBtnVisible(kind, false)
}

/** Shows arrows if there are more tabs above or below. `slack`: the arrow at the top is only shown after scrolling further than this. */
export function showScrollHints(tabs: FuiComponent, up: FuiComponent, down: FuiComponent, slack: number): void {
  const pane = tabs.scrollPane
  if (!pane) return
  showHint(up, pane.posY > slack)
  showHint(down, pane.posY < pane.contentHeight - tabs.height)
}

function showHint(hint: FuiComponent, isShown: boolean): void {
  if (isShown && !hint.visible) hint.getTransition('t0').play()
  hint.visible = isShown
  hint.touchable = false
}

/** Opens the lobby if it isn't open, so that the player never sees an empty screen. */
export function leaveStore(): void {
  CMD.instance.operlog(LogId.Log_3402)
  if (ModuleMgr.moduleIsOpen(UIDefine.HudMain)) ModuleMgr.closeModule(UIDefine.Store)
  else ModuleMgr.syncOpenModule(UIDefine.HudMain).syncCloseModule(UIDefine.Store)
  ModuleMgr.closeModule(UIDefine.BuyGiftBag)
}
