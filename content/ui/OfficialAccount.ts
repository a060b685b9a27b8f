/** A page of the activity centre, which gives it its size. */
import { bare, group, icon, paper, rule, seal, text, uiPackage } from './kit/index'

const ROW = { w: 640, h: 92 }

/** Only to be read, so nothing about it looks like a button. */
const perk = (sign: string, title: string, words: string, i: number) =>
  group(
    '',
    { at: 'center', y: ROW.h * i - 10, ...ROW },
    rule(ROW.w, { alpha: 0.3 }),
    icon(sign, 48, 'accent', { x: 24, y: 22 }),
    text('', title, { style: 'heading', x: 104, y: 28 }),
    text('', words, { size: 20, color: 'dim', x: 268, y: 32, w: 360 }),
  )

const OfficialAccountUI = bare(
  960,
  560,
  {},
  paper(
    { at: 'fill' },
    group(
      '',
      { at: 'center', y: -140, w: ROW.w, h: 84 },
      seal('lamp', 84, { x: 8 }),
      text('', '关注官方公众号', { style: 'title', x: 124, y: -2 }),
      text('', '搜索“萤谷小镇”，镇上的消息第一时间送到', { color: 'dim', x: 124, y: 50 }),
    ),
    perk('news', '新版本预告', '哪天更新、添了什么，先一步知道', 0),
    perk('rules', '角色攻略', '每位角色的打法，由老灯客来讲', 1),
    perk('gift', '节日礼包', '逢年过节，兑换码随消息一起送到', 2),
  ),
)

uiPackage('OfficialAccount', { OfficialAccountUI })
