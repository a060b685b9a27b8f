/** The tutorials' screens, and the hints that they put on the battle's HUD. Both orders of the camps get the same package. */
import { cofferPointerDrawing } from '#content/skeletons/pointers'
import { skinLooks } from '#content/skinLooks'
import { ELEMENTS, elementBadge } from './kit/elements'
import type { Camp } from './kit/figures'
import { BY_CENTRE, plate } from './kit/hud'
import type { Box } from './kit/index'
import { bare, button, drawing, fade, figure, holder, icon, loop, row, scenery, screen, steps, text, theme, uiPackage, use, veil } from './kit/index'
import { comeIn, line, notice } from './kit/notices'
import { appear, stage } from './kit/results'
import { buttonFaces, disabledLabel } from './kit/surfaces'
import { ACTIONS, backdrop, captioned, elementOrder, finger, poster, sequence, stagePart, wave } from './kit/teaching'

// --- hints

/** A hand whose fingertip is at the place where it is put. */
const hand = bare(0, 0, { opaque: false }, use('finger', 'commui/FingerTip', { touch: false }))

/**
 * The hand appears within 0.3 seconds, moves 90 to the right until 1.1 and has faded by 1.5. It is
 * invisible at both ends, so the jump back to x 0 is not seen when the loop starts again.
 */
const dragging = steps({
  finger: [
    [0, { x: 0, alpha: 0 }],
    [0.3, { x: 0, alpha: 1 }],
    [1.1, { x: 90, alpha: 1, ease: 'sineInOut' }],
    [1.5, { x: 90, alpha: 0 }],
  ],
})
/**
 * The track is called "finger" like the child that it moves. With "drag" in auto the loop runs
 * without being started by code.
 */
const StickHand = bare(0, 0, { opaque: false, transitions: { drag: loop(dragging) }, auto: ['drag'] }, use('finger', 'commui/FingerTip', { touch: false }))

/** As wide as the longest sentence. In the middle of the screen it ends before the notices at the right. */
const words = bare(
  526,
  44,
  { ...BY_CENTRE, opaque: false, transitions: { t0: comeIn() } },
  plate({ w: 526, h: 44 }),
  icon('lamp', 32, undefined, { at: 'left', x: 12 }),
  text('txt', '', { style: 'label', size: 22, at: 'left', x: 44, w: 474, h: 36, align: 'center' }),
)

// --- pages

const CENTRED = { at: 'top', w: 1000, align: 'center' } as const
/**
 * Raised by 40 from the middle to leave room for the explanation, which begins at y 478.
 */
const ILLUSTRATION = { at: 'center', y: -40 } as const

/**
 * Returns loose boxes, not a part, so that one lesson can be set into different kinds of page. The
 * text ends at y 562, above both the button at 596 and the hint at 620. Several lessons appear on
 * more than one page, and a change of wording reaches all of them.
 */
const lesson = (title: string, lines: string, ...illustration: Box[]) => [
  text('', title, { ...CENTRED, style: 'title', size: 44, color: 'accent', y: 96 }),
  ...illustration,
  text('', lines, { ...CENTRED, size: 26, y: 478, h: 84, outline: true }),
]

const overBattle = backdrop('img', 0.9)
/**
 * The scenery has to come first, as the backdrop is laid over it. Pages on this ground do not
 * count on a battle being visible behind them.
 */
const overNothing = [scenery(3, { pool: [640, 440, 420] }), ...backdrop('img', 0.45)]
/**
 * Defines the entrance but does not start it. Only startMc adds auto; on the other pages "t0" has
 * to be played from outside.
 */
const arriving = { transitions: { t0: steps({ '': appear(0, 0.4) }) } }

/** As wide as "点击任意地方继续": the seconds that follow get a line of their own. */
const goOn = text('numTxt', '', { ...CENTRED, w: 180, y: 620, h: 68, outline: true })

/** A page that the player leaves by a tap anywhere. */
function page(ground: Box[], boxes: Box[]): Box {
  // The part takes no touches, so a tap on the words or pictures is not caught there. The hint
  // lies inside "mc" and therefore arrives together with the lesson.
  return screen({}, ...ground, stagePart('mc', { ...arriving, touch: false }, ...boxes, goOn))
}

/**
 * Shared by the button and by the finger or wave that points at it, so they move together. With
 * 520 + 240 / 2 = 640 the button is centred on a screen 1280 wide.
 */
const GO_ON = { x: 520, y: 596, w: 240 }

/** The button's title is a countdown, so its words are a text on top of it. */
function pageWithButton(ground: Box[], boxes: Box[]): Box {
  // The words are not the button's own title, so they must follow its "disabled" page themselves;
  // otherwise they would keep the bright colour on a disabled button.
  const ink = { color: buttonFaces.primary.label, looks: { button: { disabled: { color: disabledLabel } } } }
  // It carries the name "title" so that a title set on the button lands here, in the narrow space
  // at the right, and leaves the words in the middle alone.
  const count = text('title', '', { style: 'number', at: 'right', x: -24, w: 30, ...ink })
  const label = text('', '知道了', { style: 'heading', at: 'center', w: 120, align: 'center', ...ink })
  // The finger stands beside "mc", not in it, so the entrance of the lesson does not move it.
  return screen(
    {},
    ...ground,
    stagePart('mc', arriving, ...boxes, button('btn', '', { ...GO_ON, style: 'primary', parts: [count, label] }), finger('handMc', GO_ON)),
  )
}

/** A page whose button can be pressed at once. */
function quickPage(boxes: Box[]): Box {
  // This button has an ordinary title and no countdown. The boxes stand on a plain stage without
  // the name "mc" or a "t0", so there is no entrance to play.
  return screen({}, ...overBattle, stage(...boxes, button('btn', '知道了', { ...GO_ON, style: 'primary' }), wave('waveMc', { ...GO_ON, optional: true })))
}

/** Five lanterns, and beside each the badge of its element, which alone tells it. */
const five = ELEMENTS.flatMap((element, i) => {
  // The lanterns stand at 260, 450, 640, 830 and 1020, which is symmetrical about the middle of
  // the screen.
  const x = 260 + 190 * i
  // The skins are matched to ELEMENTS by position, so both lists need the same order and length.
  // The badge is itself several boxes, hence the flatMap and the spread.
  return [figure(skinLooks[[10201, 10601, 10901, 10101, 10501][i]], 0.8, { x, y: 430 }), ...elementBadge(element, 44, { x: x + 34, y: 394 })]
})
/**
 * Made once for the two lessons that explain the order of executions, so both show the same
 * picture.
 */
const order = elementOrder(ILLUSTRATION, 104)

const story = lesson('萤谷的夜', '金、木、水、火、土，五盏灯被困在镇上，你是其中的一盏。\n躲开审判者，和同伴一起打开玄关，就能等到天亮。', ...five)
const coffers = lesson(
  '开满三座玄关就获胜',
  '一把钥匙能把同色的玄关开启一次，三次开满。五座玄关，开满三座就赢。\n开玄关时，审判者看得见它在哪里，除非它和你的五行同色。',
  sequence(ILLUSTRATION, captioned('search', '找钥匙'), captioned('key', '对颜色'), captioned('coffer', '开玄关')),
)
const rescues = lesson(
  '倒地不等于淘汰',
  '审判者按金、木、水、火、土的顺序处决倒地的人，没轮到的，前两次都能救起。\n你的五行自己看不见：轮到它时，第一次倒地就可能淘汰。',
  order,
)
const judging = lesson('按顺序处决', '击倒五行者，就能看出他的五行。\n只有轮到的那一个才能处决，其余的要击倒三次才会淘汰。', order)
const stalking = lesson(
  '悄悄靠近',
  '潜行时五行者看不见你，也听不到心跳。\n一出手就会现身，所以先靠近，再攻击。',
  sequence(ILLUSTRATION, captioned('unseen', '潜行'), captioned('track', '靠近'), captioned('attack', '出手')),
)
const goal = lesson(
  '守住玄关',
  '五行者开满三座玄关就会逃出小镇。\n让他们全部倒地或淘汰，或者守到时间用完，你就赢了。',
  sequence(ILLUSTRATION, captioned('track', '追踪'), captioned('attack', '击倒'), captioned('kill', '淘汰')),
)
/**
 * The pointer is drawn around its own origin. Moving that to 54, 70 centres it across the square
 * of 108 and sets it 16 below the middle.
 */
const cofferArrow = drawing(108, 108, `<g transform="translate(54 70)">${cofferPointerDrawing}</g>`)
/**
 * A caption can go under a drawing as well as under a named sign, which lets the arrow stand
 * beside the coffer here.
 */
const openers = lesson(
  '谁在开玄关',
  '有人开启玄关时，箭头会告诉你在哪里。\n只有开自己同色玄关的人，开成之前不会暴露位置。',
  row({ ...ILLUSTRATION, gap: 40 }, captioned('coffer', '玄关亮了'), captioned(cofferArrow, '跟着箭头')),
)

const greeting = lesson('今夜，你是审判者', '五盏灯想趁夜逃出萤谷。\n提起你的鬼火，去把他们找出来。', figure(skinLooks[30101], 0.9, { x: 620, y: 450 }))

// --- the ends of the lessons

const LEARNED: Record<Camp, string> = {
  hero: '找钥匙、开玄关、救同伴，你都学会了。',
  ghost: '追踪、击倒、按顺序处决，你都学会了。',
}
/** After the second lesson the player has played a match already, on the other side. */
const INVITATIONS = {
  first: { words: '接下来是一场真正的对局，\n对手也是新来的，放心去吧。', enter: '开始第一局' },
  second: { words: '接下来就用这一边的身份，\n打一场真正的对局吧。', enter: '开始对局' },
}

/**
 * The praise depends on the camp, the invitation on whether this was the first or second lesson.
 * The two are independent because either camp may come first, and all four combinations are used
 * below.
 */
function praise(camp: Camp, lesson: keyof typeof INVITATIONS): Box[] {
  // In here "lesson" is the key and "words" the sentence; they hide the function and the box of
  // the same names above.
  const { words, enter } = INVITATIONS[lesson]
  return [...poster(camp, '出师了！', `${LEARNED[camp]}\n${words}`), button('btn', enter, { ...ACTIONS.only, style: 'primary' })]
}

/**
 * Differs from plainEnding in what code can address: the part is "ui" and the finger "handUI"
 * instead of "mc" and "handMc", and there are a wave and a fade at the end. The finger has a stage
 * of its own after the part, so it is drawn over the button.
 */
function ending(camp: Camp, lesson: keyof typeof INVITATIONS): Box {
  const ui = stagePart('ui', {}, ...praise(camp, lesson), wave('waveMc', ACTIONS.only))
  return screen({ transitions: { hide: fade(1, 0) } }, ...backdrop('img'), ui, stage(finger('handUI', ACTIONS.only)))
}

function plainEnding(camp: Camp, lesson: keyof typeof INVITATIONS): Box {
  // Button and finger both take ACTIONS.only, so the fingertip stays on the button if that place
  // changes.
  return screen({}, ...backdrop('img'), stagePart('mc', {}, ...praise(camp, lesson)), stage(finger('handMc', ACTIONS.only)))
}

/**
 * The keys become the names of the buttons and the values their titles. Their order here is the
 * order in the row.
 */
const forTesters = Object.entries({ btn: '跳过引导', autoBtn: '自动引导', ghostFirstBtn: '先玩审判者' })

/**
 * "box" fills the whole screen for the film. The buttons at both corners share the height 52 and
 * the offset -4, so they form one strip along the bottom edge.
 */
const videoUI = screen(
  {},
  veil(theme.night[0], 1),
  holder('box', 1280, 720),
  // A film covers what is drawn, so it stands above this button.
  row({ at: 'bottom-left', x: 24, y: -4 }, ...forTesters.map(([name, title]) => button(name, title, { h: 52, size: 22 }))),
  button('jumpBtn', '跳过', { at: 'bottom-right', x: -24, y: -4, w: 140, h: 52, size: 22, icon: 'skip' }),
)

/**
 * The keys are the names under which the components are found, so they stay even where the content
 * differs from what they suggest: HumanEndUI1 shows the lesson about rescues. Names that share a
 * box, such as the three hands or the five text plates, change together.
 */
const items = {
  HandWaveCom: hand,
  HandCom: hand,
  HandComEx: hand,
  StickHand,
  videoUI,
  CommTxtCom1: words,
  CommTxtCom2: words,
  CommTxtCom10: words,
  CommTxtCom11: words,
  CommTxtCom12: words,
  FllowTxtCom4: screen({}, ...backdrop('img', 0.2)),
  getItem: notice(
    260,
    56,
    { opaque: false },
    icon('key', 30, theme.element.wood[1], { at: 'left', x: 14 }),
    line('', '获得木钥匙', 50, 196, { align: 'center' }),
  ),
  MaskUI: screen({}, veil(theme.veil[0], 0.6), wave('waveMc', {})),
  ghostSkinComp: screen({ opaque: false }, button('btn', '跳过教学', { at: 'top-right', x: -24, y: 168, w: 160, h: 52 })),
  FiveMc1: page(overNothing, story),
  FiveMc2: page(overBattle, coffers),
  FiveMc3: page(overBattle, rescues),
  HumanEndUI1: pageWithButton(overBattle, rescues),
  startMc: screen(
    {},
    ...overNothing,
    stagePart('ui', { ...arriving, auto: ['t0'], touch: false }, ...greeting, text('', '点击任意地方继续', { ...CENTRED, y: 620 })),
  ),
  cofferInfoUI: pageWithButton(overNothing, goal),
  GhostMc1: page(overBattle, judging),
  outFiveComp: page(overBattle, judging),
  GhostMc2: page(overBattle, stalking),
  shitongUI: page(overBattle, stalking),
  cofferAoYiUI: page(overBattle, openers),
  whoOpenCofferUI: quickPage(openers),
  GhostEndUI1: pageWithButton(overBattle, judging),
  GhostEndUI2: quickPage(goal),
  FiveMc5: ending('hero', 'first'),
  ghostGuideEndComp: ending('ghost', 'second'),
  HumanEndUI2: plainEnding('hero', 'second'),
  GhostEndUI3: plainEnding('ghost', 'first'),
}

// The second folder receives the same book, so both copies have equal items and the same package
// id.
uiPackage('guide', items, { alsoIn: ['fui1'] })
