/*
 * Turns the preset messages into rows whose ids follow the list, from 1.
 */
import { sample } from '../sample'

const lines = ['愿你的灯一直亮着', '把好运分你一半', '今晚也要平安出镇', '陌生人，祝你连胜']

export default sample(
  'leaveMessageDefault',
  lines.map((content, i) => ({ id: i + 1, content })),
)
