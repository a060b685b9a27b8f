/*
 * Builds a one-screen guide that sends the player into 五行者 matches until the 审判者 can be claimed.
 * The controller canGetReward decides which half is seen: at 0 the progress row and btnGo, at 1
 * the ready line and btnGet. The row with the remaining matches depends on showRemain alone, so
 * changing canGetReward does not hide it.
 */
import { button, fade, markButton, part, row, screen, text, uiPackage } from './kit/index'
import { stage } from './kit/results'
import { ACTIONS, backdrop, poster, wave } from './kit/teaching'

/**
 * The first progress row and the ready line both start here. They can share the spot because they
 * need opposite values of canGetReward.
 */
const LINE = { x: 590, y: 396, gap: 6 }
const FIGURE = { style: 'number', color: 'accent', w: 24, align: 'center' } as const

const MainUI = screen(
  { controllers: { canGetReward: 2, hideNoGhostTip: 2, showRemain: 2 }, transitions: { hide: fade(1, 0) } },
  ...backdrop('guideClickUI'),
  stage(
    ...poster('ghost', '审判者「夜巡」', '他会隐身，还能穿门而过。\n领到他，就能换一边来玩。'),
    text('', '你还没有审判者', { style: 'hint', x: 590, y: 352, show: { hideNoGhostTip: 0, canGetReward: 0 } }),
    row({ ...LINE, show: { canGetReward: 0 } }, text('', '完成'), text('txtCount', '', FIGURE), text('', '局五行者自由赛即可领取')),
    row({ ...LINE, y: 432, show: { showRemain: 1 } }, text('', '还差'), part('lblRemain', { as: 'label', w: 24, h: 32 }), text('', '局')),
    text('', '已经完成对局，可以领取了', { x: LINE.x, y: LINE.y, color: 'good', show: { canGetReward: 1 } }),
    button('btnGo', '去玩五行者', { ...ACTIONS.only, style: 'primary', show: { canGetReward: 0 } }),
    button('btnGet', '领取夜巡', { ...ACTIONS.only, style: 'primary', show: { canGetReward: 1 } }),
    markButton('btnClose', 'close', ACTIONS.close),
    wave('guideMc', ACTIONS.only),
  ),
)

uiPackage('NoGhost', { MainUI })
