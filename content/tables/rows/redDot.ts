import { RedDotId } from '#common/define/Enums'
import { sample } from '../sample'

/** By area of the lobby, the most important dot first. */
const areas: Record<number, (keyof typeof RedDotId)[]> = {
  // The lobby's own buttons
  1: ['Mail', 'Box', 'Role', 'Customize', 'UpgradeEquip', 'AdvancedTest', 'FAQ'],
  // The icons of activities and modules
  2: [
    'NewPlayerTask',
    'ActivityCenter',
    'RewardGuide',
    'PassCheck',
    'FirstCharge',
    'MonthCard',
    'WeekendGift',
    'AdvancedGift',
    'NeiCeZhuanShu',
    'Activity29',
    'Activity30',
    'Activity33',
    'Activity34',
    'Trailer',
    'Survey',
  ],
}

export default sample(
  'redDot',
  Object.entries(areas).flatMap(([area, names]) => names.map((desc, i) => ({ id: RedDotId[desc], desc, areaType: Number(area), priority: i + 1 }))),
)
