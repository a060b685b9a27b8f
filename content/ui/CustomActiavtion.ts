import type { accents } from './kit/banner'
import type { Box } from './kit/index'
import { area, brush, button, glow, icon, markButton, part, pop, screen, text, theme, uiPackage, veil } from './kit/index'
import { scroll } from './kit/loading'

const CARD = { w: 320, h: 400 }

function unlocked(accent: keyof typeof accents, sign: string, name: string, words: string): Box {
  const { w, h } = CARD
  return screen(
    { transitions: { show: pop('in', 'card') } },
    veil(...theme.veilReward),
    area('bg', { at: 'fill' }),
    glow(720, { at: 'center', alpha: 0.4, touch: false }),
    brush('新玩法开启', 68, { at: 'center', y: -280, touch: false }),
    part(
      'card',
      { at: 'center', y: -16, w, h, pivot: [0.5, 0.5], touch: false },
      scroll(w, h, accent),
      icon(sign, 140, undefined, { at: 'top', y: 82 }),
      text('', name, { style: 'dialog', y: 272, w, align: 'center' }),
      text('', words, { size: 20, color: 'dim', x: 16, y: 320, w: w - 32, align: 'center' }),
    ),
    button('btnGoto', '前往', { at: 'center', y: 252, w: 240, style: 'primary' }),
    markButton('btnClose', 'close', { at: 'top-right', x: -20, y: 12 }),
  )
}

uiPackage('CustomActiavtion', {
  CustomUI: unlocked('jade', 'friends', '自定义房间', '自选地图和阵营，\n邀好友来一局。'),
  BattlegroundUI: unlocked('teal', 'gym', '菁英选拔', '与队友并肩，\n在迷雾中留到最后。'),
  Match5v1UI: unlocked('gold', 'achieve', '排位赛', '赢下对局，摘星晋级，\n向最高的段位进发。'),
})
