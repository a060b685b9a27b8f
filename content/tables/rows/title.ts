/*
 * Builds the sample titles from common defaults, which single rows then override. Two of them rise
 * in level with a material, and the rest stay at level 1.
 */
import { RoleType } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { sample } from '../sample'
import { TOP_TITLE_LEVEL } from './titleLevel'

const [BY_TEXT, BY_GROUP] = [1, 2]

/**
 * Item, emblem and plate names all derive from the id: title 3 has item 6003 and `plate_3`.
 * Without a short name the full one is used.
 */
const title = (id: number, name: string, nameAbbr = name) => ({
  id,
  name,
  nameAbbr,
  itemId: 6000 + id,
  enable: 1,
  dispType: 1,
  maxLv: 1,
  how2GetType: BY_TEXT,
  how2UpType: BY_TEXT,
  resId: String(id),
  nameRes: `name_${id}`,
  nameBgRes: `plate_${id}`,
  guiPkg: 'TitleEmblems',
  sfxId: SoundEnum.Score_Seal,
  lightFx: 1,
})
const PASS = '进阶通行证40级的奖励，隔一个赛季出现一次。'
/**
 * Has to be spread after `title`, because it replaces the `dispType` and `maxLv` set there.
 */
const rising = (materialId: number, material: string) => ({
  dispType: 2,
  materialId,
  maxLv: TOP_TITLE_LEVEL,
  how2UpDesc: `收集${material}可以提升称号的等级，成就等级奖励中可得。`,
})

/**
 * Titles that do not rise have no `materialId`, so only their own item is checked.
 */
export default sample(
  'title',
  [
    { ...title(1, '点灯人'), ...rising(6011, '灯芯'), roleType: RoleType.HUMAN, how2GetDesc: '通过五行者的全部阵营试炼。' },
    { ...title(2, '夜巡使'), ...rising(6012, '更香'), roleType: RoleType.GHOST, how2GetDesc: '通过审判者的全部阵营试炼。' },
    { ...title(3, '萤谷元老', '元老'), how2GetDesc: '授予最早住进萤谷小镇的居民。' },
    { ...title(4, '灯会常客', '常客'), how2GetDesc: PASS },
    { ...title(5, '榜上有名', '上榜'), how2GetDesc: '救援周榜或淘汰周榜第一名。' },
    { ...title(6, '小镇说书人', '说书人'), how2GetType: BY_GROUP, how2GetDesc: `${PASS}想听它的来历，可以加入玩家群{qqGroup}。` },
  ],
  { item: (row) => [row.itemId, row.materialId], music: (row) => [row.sfxId] },
)
