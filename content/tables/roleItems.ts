/** Item rows that give a role experience or a level, and the cards to try roles with. */
import { ItemId, ItemSubType, RoleType } from '#common/define/Enums'
import { item } from './itemRow'

const { Other } = ItemSubType
const EXP_BY_QUALITY: Record<number, number> = { 2: 100, 3: 500, 4: 2000 }
const GRADES: Record<number, string> = { 2: '初级', 3: '中级', 4: '高级' }

/** The role that has an experience book of its own, and that book. */
export const OWN_BOOK = { roleID: 105, itemID: 10_501 }

/** Three items of rising quality, with ids from `first` on. `useArg.roleType` limits them to one camp. */
function graded(first: ItemId, sign: string, name: string, whom: string, roleType?: RoleType) {
  return [2, 3, 4].map((quality, i) => {
    const exp = EXP_BY_QUALITY[quality]
    return item(first + i, Other, quality, sign, GRADES[quality] + name, `可以分给多名${whom}，每份${exp}点经验。`, { exp, useArg: roleType && { roleType } })
  })
}

/** The role book finds a role's cards by this id. */
function trialCard(roleID: number, name: string, day: number) {
  const more = { clientArg: { roleID, day }, exData: { day, roleList: [{ id: roleID, day }] } }
  return item(900_000 + 100 * roleID, ItemSubType.RoleExperienceCard, 2, `skin${roleID}01`, `${name}体验卡`, `使用后可以体验${name}${day}天。`, more)
}

export const roleItems = [
  ...graded(ItemId.JUNIOR_EXP_BLESS_BAG, 'luck', '经验福袋', '角色'),
  ...graded(ItemId.DAO_SHU_2, 'skill', '道书', '五行者', RoleType.HUMAN),
  ...graded(ItemId.GUI_SHU_2, 'curse', '诡书', '审判者', RoleType.GHOST),
  item(OWN_BOOK.itemID, ItemSubType.ExclusiveExpBook, 3, 'record', '石匠手记', '使阿岳获得300点经验。', {
    exp: 300,
    useArg: { roleID: OWN_BOOK.roleID },
    exData: { roleID: OWN_BOOK.roleID },
  }),
  item(151, ItemSubType.DjfzCard, 5, 'double', '20级复制卡', '拥有一名20级以上的角色时，使另一名角色升到20级。', { judgeArg: { level: 20 } }),
  trialCard(115, '云汐', 3),
]
