/*
 * Builds the sheets that explain the rules of each kind of game, along with a screen that holds
 * one sheet for each camp. A rule is a sign, a title and a sentence, and ruleLines turns a set of
 * them into the lines of a sheet. The rules of the standard game are named one by one, so that the
 * general sheet can take all four and each camp its own two. The full sheets share one builder and
 * differ in title, rules and a few extra boxes.
 */
import type { Box } from './kit/index'
import { area, button, fade, markButton, paper, part, picture, screen, sheetHead, tag, theme, uiPackage } from './kit/index'
import { stage } from './kit/results'
import type { Rule } from './kit/rules'
import { ruleLines } from './kit/rules'
import { plainFace } from './kit/surfaces'

/** Covers the settings of a battle, from which it can be opened. */
const SHEET = { w: 1120, h: 620 }

/**
 * The extra boxes go onto the paper after the rules and may use "openC", which every sheet
 * declares on uiCom. Only the sheet for BattlegroundRule passes such boxes: two tags at one place,
 * of which the page "closed" or "open" shows one.
 */
function rulePage(title: string, rules: Rule[], ...more: Box[]): Box {
  // The buttons are placed on the stage and not on the paper, so their numbers include its margin.
  // The sheet is centred at (1280 - 1120) / 2 = 80 and (720 - 620) / 2 = 50, and the cross at
  // (1110, 68) is therefore at (1030, 18) of the paper, just where campRules puts its own. A
  // change of SHEET means moving both buttons by hand. The area before them keeps touches off what
  // lies below.
  return screen(
    {},
    area('bgCom', { at: 'fill' }),
    part(
      'uiCom',
      { at: 'center', ...SHEET, controllers: { openC: ['closed', 'open'] } },
      paper(SHEET, ...sheetHead('rules', title, SHEET.w), ...ruleLines(rules, SHEET.w), ...more),
    ),
    stage(markButton('btnClose', 'close', { x: 1110, y: 68 }), button('btnKnow', '知道了', { style: 'primary', x: 520, y: 566, w: 240 })),
  )
}

/** Those of the standard game. */
const [COFFERS, GHOSTS, CYCLE, RESCUES]: Rule[] = [
  ['coffer', '五行者：开满三座玄关', '一把钥匙开启同色的玄关一次，开启三次即为开满。'],
  ['ghost', '审判者：一个也别放走', '五行者全部倒地或淘汰，或八分钟用尽，审判者获胜。'],
  ['elementCycle', '按顺序处决', '审判者只能按金、木、水、火、土的顺序处决倒地的人。'],
  ['relight', '互相救援', '停在倒地的同伴身边就能救他。每人最多两次，第三次倒地就淘汰。'],
]

/** What one camp has to know. */
const campRules = (name: string, title: string, c1: string, rules: Rule[]): Box =>
  part(
    name,
    { at: 'center', ...SHEET, show: { c1 } },
    paper(SHEET, ...sheetHead('rules', title, SHEET.w), ...ruleLines(rules, SHEET.w)),
    markButton('closeBtn', 'close', { x: 1030, y: 18 }),
  )

/** Nothing opens it yet. */
const CampRule = screen(
  { controllers: { c1: ['human', 'ghost'] }, transitions: { t0: fade(0, 1, 0.3) } },
  picture('bgImg', plainFace, { at: 'fill', color: theme.veil[0] }),
  area('bgCom', { at: 'fill' }),
  campRules('humanCom', '五行者的规则', 'human', [COFFERS, RESCUES]),
  campRules('ghostComp', '审判者的规则', 'ghost', [GHOSTS, CYCLE]),
  stage(button('btnKnow', '知道了', { style: 'primary', x: 520, y: 566, w: 240 })),
)

uiPackage('GameRuleModule', {
  CampRule,
  UISkin: rulePage('对局规则', [COFFERS, GHOSTS, CYCLE, RESCUES]),
  BattlegroundRule: rulePage(
    '菁英选拔规则',
    [
      ['gym', '战到最后一队', '没有审判者，各队五行者互相较量，最后站着的队伍获胜。'],
      ['coffer', '搜索道具', '带问号的箱子里有弹弓、连弩和爆竹，空手可伤不了人。'],
      ['poison', '躲开毒雾', '每一轮都会起雾，先躲进战术区；最后一轮，哪里都不安全。'],
      ['relight', '及时救援', '倒地三十秒没人救就会淘汰，在雾里只有十五秒；全队倒地，整队出局。'],
    ],
    tag('', '暂未开放', 'plain', { x: 320, y: 40, show: { openC: 'closed' } }),
    tag('', '开放中', 'done', { x: 320, y: 40, show: { openC: 'open' } }),
  ),
  CustomRule: rulePage('自定义规则', [
    ['owner', '房主做主', '房主可以调整房间设置，并决定何时开始。'],
    ['invite', '邀请好友', '在房间里点“邀请”，好友收到后就能入座。'],
    ['spectator', '坐下观战', '不想上场的人可以坐到旁观席。'],
    ['credit', '轻松切磋', '不升降段位，中途退出也不扣信誉分；没有经验、铜钱和宝箱，也不计入任务、成就和首胜。'],
  ]),
  TrainningRule: rulePage('训练馆规则', [
    ['role', '派角色去训练', '选一名角色进入训练馆，他会自己完成对局。'],
    ['wait', '不用守着', '训练期间可以照常游戏，离线也不会中断。'],
    ['tv', '随时观看', '想知道他打得怎么样，可以进去看看。'],
    ['gift', '回来领奖', '训练结束后，回到训练馆领取奖励。'],
  ]),
  BattleHuntingRule: rulePage('幽分狩猎规则', [
    ['swap', '轮流狩猎', '先一起躲藏，再随机抽一队变回审判者。各队轮流，每回合一百秒。'],
    ['hide', '躲藏得分', '变成木箱、陶罐或街灯；每撑过十秒就能得分。'],
    ['attack', '狩猎得分', '打中和击倒都能得分。躲藏者每隔一阵会在地图上暴露。'],
    ['rank', '总分定胜负', '所有队伍都当过审判者后，总分最高的队伍获胜。'],
  ]),
})
