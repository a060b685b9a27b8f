/*
 * Wraps a flag text for `ByteTool`, adding 1 to each index because positions there start at 1.
 */
import { ByteTool } from '#common/ByteTool'

/** Flags in a text by index, from 0. */
export class CharBitOperation {
  constructor(private data: string | null | undefined = '') {}

  GetBit(index: number): number {
    return ByteTool.getBytesBit(this.data, index + 1)
  }

  /**
   * Without the fallback, `setBytesBit` would refuse a null text and set nothing.
   */
  SetBit(index: number): void {
    this.data = ByteTool.setBytesBit(this.data ?? '', index + 1, 1)
  }

  ClrBit(index: number): void {
    this.data = ByteTool.setBytesBit(this.data ?? '', index + 1, 0)
  }
}
