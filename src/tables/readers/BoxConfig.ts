import { DateUtil } from '#common/DateUtil'
import { ItemId, MultiplePayId } from '#common/define/Enums'
import type { BoxInfo } from '#models/vo/userRecords'
import { BaseConfig } from '#tables/BaseConfig'
import { derived } from '#tables/derived'
import { listOf } from '#tables/listOf'
import { ItemConfig } from '#tables/readers/ItemConfig'
import type { MultiplePayTypeData } from '#tables/readers/MultiplePayConfig'
import { MultiplePayConfig } from '#tables/readers/MultiplePayConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'
import { TableFormula } from '#tables/TableFormula'

export type Box = Pick<BoxInfo, 'id' | 'time'>

const unlockFormula = derived((_rows: readonly MultiplePayTypeData[]) =>
  TableFormula.compile(MultiplePayConfig.inst.getTypeData(MultiplePayId.MP_1)?.cost_arg?.args?.script),
)

/** A kind of box that players win; the next id is what an upgrade makes of it. */
export class BoxTypeData extends rowOf<'box'>() {
  /** The grade, from 1. */
  boxType!: number
  /** Seconds that unlocking takes. */
  cd!: number
  moneyNumRange!: [least: number, most: number]
  itemOut!: { id: number; rate?: number }[] | null
  /** Stands for it in lists of rewards. */
  itemID!: number

  getItemOutRate(itemId: number): { id: number; rate?: number } | null {
    return listOf(this.itemOut).find(({ id }) => id === itemId) ?? null
  }
}

export class BoxConfig extends BaseConfig<BoxTypeData> {
  declare static readonly inst: BoxConfig
  protected readonly typeDataClass = BoxTypeData

  /** Tickets that open the box now. */
  static getUnlockTicket(box: Box): number {
    return Math.ceil(secondsToWait(box) / (ItemConfig.inst.getTypeData(ItemId.BOX_TICKET)?.reduceTime ?? 0))
  }

  /** The price of opening the box now, after tickets have taken off `offset` seconds. NaN when the table has none. */
  static getUnlockSmoney(box: Box, offset = 0): number {
    return unlockFormula(MultiplePayConfig.inst.dicList)?.call(secondsToWait(box) - offset) ?? Number.NaN
  }
}

export function secondsToWait({ id, time }: Box): number {
  return time ? Math.floor(DateUtil.secondsLeft(time)) : (BoxConfig.inst.getTypeData(id)?.cd ?? 0)
}

/** "30分钟" or "2小时". */
export function waitText(seconds: number): string {
  const minutes = Math.ceil(seconds / 60)
  return minutes < 60 ? `${minutes}分钟` : `${Math.floor(minutes / 60)}小时`
}

registerTable('box', BoxConfig)
