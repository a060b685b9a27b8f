/** The pieces that feature screens share, to be looked at under /ui and tried by tests. No module loads this package. */
import { skinLooks } from '#content/skinLooks'
import { banner, list, page, rewardCell, screen, stepper, taskRow, uiPackage } from './kit/index'

const TaskPage = screen(
  {},
  page(),
  banner({ x: 220, y: 104, accent: 'lake', emblem: 'kite', title: '成长之路', sentence: '升角色，打对局，每一步都有奖励', seed: 3 }),
  list('tasks', 'TaskRow', { x: 220, y: 288, w: 1036, h: 408, rows: { first: '', second: '' } }),
)

const OfferPage = screen(
  {},
  page(),
  banner({
    x: 220,
    y: 104,
    tall: true,
    accent: 'ember',
    emblem: skinLooks[10401],
    title: '首充好礼',
    sentence: '任意充值，小焰随你回家',
    seed: 1,
  }),
  stepper('amount', { x: 700, y: 360, most: true }),
)

uiPackage('FeaturePieces', { RewardCell: rewardCell(), TaskRow: taskRow('RewardCell'), Stepper: stepper('', { most: true }), TaskPage, OfferPage })
