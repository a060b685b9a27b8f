/**
 * Converts colours between hex text, packed numbers and four separate channels. `fromHex` widens
 * the short form to six digits and parses it again, while `toHex` and `toNumber` write red, green
 * and blue alone, so a round trip through text loses alpha.
 */
const HEX = /^#?([0-9a-f]{6})([0-9a-f]{2})?$/i
const SHORT_HEX = /^#?([0-9a-f])([0-9a-f])([0-9a-f])$/i

/** Channels from 0 to 255. */
export class Color {
  constructor(
    public r = 255,
    public g = 255,
    public b = 255,
    public a = 255,
  ) {}

  /** Reads "#1e3444" with or without the hash, alpha digits or doubled digits; anything else is black. */
  static fromHex(text: string): Color {
    const long = HEX.exec(text.trim())
    if (long) {
      const rgb = Number.parseInt(long[1], 16)
      return new Color(rgb >> 16, (rgb >> 8) & 255, rgb & 255, long[2] ? Number.parseInt(long[2], 16) : 255)
    }
    const short = SHORT_HEX.exec(text.trim())
    // The slice drops the full match and leaves three digits: "#f80" becomes "ff8800", which the
    // long pattern accepts.
    if (short) return Color.fromHex(short.slice(1).reduce((all, digit) => all + digit + digit, ''))
    return new Color(0, 0, 0)
  }

  toHex(): string {
    return `#${this.toNumber().toString(16).padStart(6, '0')}`
  }

  /** 0xrrggbb, without alpha. */
  toNumber(): number {
    return (this.r << 16) | (this.g << 8) | this.b
  }

  equals(other: { r: number; g: number; b: number; a?: number }): boolean {
    return this.r === other.r && this.g === other.g && this.b === other.b && this.a === (other.a ?? 255)
  }

  clone(): Color {
    return new Color(this.r, this.g, this.b, this.a)
  }
}
