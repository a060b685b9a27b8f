import { TrainingCampTaskProgressStyle, TrainingStatus } from '#common/define/Enums'
import type { Answers } from '#server/answers'
import { rows } from '#server/tables'

export const WispwoldArea: Answers = {
  getTrainingList: () => ({ code: 0, roleTrainingList: rows('role').flatMap(({ id, isShow }) => (isShow ? id : [])) }),
  openTrainingCamp: () => ({ code: 0, trainingCamp: { trainingStatus: TrainingStatus.IDLE, training: {}, refreshCoolTime: 0 } }),

  /** Without battles only the time online counts. */
  getTrainingTask({ userInfo }, _request, game) {
    const value = userInfo.curOnlineTime + game.seconds - userInfo.loginTime
    const timed = rows('trainingCampTask').filter((task) => task.progressStyle === TrainingCampTaskProgressStyle.TIME)
    return { code: 0, task: Object.fromEntries(timed.map(({ id }) => [id, { value }])), finishTask: [] }
  },
}
