/*
 * Builds the friends screen: a column of five tabs on the left and, beside it, one list of players
 * for each, with search and recommendations sharing the third. The tabs set the pages of "c1", and
 * lists and notes for empty lists show by the same numbers. The rows come from one builder, which
 * takes the controllers, buttons and extra texts that differ. Above all this lie two layers that
 * start hidden: the privacy switches, and a short message below them.
 */
import { sideTabFace } from './kit/controls'
import type { Box, Part } from './kit/index'
import {
  area,
  bare,
  button,
  column,
  group,
  holder,
  input,
  list,
  listRow,
  markButton,
  page,
  part,
  pill,
  redDot,
  row,
  screen,
  screenHead,
  slip,
  steps,
  text,
  toggle,
  uiPackage,
  use,
} from './kit/index'
import { stage } from './kit/results'
import { emptyNote, gradeLine, nameLine, smallButton, statusLooks } from './kit/social'

const ROW = { w: 1036, h: 104 }
/**
 * Reaches to 220 + 1036 = 1256 and 104 + 592 = 696, which leaves 24 to the right and below on a
 * screen of 1280 by 720. The tabs end at 24 + 180 = 204, so 16 are free between them and the
 * lists.
 */
const PAGE = { x: 220, y: 104, w: ROW.w, h: 592 }

/**
 * Each row has "sex" and whatever controllers the caller adds. The red dot is made just for rows
 * that pass "new", since its show rule refers to that controller. The buttons are lined up from
 * the right edge, so a row with few of them needs no places of its own.
 */
function playerRow(controllers: Record<string, number>, buttons: Box[], ...more: Box[]): Box {
  return listRow(
    ROW.w,
    ROW.h,
    { controllers: { sex: 3, ...controllers } },
    holder('imgHead', 76, 76, { x: 16, y: 14 }),
    ...(controllers.new ? [redDot({ x: 78, y: 4, show: { new: 1 } })] : []),
    nameLine('labNick', { x: 108, y: 18 }),
    ...gradeLine('imgHumanSection', 'labHumanSection', { x: 416, y: 13 }),
    ...gradeLine('imgGhostSection', 'labGhostSection', { x: 416, y: 55 }),
    ...more,
    row({ at: 'right', x: -16, gap: 6, live: true }, ...buttons),
  )
}

/**
 * Sits under the name. The looks let a controller of the row change it, as "status" does for
 * friends.
 */
const note = (name: string, looks?: Part['looks']) => text(name, '', { style: 'hint', x: 108, y: 58, w: 304, looks })
const info = () => smallButton('btnInfo', '名片')
const follow = () => smallButton('btnFollow', '关注')
/**
 * One line of caption and count. Both texts are numbered by n, so the row has labCntName1 with
 * labCnt1, and the same for 2. The count is set 1 higher because its style differs from the
 * caption's.
 */
const deed = (n: number, y: number) => [
  text(`labCntName${n}`, '', { style: 'hint', x: 620, y, w: 90 }),
  text(`labCnt${n}`, '', { style: 'label', color: 'accent', x: 712, y: y - 1, w: 80 }),
]

/**
 * FriendItem serves both lstFollow and lstFans. Its status looks are the shared ones with page 0
 * replaced, as the later key wins in the spread.
 */
const rows = {
  FriendItem: playerRow(
    { status: 5, new: 2 },
    [smallButton('btnLookon', '观战'), follow(), smallButton('btnChat', '私聊'), info(), smallButton('btnDel', '移除')],
    note('labStatus', { status: { ...statusLooks, 0: { color: '#98A4C8' } } }),
  ),
  BlackItem: playerRow({}, [info(), smallButton('btnDel', '取消屏蔽', { w: 132 })]),
  RecommItem: playerRow({}, [follow(), info(), smallButton('btnDel', '忽略')], note('labReason')),
  FindItem: playerRow({}, [info()]),
  ZanItem: playerRow({ new: 2 }, [follow()], note('labStatus'), ...deed(1, 18), ...deed(2, 60)),
}

/** A tab with a count at its end, which gets wider to the left. */
const tab = (sign: string, controllers: Record<string, number>, name?: string, show?: Part['show']) =>
  bare(
    180,
    72,
    { as: 'radio', on: 'night', controllers },
    ...sideTabFace(sign),
    ...(name
      ? [
          pill({ x: 136, y: 23, w: 40, h: 26, solid: true, show, follow: { [name]: ['left-left', 'width'] } }),
          text(name, '00', { style: 'label', size: 18, x: 166, y: 36, pivot: [1, 0.5, 1], show }),
        ]
      : []),
    ...(sign === 'search' ? [redDot({ x: 40, y: 9, show: { new: 1 } })] : []),
  )

/**
 * Where a tab has a controller named after its count, the count and its pill show on page 1 alone;
 * TabZan passes no such rule, so its count stays in view. TabFind gives no name and gets no count,
 * but its sign "search" brings a red dot, for which it has to declare "new".
 */
const tabItems = {
  TabFollow: tab('friends', { labFollowNumCtrl: 2, new: 2 }, 'labFollowNum', { labFollowNumCtrl: 1 }),
  TabFans: tab('charm', { labFansNumCtrl: 2 }, 'labFansNum', { labFansNumCtrl: 1 }),
  TabFind: tab('search', { new: 2 }),
  TabBlack: tab('mute', { labBlackNumCtrl: 2 }, 'labBlackNum', { labBlackNumCtrl: 1 }),
  TabZan: tab('like', {}, 'labZanNum'),
}

const listPage = (c1: number, name: string, item: string) => list(name, item, { ...PAGE, select: 'none', show: { c1 } })
/**
 * The note takes no touch, so the list below it can still be dragged. This is also why btnRecomm
 * stands in a separate part on the main screen: inside this one it could not be clicked.
 */
const empty = (c1: number, name: string, sign: string, words: string) =>
  part('', { ...PAGE, opaque: false, touch: false, show: { c1 } }, emptyNote(sign, words, { name, at: 'center', y: -50 }))

/** Above it there is space for the way back to a room. */
const SEARCH = { ...PAGE, y: PAGE.y + 40, h: 64 }
/**
 * Begins 120 lower to clear the search bar, which ends at 144 + 64 = 208, and is 120 shorter, so
 * that it still ends at 696. The lists lstRecommend and lstFind both use it on page 2, so c1 does
 * not choose between them.
 */
const FOUND = { ...PAGE, y: PAGE.y + 120, h: PAGE.h - 120, select: 'none', show: { c1: 2 } } as const

/**
 * The keys become the names of the toggles, and their order is the order from top to bottom.
 */
const SWITCHES = {
  btnStrangerInvite: '允许陌生人邀请我',
  btnCanFollow: '允许别人关注我',
  btnStrangerMsg: '接收陌生人的私聊',
  btnPublicInfo: '公开我的详细资料',
  btnRecomEnable: '把我推荐给其他玩家',
}

/**
 * The first area fills the screen to catch touches meant for the page beneath, and the second does
 * so for the sheet itself. Rows are 64 apart: the fifth has its words at 35 + 256 = 291 and its
 * toggle at 276, within the 360 of the slip.
 */
const comSecret = part(
  'comSecret',
  { at: 'fill', w: 1280, h: 720, hidden: true },
  area('', { at: 'fill' }),
  slip(
    { at: 'top-right', x: -24, y: 92, w: 400, h: 360 },
    area('', { w: 400, h: 360 }),
    ...Object.entries(SWITCHES).flatMap(([name, words], i) => [text('', words, { x: 28, y: 35 + 64 * i, w: 250 }), toggle(name, { x: 300, y: 20 + 64 * i })]),
  ),
)

/**
 * Stands 12 below the privacy sheet, which ends at 92 + 360 = 452. It takes no touch, and t0 shows
 * it for 2.3 seconds with the fades. The two sentences are chosen by their index as page of
 * "state".
 */
const comRecomTip = part(
  'comRecomTip',
  {
    at: 'top-right',
    x: -24,
    y: 464,
    w: 400,
    h: 56,
    hidden: true,
    touch: false,
    controllers: { state: 2 },
    transitions: {
      t0: steps({
        '': [
          [0, { alpha: 0 }],
          [0.2, { alpha: 1 }],
          [2, { alpha: 1 }],
          [2.3, { alpha: 0 }],
        ],
      }),
    },
  },
  pill({ w: 400, h: 56, solid: true }),
  ...['你会出现在其他玩家的推荐里', '你不会再被推荐给其他玩家'].map((words, state) => text('', words, { at: 'center', show: { state } })),
)

/**
 * The number in each tab's link must match the c1 of its list and its note: btnBlack links to 3,
 * and so do lstBlack and grpBlackEmpty. comLoading follows the lists to be drawn over them, and
 * the two hidden layers come after the stage for the same reason.
 */
const FriendUI = screen(
  { cut: { x: 900, y: 600 }, controllers: { c1: 6, isIOS: 2 } },
  page(),
  ...screenHead('btnBack', 'friends', '好友'),
  button('inviteBtn', '组队邀请', { at: 'top-right', x: -244, y: 16, w: 204, icon: 'invite' }),
  button('btnSecret', '隐私设置', { at: 'top-right', x: -24, y: 16, w: 204, icon: 'lock' }),
  stage(
    column(
      { x: 24, y: 104, gap: 12 },
      use('btnFollow', tabItems.TabFollow, { title: '关注', link: ['c1', 0] }),
      use('btnFans', tabItems.TabFans, { title: '粉丝', link: ['c1', 1] }),
      use('btnRecommend', tabItems.TabFind, { title: '找朋友', link: ['c1', 2] }),
      use('btnBlack', tabItems.TabBlack, { title: '黑名单', link: ['c1', 3] }),
      use('btnZan', tabItems.TabZan, { title: '点赞', link: ['c1', 4] }),
    ),
    listPage(0, 'lstFollow', 'FriendItem'),
    empty(0, 'grpFollowEmpty', 'friends', '你还没有关注任何人'),
    part('', { ...PAGE, opaque: false, show: { c1: 0 } }, button('btnRecomm', '推荐关注', { style: 'primary', at: 'center', y: 72, w: 220 })),
    listPage(1, 'lstFans', 'FriendItem'),
    empty(1, 'grpFansEmpty', 'charm', '还没有粉丝，多去镇上走走吧'),
    group(
      '',
      { ...SEARCH, show: { c1: 2 } },
      input('txtFind', '输入玩家昵称/ID', { w: 480, max: 20 }),
      button('btnFind', '查找', { x: 496, w: 160, icon: 'search' }),
      markButton('btnFindReset', 'close', { x: 668, y: -4 }),
      button('btnClear', '清空推荐', { at: 'top-right', w: 160 }),
    ),
    list('lstRecommend', 'RecommItem', FOUND),
    list('lstFind', 'FindItem', FOUND),
    empty(2, 'grpRecomEmpty', 'search', '在比赛中救过你的人会出现在这里'),
    listPage(3, 'lstBlack', 'BlackItem'),
    empty(3, 'grpBlackEmpty', 'mute', '黑名单是空的'),
    listPage(4, 'lstZan', 'ZanItem'),
    empty(4, 'grpZanEmpty', 'like', '还没有人为你点赞'),
    part('comLoading', { ...PAGE, hidden: true }, pill({ at: 'center', w: 200, h: 56, solid: true }, text('', '加载中…', { at: 'center' }))),
  ),
  comSecret,
  comRecomTip,
)

// The keys of both records are registered as item names, and the lists refer to their rows by
// them.
uiPackage('Friend', { ...rows, ...tabItems, FriendUI })
