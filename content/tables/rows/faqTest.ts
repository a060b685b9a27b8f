/*
 * Holds the questions of a small quiz.
 */
import { sample } from '../sample'

const [ONE, SEVERAL] = [1, 2]

/**
 * `answer` counts the options from 1: `[2]` in the first question means '三座', and `[1, 3]` in the
 * last one the first and third option.
 */
export default sample('faqTest', [
  { id: 1, type: ONE, question: '五行者要开满几座玄关才能获胜？', option: ['两座', '三座', '五座'], answer: [2] },
  { id: 2, type: ONE, question: '审判者最先能处决的是哪一个五行？', option: ['金', '火', '土'], answer: [1] },
  { id: 3, type: SEVERAL, question: '哪些东西能开启木玄关？（多选）', option: ['木钥匙', '水钥匙', '木万能匙'], answer: [1, 3] },
])
