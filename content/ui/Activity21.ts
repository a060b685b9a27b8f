/*
 * Describes a trial page with two packs side by side. Each is a packCard with a note and the video
 * buttons of its roles, and both take their size from CARD.
 */
import { activityPage, BELOW, below, videoButton } from './kit/activity'
import { PACK_CELL, packCard } from './kit/activityFamilies'
import { banner, rewardCell, text, uiPackage } from './kit/index'

const CARD = { w: 510, h: BELOW.h }
const note = (words: string) => text('', words, { size: 20, color: 'dim', y: 192, w: CARD.w, align: 'center' })

/**
 * The first card ends at 510 and the second starts at 526, 16 further on. The buttons are centred
 * by hand: one of 140 at x 185, or two at 107 and 263, which leave 107 free on either side.
 */
const MainUI = activityPage(
  { cut: { y: 480 } },
  banner({ accent: 'violet', emblem: 'role', title: '角色体验', sentence: '先玩七天，喜欢再带走', seed: 21 }),
  below(
    packCard(1, '审判者体验包', CARD, note('冷烛七天，限购一次'), videoButton('btnVideo1', '冷烛', { x: 185, y: 240, w: 140 })),
    packCard(
      2,
      '五行者体验包',
      { ...CARD, x: 526 },
      note('小焰、红绡各七天，限购两次；已有其一换成20精粹'),
      videoButton('btnVideo2', '小焰', { x: 107, y: 240, w: 140 }),
      videoButton('btnVideo3', '红绡', { x: 263, y: 240, w: 140 }),
    ),
  ),
)

uiPackage('Activity21', { MainUI, RewardCell: rewardCell(PACK_CELL) })
