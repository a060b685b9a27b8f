import { GameModeID } from '#common/define/Enums'
import type { TableRow } from '#tables/tableColumns'
import { sample } from '../sample'

const [OWN, HUMANS, GHOST, ALL] = [0, 1, 2, 3]
const LASTING = { times: 0, isOnlyOne: true }
const red = { bgTypeData: { type: 1, loop: 3 }, sortNum: 1 }
const blue = { bgTypeData: { type: 2, loop: 2 } }
const needsElements = { misc: { modeList: [GameModeID.battleground, GameModeID.hunting] } }

/** `sign` is a meaning of `ui/kit/icons.ts`. The Latin words of a text are filled in. */
function prompt(id: number, showType: number, sign: string, showDesc: string, more: Partial<TableRow<'battlePrompt'>> = {}) {
  return { id, showType, icon: `promptIcon/${sign}`, showDesc, times: 5000, sortNum: 5, mySortNum: -1, ...more }
}

export default sample('battlePrompt', [
  prompt(1, OWN, 'key', '有num人在开自己五行的玄关', { ...LASTING, ...red }),
  prompt(2, ALL, 'keyAll', '有人正在使用万能匙', { ...LASTING, ...red }),
  prompt(5, HUMANS, 'coffer', 'num号已经开启了三次玄关'),
  // The rescuer and the rescued read 7, 8 and 18. Nobody else gets them.
  prompt(7, HUMANS, 'elementCycle', '相克：施救者的五行是five1', needsElements),
  prompt(8, HUMANS, 'elementCycle', '相生：施救者的五行是five1', needsElements),
  prompt(9, ALL, 'out', 'five1已淘汰，下一个是five2', { ...LASTING, ...red, ...needsElements }),
  prompt(10, ALL, 'lock', 'namefive1玄关被封住了', red),
  prompt(11, OWN, 'bell', '已淘汰num人，铃声远了percent%', { isOnlyOne: true }),
  prompt(12, ALL, 'relight', 'index号（quality）被救起了', needsElements),
  prompt(13, GHOST, 'fast', 'index号desc', { times: 3000 }),
  prompt(14, OWN, 'freeze', 'desc', { ...LASTING, ...red }),
  prompt(15, HUMANS, 'keyAll', 'five1万能匙出现了', blue),
  prompt(18, OWN, 'elementCycle', '施救者的五行可能是desc', needsElements),
  prompt(19, OWN, 'regen', '已驱散：desc'),
  prompt(33, ALL, 'attack', 'desc'),
  prompt(34, ALL, 'out', 'name倒在了迷雾里'),
  prompt(36, ALL, 'exit', '逃生门即将开启', { ...red, times: 8000 }),
  prompt(37, GHOST, 'kill', '已经击倒num次', { isOnlyOne: true }),
  // The name of an item, and the seconds for which it still works.
  prompt(51, OWN, 'time', '还剩', { times: 0, bgTypeData: { type: 3 } }),
  prompt(52, OWN, 'wait', '开场一分钟内还不能处决', LASTING),
])
