/*
 * Builds the two endings of a match, a plain one and one that also presents the best player. Both
 * take the headline from result, which places it in the middle or to the left, and both share the
 * controllers "c1" for the winner and "teams" for games without two sides. The timelines bring the
 * parts in and end with a cover over the screen. In the plain ending that follows by itself, while
 * the other has a separate transition for it.
 */
import { area, bare, brush, glow, holder, loader, page, part, pill, screen, steps, tag, text, theme, uiPackage, use, veil } from './kit/index'
import type { Steps } from './kit/motion'
import { appear, MIDDLE, MVP_AVATAR, mvpCard, stamp } from './kit/results'

/**
 * The pivot in the middle keeps the rays centred on the headline if the transition scales or turns
 * them.
 */
const Rays = bare(760, 760, { opaque: false, pivot: MIDDLE, transitions: { t0: steps({ '': stamp(0) }) } }, glow(760, { alpha: 0.28 }))

/** By page of "c1", where two sides have played. */
const RESULTS = [
  ['五行者获胜', '灯火不灭，长夜将明', '#3A141C'],
  ['审判者获胜', '灯尽巷深，长夜未明', '#1B2350'],
]

/**
 * The x is an offset from the middle: 0 for the plain ending, -270 to make room for the card. With
 * teams at 0 the title and sentence go by c1, where page 2 has neither; with teams at 1 one
 * neutral title shows whatever c1 says.
 */
function result(x: number) {
  const line = (sentence: string, show: Record<string, number>) =>
    text('', sentence, { style: 'heading', color: 'accent', at: 'center', x, y: 56, w: 560, align: 'center', touch: false, show })
  // The loader finds the rays by the name "Rays", under which they are registered at the end.
  return [
    veil(...theme.veilReward),
    area('shadow', { at: 'fill' }),
    loader('gameoverCom', { at: 'center', x, y: -30, w: 760, h: 760, url: 'Rays', touch: false }),
    ...RESULTS.flatMap(([title, sentence, edge], c1) => [
      brush(title, 110, { at: 'center', x, y: -50, touch: false, show: { c1, teams: 0 } }, edge),
      line(sentence, { c1, teams: 0 }),
    ]),
    brush('比赛结束', 110, { at: 'center', x, y: -50, touch: false, show: { teams: 1 } }),
  ]
}

/** Comes over everything at the end, because the town would flash up before the next screen. */
const cover = part('cover', { at: 'fill', w: 1280, h: 720, touch: false, hidden: true }, page())
/**
 * Puts the cover away at the start of t0, so that a second run does not begin behind the one left
 * by the first.
 */
const uncovered: Steps = [[0, { visible: false }]]
/**
 * Turns the cover visible at alpha 0 first and then fades it in for a quarter of a second; without
 * the first step it would flash up at full strength. With 2.4 it is complete at 2.65.
 */
const covering = (at: number): Steps => [
  [at, { visible: true, alpha: 0 }],
  [at + 0.25, { alpha: 1 }],
]

const controllers = { c1: 3, teams: 2 }
const Gameover = screen({ controllers, transitions: { t0: steps({ '': appear(0), cover: [...uncovered, ...covering(2.4)] }) } }, ...result(0), cover)

/**
 * The keys of labels are pages of roleType. Object.entries hands them over as strings, hence the
 * Number, since a string could be taken for the name of a page. The value is one text for both
 * pages, and only the caption changes.
 */
const counter = (name: string, x: number, labels: Record<number, string>) => [
  ...Object.entries(labels).map(([page, label]) => text('', label, { style: 'label', color: 'dim', x, y: 496, show: { roleType: Number(page) } })),
  text(name, '', { style: 'number', size: 34, color: 'accent', x: x + 96, y: 486, w: 70, show: { roleType: [1, 2] } }),
]

/**
 * Pages 1 and 2 of roleType have two counters each, page 3 has the single one of killCom, and
 * pages 0 and 4 have none. The icon box is shrunk from 112 to 48 wide, which makes its height
 * about 38.
 */
const MvpCard = mvpCard(
  { roleType: 5 },
  [part('avatarBox', MVP_AVATAR), part('vipCom', { x: 60, y: 376, opaque: false }, holder('iconBox', 112, 88, { scale: 48 / 112 }))],
  tag('', '全场最佳', 'time', { x: 174, y: 362, show: { roleType: [1, 2] } }),
  ...counter('txtData1', 36, { 1: '开启玄关', 2: '淘汰对手' }),
  ...counter('txtData2', 236, { 1: '救起队友', 2: '击倒对手' }),
  part(
    'killCom',
    { x: 130, y: 486, opaque: false, show: { roleType: 3 } },
    text('', '击倒对手', { style: 'label', color: 'dim', y: 10 }),
    text('numTxt', '', { style: 'number', size: 34, color: 'accent', x: 96, w: 70 }),
  ),
)

/** The first is for winners, and for all others about whom the server gives no reason. */
const WAYS_OUT = ['本局战斗结束', '被对手淘汰', '没有等到救援', '离开了比赛']

/**
 * In t0 the card fades in from 0.4 to 0.8 while its x runs from 60 to 0, and the hint follows at
 * 1.2. The cover has its own transition t1, so the result stays until that is played. The bar for
 * the rank starts at 1280 - 710 - 400 = 170, and its middle, 370, is that of the headline, 640 -
 * 270.
 */
const GameoverWithMvp = screen(
  {
    controllers,
    transitions: {
      t0: steps({ '': appear(0), mvpCom: [...appear(0.4, 0.4), [0.4, { x: 60 }], [0.8, { x: 0 }]], hint: appear(1.2), cover: uncovered }, { voice: 0.8 }),
      t1: steps({ cover: covering(0) }),
    },
  },
  ...result(-270),
  part(
    'battleGroundComp',
    // On wider screens the client moves it back to the middle of its half.
    { at: 'right', x: -710, y: 90, w: 400, h: 64, touch: false, controllers: { c1: 2, outType: WAYS_OUT.length } },
    pill({ w: 400, h: 64, solid: true }),
    text('', '名次', { style: 'label', color: 'dim', x: 36, y: 18, show: { c1: 1 } }),
    text('rankNumTxt', '', { style: 'number', size: 36, color: 'accent', x: 90, y: 8, w: 70, show: { c1: 1 } }),
    ...WAYS_OUT.map((words, outType) => text('', words, { x: 170, y: 15, w: 196, align: 'right', show: { outType } })),
  ),
  use('mvpCom', MvpCard, { at: 'center', x: 330, y: -20 }),
  text('hint', '点击空白处继续', { style: 'hint', at: 'bottom', y: -28, w: 300, align: 'center', touch: false }),
  cover,
)

uiPackage('GameoverAnim', { Gameover, GameoverWithMvp, MvpCard, Rays })
