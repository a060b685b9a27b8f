/*
 * Gives each log id a row with one common type and `track` 0.
 */
import { LogId, LogType } from '#common/define/Enums'
import { sample } from '../sample'

/**
 * A numeric enum also lists its names among its values, so only the numbers are kept.
 */
const ids = Object.values(LogId).filter((id) => typeof id === 'number')

export default sample(
  'behavior',
  ids.map((id) => ({ __id: id, type: LogType.OutBattle, track: 0 })),
)
