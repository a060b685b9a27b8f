/** The item rows of equipment, and of what raises it. */
import { ItemPageType, ItemSubType, ItemType, RoleType, StatusProp } from '#common/define/Enums'
import type { Item } from './itemRow'
import { item } from './itemRow'
import roles from './rows/role'

const { Dao, ShuFive, Gui, ShuJudge, ShuFiveUpgradeCard, ShuJudgeUpgradeCard } = ItemSubType
const { MoveSpeed, BoxSpeed, CofferSpeed, RescueSpeed, FanScope, DangerWarning } = StatusProp
/**
 * Its length is also the distance between the two kinds of one role in ofRoles. A role has ten ids
 * there, so a sixth level would run into the next kind.
 */
const LEVELS = [1, 2, 3, 4, 5]

/** Five levels, `first` to `first` + 4; each adds `step` to the bonus `valueDesc`. */
function piece(first: number, subType: ItemSubType, sign: string, name: string, bonus: string, valueDesc: number, step: number, owner?: number): Item[] {
  // Relies on the order of the enum: Dao and ShuFive must not lie above ShuFive, and the two kinds
  // of the other camp must.
  const pageType = subType <= ShuFive ? ItemPageType.FiveEle : ItemPageType.Judge
  return LEVELS.map((level) => {
    // Rounding removes the noise of binary fractions: -0.4 * 3 is -1.2000000000000002, and becomes
    // -1.2.
    const value = Number((step * level).toFixed(1))
    // The level serves as the quality too, and so picks the icon. The text takes the value without
    // its sign, because the wording already says that a cooldown gets shorter: level 3 of 4231
    // reads 1.2, while divDesc keeps -1.2. Ids are consecutive, so `first + level` is the next
    // level's: 4003 leads to 4004, and 4005 to 0, as nothing follows. The sellPrice given here
    // overrides the one that item works out.
    return item(first + level - 1, subType, level, sign, name, bonus.replace('X', String(Math.abs(value))), {
      type: ItemType.EQUIP,
      pageType,
      level,
      owner,
      subID: first,
      nextID: level < LEVELS.length ? first + level : 0,
      exp: 50 * level,
      exchangeMoney: 100 * level,
      sellPrice: { money: 100 * level },
      divDesc: { descList: [{ id: valueDesc, value }] },
    })
  })
}

/**
 * Any subType but ShuFiveUpgradeCard gets the words and page of the judges. The quality is also
 * the level.
 */
function card(id: number, subType: ItemSubType, quality: number, name: string, exp: number): Item {
  const [art, pageType] = subType === ShuFiveUpgradeCard ? ['道术', ItemPageType.FiveEle] : ['诡术', ItemPageType.Judge]
  return item(id, subType, quality, 'levelUp', name, `升级${art}装备时提供${exp}点经验。`, { type: ItemType.EQUIP, pageType, level: quality, exp, combine: 1 })
}

/** Kinds that have pieces for each role, but for those that have special ones in their place. Two kinds fill a role's own slots. */
const ofRoles = [
  { camp: RoleType.HUMAN, subType: ShuFive, sign: 'sense', art: '耳力', bonus: '感知范围+X', valueDesc: DangerWarning, step: 10, except: [101] },
  { camp: RoleType.HUMAN, subType: ShuFive, sign: 'unlock', art: '手艺', bonus: '玄关速度+X%', valueDesc: CofferSpeed, step: 1, except: [101, 102, 105] },
  { camp: RoleType.GHOST, subType: ShuJudge, sign: 'dash', art: '身法', bonus: '移动速度+X', valueDesc: MoveSpeed, step: 2, except: [301] },
  { camp: RoleType.GHOST, subType: ShuJudge, sign: 'lamp', art: '目力', bonus: '灯光范围+X', valueDesc: FanScope, step: 6, except: [301] },
].flatMap(({ camp, subType, sign, art, bonus, valueDesc, step, except }, i) =>
  roles.rows
    .filter(({ id, type, isShow }) => isShow && type === camp && !except.includes(Number(id)))
    .flatMap(({ id, name }) => piece(70_000 + 10 * Number(id) + LEVELS.length * (i % 2), subType, sign, `${name}的${art}`, bonus, valueDesc, step, Number(id))),
)

/**
 * Pieces with an owner here stand in for those that ofRoles leaves out, so both have to change
 * together: 101 and 301 have two each, 102 and 105 one each beside the one from ofRoles. The
 * generated ids start at 70 000 + 10 times the role, such as 71020 to 71024 for the first kind of
 * 102, far from the ones written by hand.
 */
export const equipment = [
  ...piece(4001, Dao, 'dash', '轻身', '移动速度+X', MoveSpeed, 2),
  ...piece(4011, Dao, 'candle', '明灯', '灯光范围+X', FanScope, 10),
  ...piece(4021, Dao, 'heal', '援手', '救援速度+X%', RescueSpeed, 2),
  ...piece(4031, Dao, 'key', '快手', '开箱速度+X%', BoxSpeed, 2),
  ...piece(4101, ShuFive, 'flash', '铃音不绝', '金光的冷却缩短X秒', 11, -1, 101),
  ...piece(4111, ShuFive, 'bell', '金声远振', '感知范围+X', DangerWarning, 10, 101),
  ...piece(4121, ShuFive, 'regen', '生生不息', '救援速度+X%', RescueSpeed, 3, 102),
  ...piece(4131, ShuFive, 'guard', '不动如山', '玄关速度+X%', CofferSpeed, 1, 105),
  ...piece(4201, Gui, 'track', '夜行', '移动速度+X', MoveSpeed, 2),
  ...piece(4211, Gui, 'sense', '阴眼', '灯光范围+X', FanScope, 10),
  ...piece(4221, Gui, 'attack', '利爪', '挥袖的冷却缩短X秒', 13, -0.1),
  ...piece(4231, Gui, 'curse', '急咒', '技能的冷却缩短X秒', 14, -0.4),
  ...piece(4301, ShuJudge, 'grasp', '阴魂不散', '鬼手的冷却缩短X秒', 12, -1, 301),
  ...piece(4311, ShuJudge, 'scream', '长夜哀声', '灯光范围+X', FanScope, 15, 301),
  ...ofRoles,
  card(4901, ShuFiveUpgradeCard, 2, '道术心得', 100),
  card(4902, ShuFiveUpgradeCard, 4, '道术秘卷', 400),
  card(4911, ShuJudgeUpgradeCard, 2, '诡术心得', 100),
  card(4912, ShuJudgeUpgradeCard, 4, '诡术秘卷', 400),
]
