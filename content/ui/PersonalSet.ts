/*
 * Builds the frame of the personal screen: side tabs, header tabs, a loader for the current page
 * and a cover for replay downloads. The controller tab, whose pages are named after the values of
 * PersonalTabType, ties them together: tabs linked to a page set it, and the header tabs show
 * themselves by it. The pages come from the modules in the PersonalSet folder and are registered
 * here in one package, where the loader and the lists can find them by name.
 */
import { PersonalTabType } from '#common/define/Enums'
import { sideTabFace, topTabFace } from './kit/controls'
import type { Box, Part } from './kit/index'
import { bare, fade, loader, page, part, screen, screenHead, text, theme, uiPackage, use, veil, well } from './kit/index'
import { sideTabDot, topTabDot } from './kit/profile'
import { stage } from './kit/results'
import { achievementItems } from './PersonalSet/achievements'
import { decorationItems } from './PersonalSet/decorations'
import { giftItems } from './PersonalSet/gifts'
import { mainItems } from './PersonalSet/main'
import { PAGE } from './PersonalSet/page'
import { recordItems } from './PersonalSet/records'
import { settingItems } from './PersonalSet/settings'

/** The code selects pages by id. The first page is empty, so that the first choice always counts as a change. */
const controllers: Part['controllers'] = { tab: [['0', 'none'], ...Object.values(PersonalTabType).map((id): [string, string] => [id, id])] }

/**
 * The keys become resource names such as TabMainBtn and instance names such as tabMainBtn, and
 * their order sets the place from top to bottom. The second word of an entry is the sign on the
 * button.
 */
const SIDE = {
  Main: ['首页', 'profile'],
  Decorate: ['装饰', 'customize'],
  Gift: ['礼物', 'gift'],
  Record: ['战绩', 'record'],
  Achi: ['成就', 'achieve'],
  Setting: ['设置', 'settings'],
}
/** These buttons lead to one page each. For the others the code chooses the page. */
const OWN_PAGE = ['Main', 'Achi', 'Setting']
/**
 * The order has to match the Decorate ids in PersonalTabType, because topTabs pairs titles with
 * pages by position and not by name.
 */
const DECORATIONS = { Head: '头像框', Flow: '流景', ChatColor: '聊天颜色', ChatBubble: '聊天气泡', Barrage: '比赛弹幕', Paint: '绘卷' }
const TOP_WIDTH = 142

const topTab = () => bare(TOP_WIDTH, 52, { as: 'radio' }, ...topTabFace(TOP_WIDTH), topTabDot(TOP_WIDTH))
/**
 * Only the decoration tabs get a header resource of their own. The header tabs for gifts and
 * records share TopTab.
 */
const tabItems = {
  ...Object.fromEntries(Object.entries(SIDE).map(([word, [, sign]]) => [`Tab${word}Btn`, bare(180, 72, { as: 'radio' }, ...sideTabFace(sign), sideTabDot())])),
  ...Object.fromEntries(Object.keys(DECORATIONS).map((word) => [`tabDecorate${word}Btn`, topTab()])),
  TopTab: topTab(),
}

/** Tabs in the header, one for each page whose id begins with `prefix`. */
function topTabs(prefix: string, titles: Record<string, string>): Box {
  const entries = Object.entries(titles)
  // Six decoration tabs make 6 * 142 + 12 = 864 units and start at x 392; two tabs make 296 and
  // start at 960. Either way the row ends at 1256.
  const w = entries.length * TOP_WIDTH + 12
  const pages = Object.values(PersonalTabType).filter((id) => id.startsWith(prefix))
  const buttons = entries.map(([word, title], i) => {
    // The name decides the resource: tabDecorateHeadBtn exists in tabItems and is used, while
    // tabGift1Btn does not and falls back to TopTab. The instance keeps its own name in both
    // cases.
    const name = `tab${prefix}${word}Btn`
    return use(name, name in tabItems ? name : 'TopTab', { x: 6 + i * TOP_WIDTH, y: 6, title, link: ['tab', pages[i]] })
  })
  return well({ x: 1256 - w, y: 18, w, h: 64, show: { tab: pages } }, ...buttons)
}

/**
 * Declares the same controllers as the screen, because the links of the tabs and the visibility of
 * the header rows refer to a tab controller on this part. Side tabs without a page of their own
 * get no link, so touching them does not choose a page by itself.
 */
const LeftCom = bare(
  1280,
  720,
  { cut: { x: 220, y: 620 }, opaque: false, controllers },
  ...Object.entries(SIDE).map(([word, [title]], i) =>
    use(`tab${word}Btn`, `Tab${word}Btn`, { x: 24, y: 104 + i * 84, title, link: OWN_PAGE.includes(word) ? ['tab', word] : undefined }),
  ),
  topTabs('Decorate', DECORATIONS),
  topTabs('Gift', { 1: '收到礼物', 2: '送出礼物' }),
  topTabs('Record', { 1: '5v1', 2: '娱乐' }),
)

/**
 * Starts hidden and is the last child of the screen, so once shown it lies over the tabs and the
 * loaded page.
 */
const maskCom = part(
  'maskCom',
  { at: 'fill', w: 1280, h: 720, hidden: true },
  veil(theme.night[0], 0.66),
  text('', '正在下载回放…', { style: 'heading', at: 'center', y: -20, w: 400, align: 'center' }),
  text('', '点击任意位置取消', { style: 'hint', at: 'center', y: 24, w: 400, align: 'center' }),
)

/**
 * The loader starts at x 220 and y 104, clear of the side tabs, which end at 204, and of the
 * header row, which ends at 82.
 */
const PersonalSetUI = screen(
  { cut: { x: 700, y: 400 }, controllers, transitions: { show: fade(0, 1) } },
  page(),
  ...screenHead('backBtn', 'profile', '个人'),
  stage(use('leftCom', 'LeftCom'), loader('uiLoader', { x: 220, y: 104, ...PAGE, align: 'top-left', follow: { '': ['width', 'height'] } })),
  maskCom,
)

// With spreads a later key silently replaces an earlier one, so resource names have to be unique
// across all these modules.
uiPackage('PersonalSet', {
  PersonalSetUI,
  LeftCom,
  ...tabItems,
  ...mainItems,
  ...decorationItems,
  ...giftItems,
  ...recordItems,
  ...achievementItems,
  ...settingItems,
})
