/*
 * Lists the ready-made calls with which players look for others, sorted by the camp they are meant
 * for.
 */
import { RoleType } from '#common/define/Enums'
import { sample } from '../sample'

const texts: [RoleType, string][] = [
  [RoleType.HUMAN, '缺人缺人，来了就开！'],
  [RoleType.HUMAN, '会救人的来，一个都不落下'],
  [RoleType.HUMAN, '轻松玩几局，新手也欢迎'],
  [RoleType.HUMAN, '认真上星，听指挥的来'],
  [RoleType.GHOST, '夜深了，来个同行的审判者'],
  [RoleType.GHOST, '分头找，一个也别放过'],
]

/**
 * Ids count from 1 in the order above, so the first call for ghosts has id 5. A call put in
 * between shifts the ids after it.
 */
export default sample(
  'conveneText',
  texts.map(([type, text], i) => ({ id: i + 1, type, text })),
)
