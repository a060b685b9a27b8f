import { GameModeID } from '#common/define/Enums'
import { sample } from '../sample'

const STEPS = ['[第一步]', '[第二步]', '[第三步]']

const chain = (first: number, ...tasks: [desc: string, taskCnt: number][]) =>
  tasks.map(([desc, taskCnt], i) => ({ id: first + i, step: i + 1, stepName: STEPS[i], desc, taskCnt, modes: [GameModeID.free] }))

/** Tasks for novices. The ids of a camp begin with its role type. */
export default sample('battleTask', [
  ...chain(11, ['捡起一把钥匙', 1], ['开启一次玄关', 1], ['救起一名队友', 1]),
  ...chain(21, ['击中五行者', 2], ['击倒五行者', 1], ['处决五行者', 1]),
])
