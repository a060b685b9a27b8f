import { GameModeID } from '#common/define/Enums'
import { sample } from '../sample'

const GRADES = [1, 2, 3, 4, 5, 6, 7]
/** The row of the star tables with which a grade begins. */
const firstRow = (grade: number) => 3 * (Math.max(1, grade) - 1) + 1

/** A call for players can't ask for a higher grade than the player's own. The default is two grades lower. */
export default sample(
  'conveneGrade',
  [GameModeID.match5v1, GameModeID.free].flatMap((modeID) =>
    GRADES.map((id) => ({ id, modeID, minID: 1, maxID: Math.max(3, firstRow(id)), default: firstRow(id - 2) })),
  ),
)
