/** The lobby has ten places for icons. Of those that share one, the first that is visible takes it. */
import { IconAreaType } from '#common/define/Enums'

const LEFT = ['ActivityCenter', 'ActivityCenter2', 'FirstWin', 'AdvancedTest', 'RewardGuide'] as const
/** By row from the top; the third has room for two. */
const RIGHT = [
  ['UiPassCheck'],
  ['Friend'],
  ['TvModule', 'HudIcon', 'FirstCharge'],
  ['RmbTicket', 'NewYear', 'SevenDaysLogin', 'NewPlayerTask', 'Activity7', 'Activity3'],
] as const

type Placed = (typeof LEFT)[number] | (typeof RIGHT)[number][number]

/** The columns by which a row of "moduleIcon" or "activity" gets its icon in the lobby. `url` names a picture of "gameIcon". */
export function iconOf(module: Placed, iconUrlData: { url?: string; pkgName?: string; resName?: string }) {
  const placeIn = (modules: readonly string[]) => modules.indexOf(module) + 1
  const subIndex = RIGHT.findIndex(placeIn) + 1
  const iconPosData = subIndex ? { area: IconAreaType.RIGHT, index: placeIn(RIGHT[subIndex - 1]), subIndex } : { area: IconAreaType.LEFT, index: placeIn(LEFT) }
  return { iconUrlData, iconPosData }
}
