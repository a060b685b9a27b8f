/** The spectator TV, and its icon in the lobby. */
import { check, dialog, face, holder, iconButton, page, part, pill, screen, screenHead, steps, tabs, text, tile, uiPackage } from './kit/index'
import { LOBBY_ICON, lobbyDot, lobbyIcon } from './kit/lobbyIcon'
import { appear, cover, vanish } from './kit/results'
import { live, PAGE } from './TvModule/live'
import { videos } from './TvModule/videos'

/**
 * The order sets the page of btnC: counting starts at 1, so btnSeriesWin is page 1 and btnVideo
 * page 5, and the controller needs 5 + 1 = 6 pages. Moving an entry changes the page that code has
 * to select for it.
 */
const TABS = { btnSeriesWin: '连胜', btnFocus: '关注', btnHuman: '五行者', btnGhost: '审判者', btnVideo: '视频' }
/**
 * Keyed like TABS; a tab added there needs its icon here under the same name.
 */
const ICONS = { btnSeriesWin: 'achieve', btnFocus: 'friends', btnHuman: 'human', btnGhost: 'ghost', btnVideo: 'play' }
/** Page 0 is no tab. */
const controllers = { btnC: Object.keys(TABS).length + 1 }

/** The ground stays, because the lobby isn't drawn behind it. */
const onGround = (change: ReturnType<typeof appear>) => steps({ leftPartCom: change, upPartCom: change, winPos: change })

/**
 * The same controllers object goes to the screen and to leftPartCom, so both have a btnC with the
 * same six pages. The holder winPos has the size of PAGE, to which the live pages and the video
 * list are built.
 */
const MainUI = screen(
  { cut: { x: 640, y: 600 }, controllers, transitions: { t0: onGround(appear(0, 0.18)), t1: onGround(vanish(0.25, 0.2)) } },
  cover(),
  page(),
  ...screenHead('btnClose', 'tv', '观战'),
  part('leftPartCom', { x: 24, y: 104, w: 180, h: 420, controllers }, tabs('btnC', TABS, { icons: ICONS, firstPage: 1, badged: ['btnVideo'] })),
  part(
    'upPartCom',
    { x: 856, y: 16, w: 400, h: 64, opaque: false },
    check('btnRecommed', '在大厅提醒连胜', { x: 40 }),
    iconButton('btnRule', 'help', '', { x: 260 }),
    iconButton('btnRefurbish', 'refresh', '', { x: 336 }),
  ),
  holder('winPos', PAGE.w, PAGE.h, { x: 210, y: 104, cut: { x: 430, y: 400 } }),
)

const RULES = [
  '1. 连胜频道推荐连胜三场以上的玩家，关注频道列出你关注的人。',
  '2. 观战画面比对局晚一分钟，开局一分钟后才能观看。',
  '3. 观战时点击下方的头像，可以切换到同阵营其他玩家的视角。',
  '4. 你观看的玩家也能看到你的发言和礼物。',
]
/**
 * Rule i stands at 128 + 52 * i, so the four lie at 128, 180, 232 and 284. A fifth would start at
 * 336 in a window 380 high, so a longer list needs a higher window.
 */
const TvRuleWin = dialog('观战规则', { icon: 'rules', w: 800, h: 380 }, ...RULES.map((words, i) => text('', words, { x: 48, y: 128 + 52 * i, w: 704 })))

// Lists and loaders in live and videos name their items by string, such as 'TvItem', so the keys
// spread in here have to keep those names. If both objects had the same key, the one from videos
// would win silently.
uiPackage('TvModule', { MainUI, TvRuleWin, ...live, ...videos })

const TvIcon = tile(
  '',
  LOBBY_ICON,
  face(lobbyIcon('tv', '观战')),
  lobbyDot(),
  part(
    'seriseCom',
    { x: -32, y: -22, w: 112, h: 30, hidden: true },
    pill({ w: 112, h: 30, solid: true }),
    text('txtSerise', '', { style: 'label', size: 18, color: 'accent', x: 6, y: 2, w: 48, align: 'right' }),
    text('', '连胜', { style: 'label', size: 18, x: 58, y: 2 }),
  ),
)

uiPackage('TvIcon', { TvIcon }, { bundle: 'gameIcon', folder: 'TvIcon' })
