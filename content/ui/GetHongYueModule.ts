/*
 * Builds the invitation to try the other camp: a poster with reward slots, a button to start the
 * lesson and a cross to leave.
 */
import { button, fade, markButton, screen, uiPackage } from './kit/index'
import { stage } from './kit/results'
import { ACTIONS, backdrop, itemComp, poster, rewardSlots, wave } from './kit/teaching'

/**
 * The wave takes the place of enterBtn from the same ACTIONS.only, so the two move together.
 */
const UISkin = screen(
  { transitions: { t0: fade(0, 1, 0.25) } },
  ...backdrop('uiMask'),
  stage(
    ...poster('ghost', '试试审判者', '夜巡已经在等你了。\n花三分钟学会追踪和淘汰，\n打完第一局还有一份礼物：'),
    ...rewardSlots,
    button('enterBtn', '开始教学', { ...ACTIONS.only, style: 'primary' }),
    markButton('closeBtn', 'close', ACTIONS.close),
    wave('guideMc', ACTIONS.only),
  ),
)

uiPackage('GetHongYueModule', { UISkin, itemComp })
