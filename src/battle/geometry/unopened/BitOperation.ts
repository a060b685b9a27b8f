import { CBitOperation } from '#common/CBitOperation'

/** A mask of `HinderType` bits that can be changed bit by bit. The `On…` members change a given value instead. */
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
