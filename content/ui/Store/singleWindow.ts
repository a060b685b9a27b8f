/** The shop as one window, with the pages of the tabs as its panels. */
import { RECHARGES } from '#content/tables/rows/shopRMB'
import { bare, button, column, holder, icon, list, loader, named, panel, part, rich, ring, row, stone, text, theme, tile, use, well } from '../kit/index'
import { face } from '../kit/pictures'
import { buttonFace } from '../kit/surfaces'
import { BinfenItem, binfenPage } from './binfen'
import { CARD, cardFace, selectedEdge, shopPage, WIDENS } from './common'
import { cardOfferPrice, largeOfferPrice, offer, recommendItems, recommendPage, roleListItem, rolePage, SALE_STATES } from './figures'
import { cardPrice, goodsListItem, gridPage, packItems } from './goods'
import { PACK, PACKS_AT, packCard, packHeap, rechargeItems, rechargePage } from './recharge'
import { PAGE_AT, SIGNS, shopScreen, TAB_GAP, TABS, tabFace, tabSign } from './shell'
import { stoneIcon, treasureItems, treasurePage } from './treasure'
import { discountNews, openBook, treasureWindows } from './treasureWindows'

/** In the order of the tabs. `id` is the page's place in the controller. */
const PAGES: [id: number, name: string, panel: string, button: string, title: string][] = [
  [7, 'recommend', 'RecommendPanel', 'btnRecommend', '推荐'],
  [1, 'human', 'NewRolePanel', 'btnHuman', '五行者'],
  [2, 'ghost', 'NewRolePanel', 'btnGhost', '审判者'],
  [3, 'skin', 'NewRolePanel', 'btnSkin', '皮肤'],
  [8, 'item', 'GoodsPanel', 'btnItem', '物品'],
  [10, 'binfen', 'BinfenPanel', 'btnBinfen', '缤纷'],
  [9, 'treasure', 'TreasurePanel', 'btnTreasure', '夺宝'],
  [4, 'emoney', 'EMoneyPanel', 'btnEmoney', '充值'],
  [6, 'money', 'MoneyPanel', 'btnMoney', '铜钱'],
  [5, 'smoney', 'SMoneyPanel', 'btnSmoney', '青玉'],
]
/**
 * Names each page of the controller by its id, whatever the order of the tabs. Position 1 becomes
 * 'human' and position 8 'item', though the sign there is called 'potion'. Position 0 has no row
 * in PAGES and becomes 'none'. An id outside the range of SIGNS would get no page at all, so a new
 * tab needs a sign at its index.
 */
const ctrlPage = named(...SIGNS.map((_, index) => PAGES.find(([id]) => id === index)?.[1] ?? 'none'))

/**
 * One template for all tabs. It holds every sign at the same spot, and the `sign` controller shows
 * the one whose index equals the id of the tab's page. The dot comes last so that it lies over the
 * sign.
 */
const BtnPage2 = bare(
  TABS.w,
  72,
  { as: 'radio', controllers: { sign: SIGNS.length } },
  ...tabFace(),
  ...SIGNS.map((sign, id) => tabSign(sign, { sign: id })),
  holder('dotCom', 24, 24, { x: 48, y: 8 }),
)

/**
 * The rows of PAGES give the tabs from top to bottom. Each tab gets its sign by id but is linked
 * to its page by name: btnItem has sign 8 and the link to 'item'. This part and the window take
 * the same list of pages, so an index means the same page in both.
 */
const LeftTab = part(
  '',
  { scroll: { axis: 'y', bars: 'none' }, controllers: { ctrlPage } },
  column(
    { live: true, gap: TAB_GAP },
    ...PAGES.map(([id, page, , name, title]) => use(name, BtnPage2, { title, pages: { sign: id }, link: ['ctrlPage', page] })),
  ),
)

/**
 * The loader swaps the panel by the page of `ctrlPage`. The pages 'human', 'ghost' and 'skin'
 * share NewRolePanel, so moving between them keeps the same url. 'none' has no entry here. The
 * urls are keys of singleWindowItems, and renaming one there means changing PAGES as well.
 */
const SingleWindow = shopScreen(
  { controllers: { ctrlPage, isIOS: 2 } },
  loader('panelLoader', { ...PAGE_AT, align: 'top-left', looks: { ctrlPage: Object.fromEntries(PAGES.map(([, name, url]) => [name, { url }])) } }),
  use('leftTab', 'LeftTab', TABS),
)

/**
 * The heap starts at 14 and is 104 high, so it ends at 118, exactly where the amount in packCard
 * begins. The button at the foot is only a picture: the whole tile is what gets pressed. Page 1 of
 * `extra` shows the gift's tag.
 */
const packButton = (index: number) =>
  tile(
    '',
    { ...PACK, controllers: { extra: 2 } },
    ...packCard({ extra: 1 }),
    packHeap(index, { at: 'top', y: 14 }),
    face(buttonFace('plain', 60), { at: 'bottom', y: -10, w: PACK.w - 20, h: 60 }),
    row({ live: true, at: 'bottom', y: -24, gap: 4 }, text('title', '0', { style: 'number' }), text('', '元', { style: 'number' })),
  )

/**
 * Fills rows of three from the left. The pack at index 4 stands at x = 1 * 232 and y = 112 + 1 *
 * 248 = 360. More than six prices would start a third row, below the height in PACKS_AT. The item
 * names are built from the price and must match the keys made in singleWindowItems.
 */
const packButtons = RECHARGES.map((price, i) =>
  use(`emoney${price}`, `Emoney${price}`, { x: (i % 3) * (PACK.w + 16), y: PACKS_AT.y + Math.floor(i / 3) * (PACK.h + 16) }),
)

/**
 * Each stone begins at the centre of the map, the same point as `centerPoint`, so the layout by
 * itself doesn't set the three apart; code has to move them.
 */
const corner = (name: string) => part(name, { x: 70, y: 70, w: 8, h: 8, pivot: [0.5, 0.5, 1] }, stone(8, theme.lamp[1]))

/**
 * The order is the stacking: the ring at the bottom, then whatever fills `propGraphBox`, then the
 * stones on top. The ring of 104 leaves a margin of 18 on each side of the 140.
 */
const PropMap = bare(
  140,
  140,
  { controllers: { ctrlTeam: 3 } },
  part('bg', { at: 'center', w: 104, h: 104 }, ring(104)),
  holder('propGraphBox', 140, 140),
  holder('centerPoint', 1, 1, { x: 70, y: 70 }),
  ...['point0', 'point1', 'point2'].map(corner),
)

// Roles beside their skills

const RoleListItem = bare(
  CARD.w,
  CARD.h,
  { as: 'radio', controllers: SALE_STATES },
  cardFace(CARD.w, CARD.h, theme.night[4], 200),
  part('', { x: 3, y: 3, w: CARD.w - 6, h: 200, clip: true }, holder('roleBgImg', CARD.w - 6, 200), holder('roleImg', CARD.w - 6, 200)),
  text('roleName', '', { style: 'heading', outline: true, x: 14, y: 10, w: 100 }),
  ...offer({ at: 'bottom', y: -12, w: CARD.w - 24, h: 64 }, 'PriceCom1'),
  selectedEdge(),
)

/**
 * In the proportion 16:9 (464 * 9 / 16 = 261). The button with the still and the box for the film
 * both use it, so one covers the other exactly.
 */
const FILM = { at: 'top-right', x: -24, y: 24, w: 464, h: 261 } as const

/**
 * `skillMovieBox` follows the play button and so lies over it. Measured from the right edge, the
 * skill list covers 72 to 440 and the arrow buttons 8 to 64 and 448 to 504, which leaves 8 between
 * them; changing one width means moving the others.
 */
const RolePanel = shopPage(
  { controllers: { ctrlPage: named('human', 'ghost') } },
  list('roleList', 'RoleListItem', { w: 508, h: 592, columns: 2, gap: 16, ...WIDENS }),
  panel({ at: 'top-right', w: 512, h: 592 }),
  part(
    'btnPlayMovie',
    { as: 'button', ...FILM, controllers: { film: ['none', 'some'] } },
    well({ at: 'fill' }),
    holder('roleImg', 464, 220, { y: 30 }),
    icon('play', 64, undefined, { at: 'center', show: { film: 'some' } }),
  ),
  holder('skillMovieBox', FILM.w, FILM.h, FILM),
  list('skillList', 'commui/SkillIconItem', { at: 'top-right', x: -72, y: 304, w: 368, h: 96, axis: 'x', scroll: { step: 1 } }),
  button('skillPageLeft', '', { at: 'top-right', x: -448, y: 316, w: 56, mark: 'back' }),
  button('skillPageRight', '', { at: 'top-right', x: -8, y: 316, w: 56, mark: 'next' }),
  rich('txtSkillDesc', '', { at: 'top-right', x: -24, y: 416, w: 464, h: 152 }),
)

/**
 * The keys are the names by which loaders, lists and `use` find these items, so they are as much a
 * part of the layout as the boxes. The two pages given 'Store' build font addresses from it, and
 * their fonts come from the spreads of rechargeItems and treasureItems. A later spread replaces an
 * earlier key of the same name, and two equal prices in RECHARGES would leave a single pack item.
 */
export const singleWindowItems = {
  SingleWindow,
  LeftTab,
  BtnPage2,
  PropMap,
  RecommendPanel: recommendPage('PriceCom4', false),
  NewRolePanel: rolePage('NewRoleListItem'),
  NewRoleListItem: roleListItem(false),
  RolePanel,
  RoleListItem,
  GoodsPanel: gridPage('GoodsListItem'),
  GoodsListItem: goodsListItem(),
  MoneyPanel: gridPage('MoneyItem'),
  SMoneyPanel: gridPage('SMoneyItem'),
  EMoneyPanel: rechargePage('Store', ...packButtons),
  BinfenPanel: binfenPage(),
  BinfenItem,
  TreasurePanel: treasurePage('Store'),
  钻石星光: stoneIcon(),
  TreasureOpenBook: openBook(),
  TreasureZheAni: discountNews(),
  PriceCom: cardPrice(),
  PriceCom1: cardOfferPrice(),
  PriceCom2: cardPrice(),
  PriceCom4: largeOfferPrice(),
  ...recommendItems(1),
  ...packItems('money', 'MoneyItem'),
  ...packItems('smoney', 'SMoneyItem'),
  ...Object.fromEntries(RECHARGES.map((price, index) => [`Emoney${price}`, packButton(index)])),
  ...rechargeItems,
  ...treasureItems('treasure', 'treasureExchange'),
  ...treasureWindows(false),
}
