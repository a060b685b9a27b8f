/** A page of the activity centre, which gives it its size. */
import { bare, column, icon, paper, row, seal, stain, text, uiPackage } from './kit/index'

const perk = (sign: string, words: string) =>
  stain({ w: 220, h: 140 }, icon(sign, 48, 'accent', { at: 'top', y: 22 }), text('', words, { at: 'bottom', y: -20, w: 200, align: 'center' }))

const OfficialAccountUI = bare(
  960,
  560,
  {},
  paper(
    { at: 'fill' },
    column(
      { at: 'center', gap: 24 },
      seal('lamp', 84),
      text('', '关注官方公众号', { style: 'title' }),
      text('', '搜索“萤谷小镇”，镇上的消息第一时间送到', { color: 'dim' }),
      row({ gap: 24 }, perk('news', '新版本预告'), perk('rules', '角色攻略'), perk('gift', '节日礼包')),
    ),
  ),
)

uiPackage('OfficialAccount', { OfficialAccountUI })
