import type { Answers } from '#server/answers'
import { rows } from '#server/tables'

const IDLE = 2

export const WispwoldArea: Answers = {
  getTrainingList: () => ({ code: 0, roleTrainingList: rows('role').map((role) => role.id) }),
  getTrainingTask: () => ({ code: 0, task: {}, finishTask: [] }),
  openTrainingCamp: () => ({ code: 0, trainingCamp: { trainingStatus: IDLE, training: {}, refreshCoolTime: 0 } }),
}
