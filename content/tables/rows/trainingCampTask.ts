/*
 * Defines three training camp tasks, each rewarded with a single item.
 */
import { ItemId, TrainingCampTaskProgressStyle } from '#common/define/Enums'
import { sample } from '../sample'

const { NUMBER, TIME } = TrainingCampTaskProgressStyle
const one = (id: ItemId) => ({ itemList: [{ id, amount: 1 }] })

/**
 * The texts take their numbers from `condition`. The online task shows `minutes` because its
 * `result` is in seconds: 1800 for 30 minutes, so both have to change together.
 */
export default sample('trainingCampTask', [
  {
    id: 1,
    desc: '完成%result局对战',
    condition: { result: 2, taskType: 'finishCombat' },
    progressStyle: NUMBER,
    bonus: one(ItemId.TRAINING_GYM_TICKET),
    gotoRule: { camp_room: 0 },
  },
  { id: 2, desc: '今日在线%minutes分钟', condition: { result: 1800, minutes: 30 }, progressStyle: TIME, bonus: one(ItemId.TRAINING_GYM_SPEED_UP) },
  {
    id: 3,
    desc: '开始%result次训练',
    condition: { result: 1, taskType: 'startTrainingCamp' },
    progressStyle: NUMBER,
    bonus: one(ItemId.TRAINING_GYM_TICKET),
  },
])
