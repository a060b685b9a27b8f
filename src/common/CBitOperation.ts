/** Flags that the server keeps in the bits of a number, 0 the lowest. */
export class CBitOperation {
  m_nNumber: number

  /** Values other than positive numbers hold no flags. */
  constructor(value?: number) {
    this.m_nNumber = value && value > 0 ? value : 0
  }

  get number(): number {
    return this.m_nNumber
  }

  GetBit(n: number): number {
    return (this.m_nNumber >>> n) & 1
  }

  SetBit(n: number): void {
    this.m_nNumber = (this.m_nNumber | (1 << n)) >>> 0
  }

  ClrBit(n: number): void {
    this.m_nNumber = (this.m_nNumber & ~(1 << n)) >>> 0
  }
}

/** Reads a single flag; bits count from 0. Some records have more than 32 of them. */
export function hasBit(flags: number | undefined, bit: number): boolean {
  return Math.floor((flags ?? 0) / 2 ** bit) % 2 === 1
}
