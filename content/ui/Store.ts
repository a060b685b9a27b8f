/*
 * Builds the frame of the shop: a column of tabs beside an empty `moduleBox` that takes the page.
 */
import { bare, button, holder, list, text, uiPackage } from './kit/index'
import { PAGE_AT, SIGNS, shopScreen, TAB_GAP, TABS, tabFace, tabSign } from './Store/shell'
import { singleWindowItems } from './Store/singleWindow'

/**
 * A sign's position in `SIGNS` is its page in "sign", and "ctrlPage" has as many pages, so
 * reordering `SIGNS` renumbers the tabs.
 */
const BtnPage = bare(TABS.w, 72, { as: 'radio', controllers: { sign: SIGNS.length } }, ...tabFace(), ...SIGNS.map((sign, id) => tabSign(sign, { sign: id })))

const MainWindow = shopScreen(
  { controllers: { ctrlPage: SIGNS.length, isIOS: 2, showGift: 2, loading: 2 } },
  // Below the sign that turns meanwhile.
  text('', '货架整理中…', { color: 'dim', at: 'center', y: 90, show: { loading: 1 } }),
  holder('moduleBox', PAGE_AT.w, PAGE_AT.h, PAGE_AT),
  list('lstBtnPage', 'BtnPage', { ...TABS, at: 'top-left', gap: TAB_GAP, scroll: { bars: 'none' }, follow: { $paddingLeft: 'left-right', '': 'height' } }),
  button('btnGift', '特惠礼包', { x: 276, y: 22, w: 176, h: 52, icon: 'gift', show: { showGift: 1, isIOS: 0 } }),
)

// The items spread last would replace `MainWindow` or `BtnPage` if they bore the same name.
uiPackage('Store', { MainWindow, BtnPage, ...singleWindowItems })
