/** Each kind of customization has plain entries, which everybody owns, and one to be earned, which has an item and shards. */
import { CustomizeType, StorePage } from '#common/define/Enums'

type Kind = keyof typeof CustomizeType

/** The name and look of the entry that is earned. `sign` is a meaning of `ui/kit/icons.ts`. */
const looks: Record<Kind, { name: string; sign: string }> = {
  moveFx: { name: '步步生莲', sign: 'lotus' },
  itemFx: { name: '金箔纸鹤', sign: 'crane' },
  hallwayFx: { name: '满天烟火', sign: 'firework' },
  honorTip: { name: '鸣锣开道', sign: 'gong' },
  sticker: { name: '喝口茶', sign: 'tea' },
  reviveFx: { name: '凤还巢', sign: 'relight' },
  knockoutFx: { name: '风卷残烛', sign: 'wind' },
  sprayPaint: { name: '照妖镜', sign: 'mirror' },
}

/** The treasure gives it away whole. Shards of the others are sold in the refreshing shop. */
const IN_TREASURE: Kind = 'moveFx'

export function plain(id: number, name: string, resId = '') {
  return { id, name, resId, default: 1, isShow: 1 }
}

/** The entry that former events gave away. It has no item and can't be made. */
export function given(kind: Kind, name: string, resId: string) {
  return { id: givenId(CustomizeType[kind]), name, resId, isShow: 1 }
}

export const givenId = (type: CustomizeType) => 7200 + 10 * type

/**
 * The entry that is earned. Its id is also that of its item. The client takes the eight ids that follow for the same item, so kinds are ten
 * apart.
 */
export function earned(kind: Kind) {
  const type = CustomizeType[kind]
  const id = 7000 + 10 * type
  const { name, sign: resId } = looks[kind]
  return {
    id,
    name,
    resId,
    itemId: id,
    materialId: 7100 + type,
    materialRequire: 20,
    isShow: 1,
    go2GetArgs: { shop: kind === IN_TREASURE ? StorePage.Treasure : StorePage.BinFen },
  }
}

/** For the table of items. */
export const earnedEntries = (Object.keys(looks) as Kind[]).map((kind) => ({ ...earned(kind), type: CustomizeType[kind], sign: looks[kind].sign }))

/** The customization screen has no page for this kind, so nothing could be made of its shards. */
const hasPage = (type: CustomizeType) => type !== CustomizeType.knockoutFx

export const soldInShards = earnedEntries.filter(({ type, go2GetArgs }) => hasPage(type) && go2GetArgs.shop === StorePage.BinFen)

export const entryLinks = { item: (row: { itemId?: number; materialId?: number }) => [row.itemId, row.materialId] }
