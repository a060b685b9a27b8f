/*
 * Describes an upgrade challenge page: a banner with a place for the role, a panel with the role's
 * camp, worth and time left, and a list of tasks. The list takes its rows from listItem, which
 * goes into the same package.
 */
import { activityPage, BESIDE, feetHolder, sentence, videoButton } from './kit/activity'
import { banner, holder, list, panel, rewardCell, tag, taskRow, text, uiPackage } from './kit/index'

/**
 * ctrlRoleType has three pages but only two tags. Tag i is shown on page i + 1, so 五行者 is page 1,
 * 审判者 is page 2, and page 0 shows neither.
 */
const MainUI = activityPage(
  { cut: { y: 480 }, controllers: { ctrlRoleType: 3 } },
  banner({ accent: 'ember', title: '升级挑战', sentence: '装备升到五级，角色免费带走', seed: 18, tall: true }, feetHolder('comRole')),
  panel(
    { ...BESIDE, h: 168 },
    holder('roleNameImg', 100, 48, { x: 24, y: 24 }),
    ...['五行者', '审判者'].map((camp, i) => tag('', camp, 'plain', { x: 132, y: 34, show: { ctrlRoleType: i + 1 } })),
    videoButton('btnVideo', '技能演示', { x: 388, y: 22, w: 208 }),
    sentence({ x: 32, y: 104 }, {}, '价值', ['labMoney', '000'], '朱玉'),
    sentence({ x: 388, y: 104 }, {}, '剩余', ['labTime', '000:00:00']),
  ),
  list('lstTask', 'listItem', { ...BESIDE, y: 184, h: 408, select: 'none' }),
)

/**
 * The text in more asks for the page ended by its name, so that name has to stay the same in pages
 * and in the condition.
 */
const listItem = taskRow('RewardCell', BESIDE.w, {
  cells: 1,
  names: { title: 'txtDesc', bonusList: 'lstBonus', btnGo: 'btnGo' },
  pages: ['unreached', 'claimable', 'claimed', 'ended'],
  more: [text('', '已结束', { style: 'heading', size: 24, color: 'off', at: 'right', x: -20, w: 152, align: 'center', show: { state: 'ended' } })],
})

uiPackage('Activity18', { MainUI, listItem, RewardCell: rewardCell() })
