import { sample } from '../sample'
import { ghostLines, humanLines } from './music'

/** The attribute that skins raise. */
const SPEED = 1

const skins = [
  { id: 1001, roleID: 101, name: '金铃', bgRes: 'metal' },
  { id: 1002, roleID: 102, name: '青禾', bgRes: 'wood' },
  { id: 1003, roleID: 103, name: '听澜', bgRes: 'water' },
  { id: 1004, roleID: 104, name: '小焰', bgRes: 'fire' },
  { id: 1005, roleID: 105, name: '阿岳', bgRes: 'earth' },
  { id: 2001, roleID: 201, name: '残灯', bgRes: 'ghost' },
  { id: 1101, roleID: 101, name: '上元红妆', bgRes: 'metal', quality: 5, skinProps: [[SPEED, 5]] },
  { id: 1103, roleID: 103, name: '月白', bgRes: 'water', quality: 4, skinProps: [[SPEED, 3]] },
  { id: 2101, roleID: 201, name: '青磷', bgRes: 'ghost', quality: 4, skinProps: [[SPEED, 3]] },
]

/** The items of a skin: 20000 + its id stands for it, 30000 + its id is its portrait. */
export default sample(
  'skin',
  skins.map((skin) => ({
    quality: 3,
    ...skin,
    itemId: 20_000 + skin.id,
    avatarItemId: 30_000 + skin.id,
    imgRes: String(skin.id),
    bunldName: 'db',
    dbRes: `skin${skin.id}`,
    bigBgRes: 'BgTown',
    shaderName: 'noAdd',
    sound_dialogue: skin.bgRes === 'ghost' ? ghostLines : humanLines,
    dynamic: 1,
    width: 60,
    height: 114,
  })),
  { role: (skin) => [skin.roleID], item: (skin) => [skin.itemId, skin.avatarItemId] },
)
