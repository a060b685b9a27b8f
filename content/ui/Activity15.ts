/*
 * Describes a newcomer gift page with one win goal for each camp, both built by goal from the
 * camp's words and sign. The camp string becomes part of the element names: Human gives cboxHuman,
 * txtHumanWinCnt and lblHumanWinCnt.
 */
import { feetHolder, sentence } from './kit/activity'
import { campSkinPage, goalTick } from './kit/activityFamilies'
import { icon, part, row, text, theme, uiPackage, well } from './kit/index'

const WINS = { style: 'hint', looks: { finished: { 1: { color: theme.words.good } } } } as const

/**
 * The count of wins so far is a label with its own finished controller, whose page 1 turns both of
 * its texts to the good colour through WINS. The wells are 120 high, so y 76 and 208 leave 12
 * between them.
 */
const goal = (camp: string, name: string, sign: string, y: number) =>
  well(
    { x: 32, y, w: 556, h: 120 },
    goalTick(`cbox${camp}`, { x: 20, y: 28 }),
    icon(sign, 56, undefined, { x: 72, y: 32 }),
    sentence({ x: 144, y: 43 }, {}, `作为${name}获胜`, [`txt${camp}WinCnt`, '5/5'], '场'),
    part(
      `lbl${camp}WinCnt`,
      { as: 'label', x: 440, y: 43, w: 100, h: 34, controllers: { finished: 2 } },
      row({ at: 'right', gap: 4, live: true }, text('', '已胜', WINS), text('title', '0', WINS)),
    ),
  )

const ActivityUI = campSkinPage(
  { accent: 'gold', title: '新秀之礼', sentence: '两边都赢几场，秋山归你', seed: 15 },
  [feetHolder('dbContainer')],
  goal('Human', '五行者', 'human', 76),
  goal('Ghost', '审判者', 'ghost', 208),
)

uiPackage('Activity15', { ActivityUI })
