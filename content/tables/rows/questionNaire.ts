/*
 * Defines one survey as a config row with the reward, followed by its questions.
 */
import { sample } from '../sample'

const [CHOICE, FREE_TEXT] = [1, 2]

const questions = [
  { type: CHOICE, title: '你更喜欢扮演哪一方？', option: ['五行者', '审判者', '都喜欢'] },
  { type: CHOICE, title: '你觉得一局的时间怎么样？', option: ['太短了', '正合适', '有点长', '太长了'] },
  { type: FREE_TEXT, title: '还有什么想对小镇说的？' },
]

/**
 * A question's id joins the survey's number and its place in the list, so the third is 1_3.
 */
export default sample('questionNaire', [
  { id: 'config_1', questionType: 1, args: { bonus: { smoney: 50 } } },
  ...questions.map((question, i) => ({ ...question, id: `1_${i + 1}`, questionType: 1, questionID: i + 1 })),
])
