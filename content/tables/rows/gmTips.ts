/*
 * Lists the reasons that can be given for each measure of a game master.
 */
import { GmType } from '#common/define/Enums'
import { sample } from '../sample'

const reasons: [GmType, string[]][] = [
  [GmType.GM_WARN, ['言语不文明', '消极比赛', '恶意捣乱']],
  [GmType.GM_KICK_GAME, ['警告后仍不改正', '长时间挂机']],
  [GmType.GM_JIANSAN, ['房间内有违规内容', '串通刷分']],
  [GmType.GM_BAN, ['辱骂他人', '发布广告', '反复刷屏']],
  [GmType.GM_SEAL, ['使用外挂', '欺诈他人', '利用漏洞获利']],
]

/**
 * The reasons of a type with the value 2 would get the ids 20, 21 and 22. Ten fit; an eleventh
 * would run into the ids of the next value.
 */
export default sample(
  'gmTips',
  reasons.flatMap(([type, texts]) => texts.map((content, i) => ({ id: type * 10 + i, type, content }))),
)
