/*
 * Turns lists of rules, each a sign, a heading and an explanation, into two dialogs that grow with
 * the number of their rules.
 */
import { dialog, uiPackage } from './kit/index'
import type { Rule } from './kit/rules'
import { RULE_HEIGHT, ruleLines } from './kit/rules'

const WIDTH = 820

const rulePage = (title: string, rules: Rule[]) => dialog(title, { icon: 'rank', w: WIDTH, h: 146 + rules.length * RULE_HEIGHT }, ...ruleLines(rules, WIDTH))

/**
 * Shared by both pages, so that a change of its words reaches both.
 */
const byCamp: Rule = ['swap', '两边分开计算', '五行者和审判者各有自己的星级。']

uiPackage('GradeRule', {
  GradeRuleUI: rulePage('段位规则', [
    ['star', '胜利加分，失败扣分', '积分满了升一颗星，星数够了就晋升段位。'],
    byCamp,
    ['guard', '新手保护', '五行者在青铜和白银段位，失败不扣分。'],
    ['credit', '保持信誉', '信誉分过低时，段位不会变化。'],
  ]),
  FreeRuleUI: rulePage('自由赛等级规则', [
    ['star', '只升不降', '每一局都有积分，胜利得到的更多。'],
    byCamp,
    ['unlock', '解锁玩法', '等级提高后，会开放更多模式和功能。'],
  ]),
})
