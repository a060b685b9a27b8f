/*
 * Builds the debugging window, with five tabbed pages of buttons and input rows, and the separate
 * popups and list items that go with it. Small helpers lay out the grids, so a page is mostly a
 * table of names and titles. Two wrappers change a finished component as it is built: one shrinks
 * a page and the other renames a text. Components are referred to by the names under which they
 * are published at the end.
 */
import { bare, button, check, column, grid, input, list, named, panel, part, row, screen, slider, tabs, text, uiPackage, use, veil, well } from './kit/index'
import type { ComponentPiece } from './kit/parts'

const PAGE = { w: 1200, h: 590 }
const small = { h: 56, size: 20 } as const

/** The item's data is "title|prompt". */
const inputRow = (w: number) =>
  bare(w, 56, {}, input('inputTxt', '', { w: w - 136, h: 56, size: 18 }), button('btn', '', { ...small, x: w - 132, w: 132, size: 18 }))
/**
 * The title and prompt travel as one string, so neither may contain the bar that separates them.
 * The name picks the part, and the item the component drawn for it.
 */
const ask = (name: string, title: string, prompt: string, item = 'InputItem', w = 394) => use(name, item, { w, h: 56, data: `${title}|${prompt}` })
/**
 * Three rows of 394 with two gaps of 8 take 1198 of the page's 1200. Each line is 56 high plus a
 * gap, so the next starts 64 lower.
 */
const rows = (y: number, ...all: [name: string, title: string, prompt: string][]) => grid({ y, columns: 3, gap: 8 }, ...all.map((one) => ask(...one)))
/**
 * Seven buttons to a line: 7 * 164 + 6 * 8 = 1196. Eight titles or more need a second line, which
 * pushes what follows down to 128.
 */
const buttons = (y: number, titles: Record<string, string>) =>
  grid({ y, columns: 7, gap: 8 }, ...Object.entries(titles).map(([name, title]) => button(name, title, { ...small, w: 164 })))
const page = (...boxes: Parameters<typeof row>[1][]) => bare(PAGE.w, PAGE.h, {}, ...boxes) as ComponentPiece

/** The code shows most pages larger, so they are smaller by as much. */
const ZOOM = 1.25
/**
 * A child without a scale counts as 1 and becomes 0.8.
 */
const shrunk = (length = 1) => length / ZOOM
/**
 * Keeps everything of the page except how it is built, where it shrinks the children's places and
 * scales and the page's size.
 */
function zoomed(whole: ComponentPiece): ComponentPiece {
  return {
    ...whole,
    component(...args) {
      const data = whole.component(...args)
      // The children are changed in place, so this relies on each build making new ones; reused
      // ones would shrink again.
      for (const child of data.children) {
        child.at = [shrunk(child.at[0]), shrunk(child.at[1])]
        // Buttons would shrink towards their middles.
        child.pivot = [0, 0]
        child.scale = [shrunk(child.scale?.[0]), shrunk(child.scale?.[1])]
      }
      // 1200 by 590 becomes 960 by 472, which a zoom of 1.25 brings back to full size.
      return { ...data, size: [shrunk(PAGE.w), shrunk(PAGE.h)] }
    },
  }
}

/**
 * Unlike the other pages, this one is published without zoomed.
 */
const CommPanel = page(
  row({ gap: 8 }, ask('watchRecord', '看审判', '录像地址', 'InputItemMultiline', 1024), button('watchHuman', '看五行', { ...small, w: 164 })),
  use('addItem', 'InputItem', { y: 64, w: 394, h: 56, data: '添加物品|{"id":1,"amount":1}', optional: true }),
  buttons(128, { btnPing: '修改延迟', btnDuanWei: '修改段位', btnTestSkill: '技能轮盘' }),
)

/**
 * Fourteen buttons make two lines, which end at 120. Sixteen inputs make six lines from 128 and
 * end at 504, just above the last row at 520. A further three inputs would run into it.
 */
const BattlePanel = page(
  buttons(0, {
    humanWin: '五行获胜',
    ghostWin: '审判获胜',
    addSuperKey: '万能钥匙',
    restCDbtn: '重置冷却',
    recordeBtn: '录像',
    aiOff: '停下电脑',
    exitRoom: '退出房间',
    flashPosMap: '地图传送',
    hideNameBtn: '隐藏名字',
    outUidBtn: '隐藏UID',
    drawAttackBtn: '攻击范围',
    roleState: '托管标记',
    switchDebugView: '视野与灯光',
    openViewLight: '切到流量',
  }),
  rows(
    128,
    ['addBuff', '添加状态', '状态id'],
    ['removeBuff', '移除状态', '状态id'],
    ['addBattleItem', '添加道具', '道具id'],
    ['useItem', '使用道具', '道具id'],
    ['useSkill', '关闭电脑', '任意文字'],
    ['aiDebug', '调试电脑', '{"isOpen":1}'],
    ['costHp', '扣血', '{"heroUid":1,"hp":1}'],
    ['heroDie', '淘汰', '角色uid'],
    ['serverCmd', '发送请求', '{"rount":"","data":{}}'],
    ['battlePro', '属性提示', '{"dieColor":1,…}'],
    ['changeView', '切换视角', '角色uid'],
    ['pointComp', '标记位置', '{"x":0,"y":0}'],
    ['flashPos', '传送', '{"x":0,"y":0}'],
    ['createrEff', '播放特效', '特效id'],
    ['aiVoice', '新手语音', '规则id'],
    ['addSceneEle', '场景元素', '元素id'],
  ),
  row(
    { y: 520, gap: 24 },
    check('switchDebugSpeed', '显示速度'),
    text('', '摇杆灵敏度', { size: 20, w: 110 }),
    slider('joyStickSensitivity', { max: 100 }),
    text('pomelTypeTxt', '网络：未连接', { size: 20, w: 160 }),
  ),
)

const ActivityPanel = page(
  buttons(0, {
    resetVersion: '公告未读',
    readVersion: '公告已读',
    act2Reset: '重置活动2',
    act2AddCnts: '活动2加次数',
    act3Reset: '重置活动3',
    act12Reset: '重置活动12',
    act15Reset: '重置活动15',
    atTaskReset: '重置试炼',
  }),
  rows(128, ['act12SetWinCnt', '活动12胜场', '0'], ['act15SetWinCnt', '活动15胜场', '两个数的列表'], ['atFinish', '完成试炼', '任务id']),
)

/**
 * One line of buttons ends at 56, so the inputs can start at 64; their two lines end at 184.
 */
const UiTestPanel = page(
  buttons(0, { testSetting: '热更设置', openRename: '改名', openTitleSetting: '称号设置' }),
  rows(
    64,
    ['testDanReset', '赛季重置', '不带花括号的字段'],
    ['testDanSettlement', '等级结算', '任意文字'],
    ['testSendGift', '送礼', 'userID'],
    ['complainCom', '举报', '"userID":"10001"'],
    ['testTitleGain', '获得称号', '{"id":1}'],
  ),
  row(
    { y: 200, gap: 24 },
    check('cbDebugOnUI', '界面显示id'),
    check('btnIOSReview', 'iOS审核'),
    check('cbScreenPadding', '模拟刘海'),
    slider('screenPaddingWidth', { max: 120, whole: true }),
  ),
)

const BOX = { w: 590, h: 52 }
const CheckBox = check('', '掉线', BOX)
/**
 * The list does not scroll, so count must cover all its rows: 8 give a height of 416.
 */
const boxes = (name: string, count: number) => list(name, 'CheckBox', { w: BOX.w, h: count * BOX.h, gap: 0, select: 'none', scroll: false })

/**
 * The left list ends at 416 and the right column, with 7 boxes, at 364, so both stay above the
 * inputs at 440.
 */
const ReconnectPanel = page(
  boxes('lstNormal', 8),
  column({ x: 604, gap: 0 }, boxes('lstMidway', 2), boxes('lstReconnect', 4), boxes('lstOther', 1)),
  rows(440, ['skillComp', '施法掉线', '{"skillId":1,"time":0}'], ['musicComp', '音效耗时', '毫秒']),
  buttons(504, { gpsBtn: '定位权限', gpsGetBtn: '所在省份', gpsRefBtn: '开始定位', gpsRemoveBtn: '停止定位' }),
)

const POPUP = { w: 860, h: 520 }
/**
 * The name of the closing button is passed in because the popups differ: exitBtn in two, btnClose
 * in the third. The content comes last and lies above the backing.
 */
const popup = (title: string, exit: string, ...content: Parameters<typeof row>[1][]) =>
  bare(
    POPUP.w,
    POPUP.h,
    {},
    veil('#060A16', 1, { at: 'fill' }),
    panel({ at: 'fill' }),
    text('', title, { style: 'label', x: 28, y: 28, w: 400 }),
    button(exit, '关闭', { ...small, at: 'top-right', x: -16, y: 16, w: 112 }),
    ...content,
  )
/**
 * The list's bottom stays at 424 wherever it starts: from y 144 it is 280 high.
 */
const lines = (name: string, item: string, y: number) => list(name, item, { x: 28, y, w: 800, h: 424 - y, select: 'none' })

/** Its words are a text of their own, which the code writes. */
function labelled(whole: ComponentPiece): ComponentPiece {
  // Renames the direct child called title to label when the component is built, and leaves the
  // other children as they are.
  return {
    ...whole,
    component(...args) {
      const data = whole.component(...args)
      return { ...data, children: data.children.map((child) => (child.name === 'title' ? { ...child, name: 'label' } : child)) }
    },
  }
}

/** The code places the rows, 30 apart, and the button below them. */
const pingPanel = popup(
  '',
  'exitBtn',
  text('', '战斗服延迟', { style: 'label', x: 580, y: 84, w: 252, align: 'right' }),
  button('btn', '发送', { ...small, x: 20, y: 20, w: 200 }),
)
/**
 * At 28 high it fits the 30 that the code keeps between rows.
 */
const InputItemEx = bare(540, 28, {}, text('titleTxt', '', { at: 'left', size: 18, w: 400 }), input('inputTxt', '毫秒', { x: 410, w: 130, h: 28, size: 16 }))

const duanWeiPanel = popup(
  '段位',
  'exitBtn',
  grid(
    { x: 28, y: 96, columns: 2, gap: 12 },
    ask('freeHumanStar', '自由赛五行', '星数'),
    ask('freeGhostStar', '自由赛审判', '星数'),
    ask('5v1HumanStar', '段位五行', '星数'),
    ask('5v1GhostStar', '段位审判', '星数'),
  ),
)

/**
 * x and y are the middle of the words: the box of 80 is moved left by 40 and up by 12. It takes no
 * touches, so it does not get in the way of a drag.
 */
const sector = (name: string, x: number, y: number) => text(name, '未选中', { x: x - 40, y: y - 12, w: 80, size: 18, align: 'center', touch: false })
/** Drawn around its origin, from which drags are measured. */
const testSkill = bare(
  0,
  0,
  {},
  part('', { x: -100, y: -100, w: 200, h: 200 }, well({ at: 'fill' })),
  sector('txt0', 0, 60),
  sector('txt1', -52, -30),
  sector('txt2', 52, -30),
)

/**
 * The check has to keep its text named title, or nothing would be renamed.
 */
const hotPatchHostItem = labelled(check('', '热更', { w: 800, h: 56 }) as ComponentPiece)
const debugSetting = popup(
  '热更设置',
  'btnClose',
  text('curHotPatchServer', '', { size: 20, x: 28, y: 76, w: 800, h: 60 }),
  lines('patchServers', 'hotPatchHostItem', 144),
  check('cbUseTestEntrance', '从选服测试入口进入游戏', { x: 28, y: 436 }),
)

/**
 * The top row fills the page width: 662 + 394 + 120 and two gaps of 12 make 1200. A page shows
 * when the controller is on the page of its name, so the keys below must match those given to
 * named, and the tabs must keep the same order.
 */
const UISkin = screen(
  { controllers: { page: named('comm', 'battle', 'activity', 'ui', 'reconnect') } },
  veil('#060A16', 0.94, { at: 'fill' }),
  row(
    { at: 'top', y: 16, gap: 12 },
    tabs('page', { tabComm: '通用', tabBattle: '战斗', tabActivity: '活动', tabUi: '界面', tabReconnect: '断线' }, { w: 662 }),
    ask('userIdItem', '复制ID', ''),
    button('exitBtn', '关闭', { ...small, w: 120 }),
  ),
  ...Object.entries({ comm: 'CommPanel', battle: 'BattlePanel', activity: 'ActivityPanel', ui: 'UiTestPanel', reconnect: 'ReconnectPanel' }).map(
    ([name, item]) => use(`${name}Page`, item, { at: 'top', y: 104, show: { page: name } }),
  ),
)

// These keys are the names used by ask, the lists and the tabs' pages. The widths given to
// inputRow match those that ask passes, 394 and 1024.
uiPackage('DebugModule', {
  InputItem: inputRow(394),
  InputItemMultiline: inputRow(1024),
  InputItemEx,
  CheckBox,
  hotPatchHostItem,
  BattlePanel: zoomed(BattlePanel),
  ActivityPanel: zoomed(ActivityPanel),
  UiTestPanel: zoomed(UiTestPanel),
  ReconnectPanel: zoomed(ReconnectPanel),
  CommPanel,
  pingPanel,
  duanWeiPanel,
  testSkill,
  debugSetting,
  UISkin,
})
