/** What the treasure draw and its exchange give, with the look of each in their lists. */
import { CustomizeType, ItemId } from '#common/define/Enums'
import { earned } from './customizations'

const [STONE, SKIN, CUSTOMIZE, FRAME, GOODS, ROLE] = [1, 2, 3, 4, 5, 8]

/** `sign` is a meaning of `ui/kit/icons.ts`, or a figure; `pictures/treasureIcon.ts` draws it. */
function prize(type: number, name: string, quality: number, sign: string, bigRes: string, bonus: object) {
  const fillsCell = /^(skin|book)/.test(sign)
  return {
    type,
    name,
    desc: name,
    level: quality,
    frame: quality,
    frameIcon: `${sign}_${quality}`,
    frameIconOffset: fillsCell ? [1, 13] : [9, 21],
    bigRes,
    bonus,
  }
}

/** Stones, which lead to the exchange where they buy that role. */
export function stones(roleID: number) {
  const bonus = { itemList: [{ id: ItemId.STONE, amount: 1 }] }
  return { ...prize(STONE, '灵石', 5, 'stone', String(roleID), bonus), frameIcon: undefined }
}

export const role = (id: number, name: string) => prize(ROLE, name, 5, `skin${id}01`, String(id), { roleList: [{ id, forever: 1 }] })
export const skin = (id: number, name: string) => prize(SKIN, name, 4, `skin${id}`, String(id), { skinList: [{ id, forever: 1 }] })
export const frame = (id: number, name: string) => prize(FRAME, name, 4, 'lamp', String(id), { frameList: [{ id }] })
export const goods = (name: string, quality: number, sign: string, bonus: object) => prize(GOODS, name, quality, sign, `large_${sign}_${quality}`, bonus)

const { id, name } = earned('moveFx')
export const lotusSteps = prize(CUSTOMIZE, name, 5, 'lotus', 'LotusSteps', { customizeList: [{ id, customizeType: CustomizeType.moveFx }] })
