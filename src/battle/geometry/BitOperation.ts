import { CBitOperation } from '#common/CBitOperation'

/** A mask of `HinderType` bits that is put together step by step. The `On…` members work on a given value instead. */
export class BitOperation extends CBitOperation {
  OnSetBit(value: number, n: number): number {
    return value | (1 << n)
  }

  OnClrBit(value: number, n: number): number {
    return value & ~(1 << n)
  }

  OnGetBit(value: number, n: number): number {
    return (value >>> n) & 1
  }
}
