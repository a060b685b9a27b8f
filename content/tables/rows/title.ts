import { RoleType } from '#common/define/enums/roles'
import { sample } from '../sample'

const offered = { enable: 1, how2GetType: 1, how2UpType: 1 }
const rising = { ...offered, dispType: 2, materialId: 6011, maxLv: 12, how2UpDesc: '收集灯芯可以提升称号的等级。' }

export default sample(
  'title',
  [
    { ...rising, id: 1, name: '点灯人', nameAbbr: '点灯人', roleType: RoleType.HUMAN, itemId: 6001, how2GetDesc: '累计救起一百名队友。' },
    { ...rising, id: 2, name: '夜巡使', nameAbbr: '夜巡使', roleType: RoleType.GHOST, itemId: 6002, how2GetDesc: '累计淘汰一百名五行者。' },
    { ...offered, id: 3, name: '萤谷元老', nameAbbr: '元老', dispType: 1, itemId: 6003, maxLv: 1, how2GetDesc: '在第一个赛季来到小镇。' },
  ],
  { item: (row) => [row.itemId, row.materialId] },
)
