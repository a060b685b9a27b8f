/** Each kind of customization has plain entries, which everybody owns, and one to be earned, which has an item and shards. */
import { CustomizeType } from '#common/define/enums/players'

type Kind = keyof typeof CustomizeType

/** `sign` is a meaning of `ui/kit/icons.ts`. */
const looks: Record<Kind, { name: string; sign: string }> = {
  moveFx: { name: '步步生莲', sign: 'track' },
  itemFx: { name: '金箔纸鹤', sign: 'crane' },
  hallwayFx: { name: '满天烟火', sign: 'firework' },
  honorTip: { name: '鸣锣开道', sign: 'gong' },
  sticker: { name: '喝口茶', sign: 'tea' },
  reviveFx: { name: '凤还巢', sign: 'relight' },
  knockoutFx: { name: '风卷残烛', sign: 'wind' },
  sprayPaint: { name: '照妖镜', sign: 'mirror' },
}

export function plain(id: number, name: string) {
  return { id, name, default: 1, isShow: 1 }
}

/** Its id is that of its item, and no other kind has it; the eight ids that follow count as the same item. */
export function earned(kind: Kind) {
  const type = CustomizeType[kind]
  const id = 7000 + 10 * type
  return { id, name: looks[kind].name, itemId: id, materialId: 7100 + type, materialRequire: 20, isShow: 1 }
}

/** For the table of items. */
export const earnedEntries = (Object.keys(looks) as Kind[]).map((kind) => ({ ...earned(kind), type: CustomizeType[kind], sign: looks[kind].sign }))

export const entryLinks = { item: (row: { itemId?: number; materialId?: number }) => [row.itemId, row.materialId] }
