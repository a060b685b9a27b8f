/** One panel for each kind of room. They lie under the window's buttons and leave those places free. */
import type { Box, Part, Place } from '../kit/index'
import {
  button,
  column,
  dialog,
  glow,
  holder,
  icon,
  iconButton,
  list,
  loop,
  panel,
  part,
  pulse,
  redDot,
  row,
  rule,
  screen,
  slip,
  text,
  use,
} from '../kit/index'
import { figureHolders } from './seats'

/**
 * Start, ready and cancel all use this place. At a width of 1280 it begins at 948, while foot
 * place 4 ends at 24 + 720 + 168 = 912, so a sixth button in that row would run into it.
 */
const START = { at: 'bottom-right', x: -24, y: -20, w: 308, h: 88, style: 'primary' } as const
/**
 * Shared with the window's own rule button, so the button stands in the same spot whichever of the
 * two draws it.
 */
export const RULE_PLACE = { at: 'top-right', x: -252, y: 16 } as const
/** Places in the lowest row of buttons. */
export const footPlace = (i: number) => ({ at: 'bottom-left', x: 24 + i * 180, y: -20, w: 168 }) as const

/**
 * A function, unlike the two constants below, because team passes a condition for showing it and
 * solo passes none.
 */
const changeRole = (show?: Place['show']) => button('btnChangeRole', '换角色', { ...footPlace(0), icon: 'role', controllers: { roleTypeC: 2 }, show })
/**
 * Takes the second foot place, so a panel with this button can't have another one there. It is
 * built once and handed to several panels.
 */
const convene = button('btnConvene', '召集', { ...footPlace(1), icon: 'call' })
/**
 * Name and x can differ because the custom room has its map selector in the usual place.
 */
const rules = (name = 'ruleBtn', x: number = RULE_PLACE.x) => iconButton(name, 'story', '', { ...RULE_PLACE, x })
/**
 * Shares its foot place with the invite button of CustomUI, so a panel can hold only one of them.
 */
const story = button('btnBgStory', '背景', { ...footPlace(2), icon: 'agreement' })

/** Above the great button, for the owner, for who isn't ready, and for who is. */
const WHAT_IS_MISSING = ['人不齐也能出发，队友要先点灯', '点亮你的灯，告诉队友准备好了', '等房主开始下一场']

/** `starts`, `readies`: further conditions for showing the start button, and what only those in a seat can do. */
function team({ controllers, starts, readies }: { controllers?: Part['controllers']; starts?: Place['show']; readies?: Place['show'] }, ...boxes: Box[]): Box {
  // The line of chat boxes above the foot buttons: input from 24, send button from 436 to 552,
  // speech from 564 to 628. The window's message button follows at 640.
  const chat = { at: 'bottom-left', y: -104 } as const
  // Page 0 of c1 belongs to the owner, 1 to a member who isn't ready, 2 to one who is. The index
  // of a hint in WHAT_IS_MISSING is its page, and the three large buttons share one place because
  // only one page is active. Page 0 also obeys `starts`, the others `readies`. A key c1 or handC
  // in `controllers` would replace the one here. The hand lies over the start button and takes no
  // touches, so the tap still arrives.
  return screen(
    { controllers: { c1: 3, handC: 2, ...controllers } },
    use('inputTxt', 'ChatInput', { ...chat, x: 24 }),
    button('sendBtn', '发送', { ...chat, x: 436, w: 116 }),
    iconButton('speechToTextBtn', 'voice', '', { ...chat, x: 564 }),
    changeRole(readies),
    ...WHAT_IS_MISSING.map((words, c1) =>
      text('', words, { size: 20, color: 'dim', at: 'bottom-right', x: -24, y: -122, w: 308, align: 'center', show: { c1, ...(c1 ? readies : starts) } }),
    ),
    button('startBtn', '开始游戏', { ...START, icon: 'ready', show: { c1: 0, ...starts } }),
    button('prepareBtn', '点灯准备', { ...START, icon: 'ready', show: { c1: 1, ...readies } }),
    button('cancleBtn', '取消准备', { ...START, style: 'plain', show: { c1: 2, ...readies } }),
    part(
      'hand',
      {
        at: 'bottom-right',
        x: -16,
        y: -4,
        w: 56,
        h: 56,
        touch: false,
        show: { handC: 1, ...starts },
        pivot: [0.5, 0.5],
        transitions: { t0: loop(pulse()) },
        auto: ['t0'],
      },
      icon('use', 52, '#FFFFFF > #FBF0D8'),
    ),
    ...boxes,
  )
}

/**
 * Spreads the seats evenly around the middle: five at a pitch of 250 stand at -500, -250, 0, 250
 * and 500. With six at 208 no seat is in the middle, and the inner two are at -104 and 104. Names
 * count from item1.
 */
const seatRow = (item: string, count: number, pitch: number) =>
  Array.from({ length: count }, (_, i) => use(`item${i + 1}`, item, { at: 'center', x: (i - (count - 1) / 2) * pitch, y: -40 }))

/** The moon between two figures holds the names of their roles and their titles. */
const duo = [
  row({ live: true, at: 'center', y: -180, gap: 36 }, holder('titleIcon1', 60, 60), holder('titleIcon2', 60, 60)),
  text('txtTwoName', '', { style: 'title', size: 46, color: '#232C58', at: 'center', y: -106, w: 290, align: 'center' }),
  ...[-1, 1].map((side, i) => use(`dbItem${i + 1}`, 'DuoFigure', { at: 'center', x: side * 324, y: -140 })),
  ...[-1, 1].map((side, i) => use(`item${i + 1}`, 'DuoItemBox', { at: 'center', x: side * 324, y: 120 })),
]

/**
 * `camp` is not only printed: the text 审判者 also adds the hidden txtName. Whoever rewords it has to
 * change the comparison and the call for GhostUI together.
 */
function solo(camp: string, sentence: string, ...boxes: Box[]): Box {
  // With a single player there is nobody to wait for, so the start button has no conditions and
  // the chat line is left out. The figure's box reaches from -480 to 40 around the middle and the
  // panel from 120 to 560, so they stay apart.
  return screen(
    {},
    part(
      '',
      { at: 'center', x: -220, y: -10, w: 520, h: 520, opaque: false },
      glow(520, { alpha: 0.22 }, '#8FA7F8'),
      ...figureHolders(1.5, 240, 490, { still: 'imgBox', moving: 'dbBox' }),
    ),
    panel({ at: 'center', x: 340, y: -40, w: 440, h: 340 }),
    part(
      'nameBox',
      { at: 'center', x: 340, y: -124, w: 376, h: 120 },
      holder('box', 200, 48, { x: -6, scale: 1.2 }),
      holder('titleIcon', 64, 64, { at: 'top-right' }),
      ...(camp === '审判者' ? [text('txtName', '', { hidden: true })] : []),
      text('', `${camp} · ${sentence}`, { size: 20, color: 'dim', y: 72, w: 376 }),
    ),
    rule(376, { at: 'center', x: 340, y: -62, alpha: 0.4 }),
    part(
      'userCom',
      { at: 'center', x: 340, y: 36, w: 376, h: 144 },
      holder('userBox', 76, 76),
      text('nameTxt', '', { style: 'label', size: 24, x: 92, y: 4, w: 280 }),
      holder('noblePos', 62, 49, { x: 84, y: 34, touch: false, optional: true }),
      holder('starComp', 260, 48, { x: -2, y: 98, scale: 0.8 }),
    ),
    use('item', 'RoomItemIcon', { at: 'center', x: 504, y: 84 }),
    changeRole(),
    button('startBtn', '开始游戏', { ...START, icon: 'ready' }),
    ...boxes,
  )
}

/**
 * Object.entries goes through whole-number keys in ascending order, so the buttons are made as
 * map0, map1, map4 and map8, whatever the order written here. The key becomes part of the button's
 * name.
 */
const MAPS = { 4: '夜猎长街', 1: '萤谷小镇', 8: '灯会夜市', 0: '随机地图' }
/**
 * The position gives the name: the first level is btnDegree1, the fourth btnDegree4. Four buttons
 * of 48 with gaps of 5 take 207 of the slip's 232, so a fifth would need a higher slip.
 */
const LEVELS = ['简单', '中等', '困难', '修罗']
/**
 * Stands in the chat line and starts with the text 0. A part that shows by a controller needs that
 * controller passed along, as btnApply does with isRedC for its red dot.
 */
const counter = (name: string, sign: string, x: number, controllers: Part['controllers'], ...parts: Box[]) =>
  button(name, '0', { at: 'bottom-left', x, y: -104, w: 100, icon: sign, controllers, parts })

/**
 * On page 0 of showC a member can do everything; on page 1 the start button remains possible, but
 * readying, changing role and going to watch are hidden. Page 2 puts btnAudience in the place of
 * the start button, which `starts` excludes there. The map selector covers 904 to 1100 at a width
 * of 1280, so the rule button moves to -100, a place that is free because the window hides its
 * voice buttons on this page.
 */
const CustomUI = team(
  { controllers: { showC: 3 }, starts: { showC: [0, 1] }, readies: { showC: 0 } },
  ...seatRow('RoomCustomItemBox', 6, 208),
  rules('btnRule', -100),
  button('btnInvite', '邀请', { ...footPlace(2), icon: 'invite' }),
  button('btnLook', '去旁观', { ...footPlace(3), icon: 'spectator', show: { showC: 0 } }),
  button('btnCommentator', '当解说', { ...footPlace(4), icon: 'commentator' }),
  counter('btnPer', 'spectator', 716, { c1: 2 }),
  counter('btnApply', 'commentator', 828, { isRedC: 2 }, redDot({ at: 'top-right', x: 6, y: -6, show: { isRedC: 1 } })),
  button('btnAudience', '', {
    ...START,
    style: 'plain',
    show: { showC: 2 },
    controllers: { isGrayC: 3 },
    parts: [
      text('', '观战', { style: 'heading', size: 34, at: 'center', w: 200, align: 'center', show: { isGrayC: 0 } }),
      text('', '等待开局', { style: 'heading', size: 30, color: 'dim', at: 'center', w: 200, align: 'center', show: { isGrayC: 1 } }),
      text('title', '', { style: 'number', color: 'accent', at: 'left', x: 44, w: 70, align: 'right', show: { isGrayC: 2 } }),
      text('', '秒后可观战', { style: 'heading', at: 'left', x: 122, w: 160, show: { isGrayC: 2 } }),
    ],
  }),
  use('mapCom', 'CustomMapItem', { at: 'top-right', x: -180, y: 20 }),
  use('robotLevelCom', 'CustomRobotLevelCom'),
)

/**
 * The keys are the names that the room window loads and that `use` asks for above, so they can't
 * be renamed alone. HuntingUI and BattlegroundUI share the same pair of figures and differ by the
 * story button. HumanUI gets no rule button of its own, since the window shows one on that page,
 * and neither does GhostUI.
 */
export const panelItems = {
  CustomMapItem: part(
    '',
    { w: 196, h: 264, opaque: false, controllers: { open: 2 } },
    // The other maps come out below the chosen one, 66 units apart.
    slip({ x: -14, y: 60, w: 224, h: 204, show: { open: 1 } }),
    ...Object.entries(MAPS).map(([id, name]) => button(`map${id}`, name, { w: 196, h: 56, icon: 'map' })),
  ),
  CustomRobotLevelCom: part(
    '',
    { w: 168, h: 232 },
    slip({ w: 168, h: 232 }),
    column({ x: 14, y: 12, gap: 5 }, ...LEVELS.map((name, i) => button(`btnDegree${i + 1}`, name, { w: 140, h: 48 }))),
  ),
  CustomSelectCampWin: dialog(
    '选择旁观的阵营',
    { w: 600, h: 344, icon: 'spectator', close: false },
    button('btnHuman', '五行者', { x: 56, y: 136, w: 232, icon: 'human' }),
    button('btnGhost', '审判者', { x: 312, y: 136, w: 232, icon: 'ghost' }),
    button('btnClose', '再想想', { style: 'link', at: 'bottom', y: -48 }),
  ),
  HumanUI: team({}, ...seatRow('RoomItemBox', 5, 250), convene),
  GhostUI: solo('审判者', '独自一人，熄灭五盏灯'),
  BattlegroundUI: team({}, ...duo, convene, story, rules()),
  BattlegroundTwoUI: team(
    {},
    list('roomItemList', 'RoomItemBox', { at: 'center', y: -40, w: 1232, h: 424, axis: 'x', gap: 18, align: 'center', scroll: false }),
    story,
    rules(),
  ),
  BattlegroundSingleUI: solo('五行者', '留到最后的灯才算赢', story, rules()),
  CustomUI,
  HuntingUI: team({}, ...duo, convene, rules()),
}
