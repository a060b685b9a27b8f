/*
 * Drives the shared training camp model with a clock moved by hand, and checks what it tells the
 * lobby and when it asks the server. Both requests are replaced by spies, so an answer comes only
 * when a test calls `updateTaskProgress`. Before each test the camp record, the spies' calls and
 * the notifications heard so far are cleared.
 */
import '#models/TrainingCampProxy'
import { beforeEach, expect, test, vi } from 'vitest'
import { TrainingCampTaskProgressStyle, TrainingStateInHud } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { setTables, startModels } from '#models/testing'
import { TrainingCampHandler } from '#session/handlers/TrainingCampHandler'

const { ports, heard, stampIn } = startModels()
const camp = MVCMgr.trainingCampProxy
const { NUMBER, TIME } = TrainingCampTaskProgressStyle
const { IDLE, TRAINING, BONUS } = TrainingStateInHud
setTables({ trainingCampTask: [NUMBER, TIME, TIME, NUMBER].map((progressStyle, index) => ({ id: index + 1, progressStyle, condition: { result: 20 } })) })

const askCamp = vi.spyOn(TrainingCampHandler.instance, 'openTrainingCamp').mockReturnValue()
const askTasks = vi.spyOn(TrainingCampHandler.instance, 'getTrainingTask').mockReturnValue()
const progress = (...values: number[]) => Object.fromEntries(values.map((value, index) => [index + 1, { value }]))

/**
 * Moves the clock and passes the same time as `dt`: the end of a training is read from the clock,
 * but the online time is counted down by `dt`.
 */
function pass(seconds: number): void {
  for (let frame = 0; frame < seconds * 4; frame++) {
    ports.clock.advance(250)
    camp.update(0.25)
  }
}

beforeEach(() => {
  camp.trainingCampData = undefined
  vi.clearAllMocks()
  heard()
})

test('rewards to take come first, tasks that are over last', () => {
  camp.updateTaskProgress({ task: progress(30, 5, 20), finishTask: [1] })
  expect(camp.sortedTaskArr?.map(({ typeData, state }) => `${typeData.id}:${state}`)).toEqual(['3:1', '2:0', '4:0', '1:2'])
  expect(heard()).toEqual([
    ['TRAINING_TASK_UPDATE', undefined],
    ['UPDATE_TRAINING_STATE_IN_HUD', BONUS],
  ])
})

// State 4 has no case of its own in the model, so it shows idle even with a reward.
test.each([
  [1, TRAINING, BONUS],
  [2, IDLE, BONUS],
  [3, BONUS, BONUS],
  [4, IDLE, IDLE],
])('a camp in state %i shows %i, and %i with a reward', (trainingStatus, without, withReward) => {
  camp.trainingCampData = { trainingStatus, training: { startTime: stampIn(0), trainingTime: 60, videoId: 1 } }
  const shown = [0, 20].map((value) => {
    camp.updateTaskProgress({ task: progress(value) })
    return heard()[1][1]
  })
  expect(shown).toEqual([without, withReward])
})

test('when the last task that counts time should be done, the server is asked every 5 s until it answers', () => {
  // Task 3 is the last undone one that counts time, so 20 - 10 = 10 s remain; the 2 s of task 2
  // are ignored. Requests follow at 10.25 s and 15.5 s, both within the 17 s passed here.
  camp.updateTaskProgress({ task: progress(0, 18, 10) })
  pass(9)
  expect(askTasks).not.toHaveBeenCalled()
  pass(8)
  expect(askTasks).toHaveBeenCalledTimes(2)
  // No timed task is undone now, which ends the asking.
  camp.updateTaskProgress({ task: progress(0, 20, 20) })
  pass(30)
  expect(askTasks).toHaveBeenCalledTimes(2)
})

test('the same at the true end of a training, wherever the device is', () => {
  camp.trainingCampData = { trainingStatus: 1, training: { startTime: stampIn(-50), trainingTime: 60, videoId: 1 } }
  // Copies the training's length into the field that `update` watches. Without it no request would
  // follow.
  camp.updateStateToHud()
  pass(9)
  expect(askCamp).not.toHaveBeenCalled()
  pass(8)
  expect(askCamp.mock.calls).toEqual([[false], [false]])
})
