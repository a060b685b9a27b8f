import { RoleType } from '#common/define/Enums'
import { sample } from '../sample'

/** When a player's sticker is sent by itself. Ids up to 10 are the places of those that he sends himself. */
export const STICKER_MOMENTS = { start: 11, rescue: 12, stage: 13, elimination: 14 }

export default sample('stickerAutoUse', [
  { id: STICKER_MOMENTS.start, roleType: RoleType.ALL, desc: '比赛开始' },
  { id: STICKER_MOMENTS.rescue, roleType: RoleType.HUMAN, desc: '救起队友' },
  { id: STICKER_MOMENTS.stage, roleType: RoleType.HUMAN, desc: '开启玄关' },
  { id: STICKER_MOMENTS.elimination, roleType: RoleType.GHOST, desc: '淘汰对手' },
])
