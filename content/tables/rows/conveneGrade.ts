import { GameModeID } from '#common/define/Enums'
import { sample } from '../sample'
import star_1 from './star_1'
import star_2 from './star_2'

const GRADES = [1, 2, 3, 4, 5, 6, 7]

/** A call for players can't ask for a higher grade than the player's own. At first it asks for the lowest, so that no friend of his is kept out. */
function callsOf(modeID: GameModeID, { rows }: typeof star_1) {
  const steps = (grade: number) => rows.filter(({ bigID }) => bigID === grade).map(({ id }) => Number(id))
  return GRADES.map((id) => ({ id, modeID, minID: 1, maxID: Math.max(...steps(1), steps(id)[0]!), default: 1 }))
}

export default sample('conveneGrade', [...callsOf(GameModeID.match5v1, star_1), ...callsOf(GameModeID.free, star_2)])
