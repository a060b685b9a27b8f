import { RoleType } from '#common/define/Enums'
import { sample } from '../sample'

/** Ids up to 10 are the places of stickers that players send themselves. */
export default sample('stickerAutoUse', [
  { id: 11, roleType: RoleType.ALL, desc: '比赛开始' },
  { id: 12, roleType: RoleType.HUMAN, desc: '救起队友' },
  { id: 13, roleType: RoleType.HUMAN, desc: '开启玄关' },
  { id: 14, roleType: RoleType.GHOST, desc: '淘汰对手' },
])
