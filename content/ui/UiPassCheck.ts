/*
 * Builds the frame of the season pass and puts it into one package with the pieces of all its
 * tabs. The radio buttons at the top each link to a named page of btnC, and uiLoader is the stage
 * on which a tab's content appears. The loader has no address in the layout, so choosing a page
 * doesn't fill it by itself: code has to load the content that belongs to the page.
 */
import { topTabFace } from './kit/controls'
import { bare, face, holder, iconButton, loader, page, part, redDot, screen, screenHead, text, theme, uiPackage, use, well } from './kit/index'
import { stage } from './kit/results'
import { slipFace } from './kit/surfaces'
import { items as dialogs } from './UiPassCheck/dialogs'
import { items as growUp } from './UiPassCheck/growUp'
import { items as pieces } from './UiPassCheck/pieces'
import { items as reward } from './UiPassCheck/reward'
import { items as tabs } from './UiPassCheck/tabs'

const TAB = 116
/**
 * Name of the button, its title, and the page of btnC that it selects. The pages 'empty' and
 * 'challenge' have no entry, so only code can reach them.
 */
const TABS = [
  ['btnReward', '奖励', 'reward'],
  ['btnTask', '任务', 'task'],
  ['btnGrowUp', '成长', 'growUp'],
  ['btnExchange', '兑换', 'exchange'],
]

/**
 * Page 1 of isRedC shows the red dot, independently of whether the tab is selected.
 */
const TabButton = bare(TAB, 52, { as: 'radio', controllers: { isRedC: 2 } }, ...topTabFace(TAB), redDot({ at: 'top-right', x: -8, y: 3, show: { isRedC: 1 } }))

/**
 * The tabs are centred by (i - 1.5) * 116, which gives -174, -58, 58 and 174; 1.5 holds for four
 * tabs only. The marked copy for the challenges sits at -116 / 2 = -58, exactly over the second
 * tab, so the tasks must stay second. It is drawn after the tabs and takes no touches, so a tap
 * goes through to the real one.
 */
const MainUI = screen(
  { cut: { x: 640, y: 360 }, controllers: { btnC: ['empty', 'reward', 'task', 'growUp', 'challenge', 'exchange'] } },
  page(),
  holder('bgBox', 1280, 720, { at: 'fill', touch: false }),
  stage(loader('uiLoader', { w: 1280, h: 720, fit: 'stretch' })),
  ...screenHead('btnClose', 'pass', '通行证'),
  well({ at: 'top', y: 18, w: TABS.length * TAB + 12, h: 64 }),
  ...TABS.map(([name, title, to], i) => use(name, 'TabButton', { at: 'top', x: (i - 1.5) * TAB, y: 24, title, link: ['btnC', to] })),
  // The challenges are part of the tasks and have no tab of their own, so the tasks' tab is marked for them.
  part(
    '',
    { at: 'top', x: -TAB / 2, y: 24, w: TAB, h: 52, touch: false, show: { btnC: 'challenge' } },
    face(slipFace(52), { at: 'fill' }),
    text('', '任务', { style: 'heading', size: 24, color: theme.ink[0], y: 8, w: TAB, align: 'center' }),
  ),
  iconButton('btnRank', 'rank', '', { at: 'top-right', x: -100, y: 18 }),
  iconButton('btnRule', 'help', '', { at: 'top-right', x: -24, y: 18 }),
)

// MainUI asks for 'TabButton' by name, so the key must match. Where two of the spread objects
// share a key, the later one wins.
uiPackage('UiPassCheck', { MainUI, TabButton, ...pieces, ...reward, ...growUp, ...tabs, ...dialogs })
