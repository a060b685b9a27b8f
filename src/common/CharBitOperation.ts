import { ByteTool } from '#common/ByteTool'

/** Flags in a text by index, from 0. */
export class CharBitOperation {
  constructor(private _data: string | null | undefined = '') {}

  GetBit(index: number): number {
    return ByteTool.getBytesBit(this._data, index + 1)
  }

  SetBit(index: number): void {
    this._data = ByteTool.setBytesBit(this._data ?? '', index + 1, 1)
  }

  ClrBit(index: number): void {
    this._data = ByteTool.setBytesBit(this._data ?? '', index + 1, 0)
  }
}
