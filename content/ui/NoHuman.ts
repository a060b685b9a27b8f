/*
 * Builds the counterpart guide for claiming a 五行者, where the controller c1 swaps the condition and
 * btnGo for the ready line and btnGet.
 */
import { button, fade, screen, text, uiPackage } from './kit/index'
import { stage } from './kit/results'
import { ACTIONS, backdrop, poster, stagePart, wave } from './kit/teaching'

/**
 * The controller sits on this part and not on MainUI, so code has to look for c1 inside ui. Both
 * buttons may share one place because due and earned exclude each other.
 */
const ui = stagePart(
  'ui',
  { controllers: { c1: ['due', 'earned'] } },
  ...poster('hero', '五行者「阿岳」', '他结实可靠，能替自己挡下一击。\n领到他，就能换一边来玩。', 10501),
  text('', '完成 1 局审判者自由赛即可领取', { x: 590, y: 396, show: { c1: 'due' } }),
  text('', '已经完成对局，可以领取了', { x: 590, y: 396, color: 'good', show: { c1: 'earned' } }),
  button('btnGo', '去玩审判者', { ...ACTIONS.only, style: 'primary', show: { c1: 'due' } }),
  button('btnGet', '领取阿岳', { ...ACTIONS.only, style: 'primary', show: { c1: 'earned' } }),
)

uiPackage('NoHuman', { MainUI: screen({ transitions: { hide: fade(1, 0) } }, ...backdrop('img'), ui, stage(wave('guideMc', ACTIONS.only))) })
