import { Sound } from '../battle/sounds'
import { sample } from '../sample'

const BOARDS = 1
/** The body shape of humans. Ghosts have another one, and make no steps. */
const ON_FOOT = 1

export default sample(
  'areaSound',
  [{ id: 1, type: BOARDS, roleShapeType: ON_FOOT, walkSoundId: Sound.boards, runSoundId: Sound.boardsRun, floorSoundId: Sound.crawl, mapList: [0] }],
  { music: (row) => [row.walkSoundId, row.runSoundId, row.floorSoundId] },
)
