/*
 * Builds two popups around the first match as ghost, one with rewards after the lesson and one
 * with advice for another try.
 */
import type { Box } from './kit/index'
import { button, fade, markButton, screen, uiPackage } from './kit/index'
import { ACTIONS, backdrop, itemComp, poster, rewardSlots, stagePart } from './kit/teaching'

/**
 * Fades in by t0 and out by t1. The extra boxes come before the buttons, so the buttons are drawn
 * over them.
 */
function popup(title: string, words: string, ...more: Box[]): Box {
  const buttons = [button('enterBtn', '开始对局', { ...ACTIONS.only, style: 'primary' }), markButton('closeBtn', 'close', ACTIONS.close)]
  return screen(
    { transitions: { t0: fade(0, 1, 0.25), t1: fade(1, 0) } },
    ...backdrop('$blockTouch'),
    stagePart('win', {}, ...poster('ghost', title, words), ...more, ...buttons),
  )
}

uiPackage('GhostGuideModule', {
  UISkin: popup('第一次夜巡', '教学已经完成，这是你的出师礼：', ...rewardSlots),
  trapUISkin: popup('再试一次', '五行者总要回到玄关。\n在半路上等他们，\n比满镇追赶省力得多。'),
  itemComp,
})
