/** What has just happened, at the top of the screen and in its centre. */
import type { Box } from '../kit/index'
import { fade, glow, holder, icon, loader, part, steps, stone, text, theme } from '../kit/index'
import { ELEMENTS, elementBadge, line, notice, seat, sentence } from '../kit/notices'

const [W, H] = [420, 64]
const DOWN = '#F08A72'
const sign = (id: string, color = 'accent') => icon(id, 36, color, { at: 'left', x: 18 })
const pages = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, i) => from + i)
const banner = loader('bgLoader', { w: W, h: H })

const ghostUseCom = notice(
  W,
  H,
  {},
  sign('ghost', theme.camp.ghost),
  line('', '审判者使用了', 84, 150),
  part('mcComp', { x: 236, w: 170, h: H }, line('nameTxt', '', 0, 170, { color: 'accent' })),
)

const goingOut = (seconds: number) =>
  steps({
    cross: [
      [0, { alpha: 0, scale: 2 }],
      [seconds, { alpha: 1, scale: 1 }],
    ],
  })
const slot = (element: (typeof ELEMENTS)[number]) =>
  part(
    `five${element.id}`,
    { x: 42 * (element.id - 1), w: 38, h: 38, transitions: { t0: goingOut(0.3), t1: goingOut(0.01) } },
    ...elementBadge(element, 38),
    part('cross', { w: 38, h: 38, pivot: [0.5, 0.5], alpha: 0 }, stone(38, theme.night[0], { alpha: 0.7 }), icon('cancel', 38, theme.state.down)),
  )
const outWhoCom = notice(
  W,
  H,
  {},
  sign('out', DOWN),
  line('', '有人被淘汰', 64, 126, { color: 'danger' }),
  part('content', { x: 198, y: 13 }, ...ELEMENTS.map(slot)),
)

const bannerFade = (from: number, to: number) =>
  steps({
    bgLoader: [
      [0, { alpha: from }],
      [0.2, { alpha: to }],
    ],
  })
const leaveWithBanner = steps(
  {
    '': [
      [0, { alpha: 1 }],
      [0.25, { alpha: 0 }],
    ],
  },
  { hideBg: 0 },
)
const killWhoComp = notice(
  W,
  H,
  { controllers: { c1: ['counted', 'plain'] }, transitions: { t1: leaveWithBanner, bgShow: bannerFade(0, 1), bgHide: bannerFade(1, 0) } },
  banner,
  sign('attack', DOWN),
  ...seat('txtIndex', 76, DOWN),
  line('', '号被击倒', 122, 110),
  line('', '累计击倒', 272, 80, { size: 18, color: 'dim', show: { c1: 'counted' } }),
  part('lblKillCnt', { as: 'label', x: 352, w: 48, h: H, show: { c1: 'counted' } }, line('title', '', 0, 48, { size: 28, color: 'danger' })),
)

const whoRescuedUI = notice(
  W,
  H,
  {},
  sign('relight'),
  ...seat('indexTxt0', 104),
  line('', '号救起了', 150, 104),
  ...seat('indexTxt1', 256),
  line('', '号', 302, 30),
)

/** Five coffers with three openings each. */
const MOST_OPENINGS = 15
const again = { size: 18, color: 'accent', show: { openCnt: pages(2, MOST_OPENINGS) } }
const first = { size: 18, color: 'good', show: { openCnt: 0 } }
const WhoOpenUI = notice(
  W,
  H,
  {},
  part(
    'bgCom',
    { w: W, h: H, controllers: { openCnt: MOST_OPENINGS + 1 } },
    banner,
    line('', '开启了玄关', 72, 126),
    line('', '首开加速', 202, 74, first),
    line('txtBuff', '', 274, 26, { ...first, align: 'right' }),
    line('', '%', 300, 20, first),
    line('', '个人第', 204, 56, again),
    line('txtCombo', '', 260, 28, { ...again, size: 22, align: 'center' }),
    line('', '次', 288, 20, again),
  ),
  part('avatarComp', { x: 16, w: 48, h: H, controllers: { c1: 2 } }, holder('box', 48, 48, { y: 8, alpha: 0.5 }), ...seat('numTxt', 4)),
  part(
    'colorComp',
    { x: 324, y: 12, w: 88, h: 40, controllers: { color: 5, step: 4 } },
    ...ELEMENTS.flatMap((element) => elementBadge(element, 40, { show: { color: element.id - 1 } })),
    line('', '', 44, 44, { size: 22, color: 'accent', looks: { step: Object.fromEntries(pages(0, 3).map((step) => [step, { text: `${step}/3` }])) } }),
  ),
)

const HumanOpenSpeedUp = notice(
  W,
  H,
  {},
  sign('unlock', 'good'),
  line('', '五行者开玄关变快了', 68, 224),
  part(
    'valueCom',
    { x: 296, y: 19, w: 108, h: 26, controllers: { value: 4 } },
    ...pages(0, 3).map((i) => icon('exp', 26, 'good', { x: 27 * i, show: { value: pages(i, 3) } })),
  ),
)

const BattleHintComp = notice(
  W,
  H,
  { controllers: { typeC: 7 } },
  glow(110, { at: 'left', h: H, show: { typeC: [4, 5, 6] } }),
  line('txtIndex', '', 18, 48, { color: 'accent' }),
  icon('like', 28, 'accent', { at: 'left', x: 68, show: { typeC: [0, 1, 3, 4, 6] } }),
  icon('charm', 28, DOWN, { at: 'left', x: 68, show: { typeC: [2, 5] } }),
  line('msgTxt', '', 104, 300, { size: 22 }),
)

const RemainTimePromptComp = notice(
  W,
  H,
  {},
  sign('time'),
  line('', '对局还剩', 120, 100),
  part('txt', { as: 'label', x: 220, w: 48, h: H }, line('title', '', 0, 48, { size: 30, h: 48, color: 'accent', align: 'center' })),
  line('', '分钟', 270, 56),
)

const party = (name: string, x: number, color: string) =>
  part(name, { x, w: 150, h: H, controllers: { c1: 2 } }, line('nameTxt', '', 0, 150, { size: 22, color, align: 'center' }))
const duel = (winner: string): Box =>
  notice(
    W,
    H,
    {},
    party('killerComp', 14, winner),
    part(
      'outType',
      { x: 168, w: 84, h: H, controllers: { c1: ['out', 'down'] } },
      line('', '淘汰了', 0, 84, { color: 'accent', align: 'center', looks: { c1: { down: { text: '击倒了' } } } }),
    ),
    party('outComp', 256, 'main'),
  )

const feat = (id: string, title: string, words: string) =>
  notice(
    W,
    104,
    { transitions: { t1: fade(1, 0, 0.3) } },
    glow(104, { at: 'left', x: 4 }),
    icon(id, 64, undefined, { at: 'left', x: 24 }),
    text('', title, { style: 'dialog', x: 112, y: 12, color: 'accent' }),
    text('', words, { size: 20, x: 112, y: 60 }),
  )

export const items = {
  ghostUseCom,
  outWhoCom,
  killWhoComp,
  whoRescuedUI,
  WhoOpenUI,
  HumanOpenSpeedUp,
  BattleHintComp,
  RemainTimePromptComp,
  myCampKillWhoComp: duel(theme.element.water[1]),
  difCampOutWhoCom: duel(DOWN),
  openThreeUI: feat('cofferOpen', '开关能手', '你已经开启了三次玄关'),
  GhostKillTask: feat('kill', '势不可挡', '审判者接连击倒了五行者'),
  fallUI: sentence(400, 32, {}, 'down', '你倒地了，爬向队友，等待救助'),
}
