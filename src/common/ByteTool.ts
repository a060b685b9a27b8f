const BYTE_SIZE = 8

type FlagText = string | null | undefined

/**
 * Flags that the server keeps in a text. Each character stands for a byte (one above 255 for two, the high one first);
 * positions count from 1 at the highest bit of the first byte.
 */
export const ByteTool = {
  BYTE_SIZE,

  /** 0 beyond the end. */
  getBytesBit(text: FlagText, position: number): number {
    if (!(position >= 1)) {
      console.warn(`getBytesBit pos:${position} 异常`)
      return 0
    }
    const [index, mask] = locateBit(position)
    return (bytesOf(text ?? '')[index] ?? 0) & mask ? 1 : 0
  },

  /** The text with that flag changed, made longer if necessary. Wrong arguments are logged and change nothing. */
  setBytesBit<T extends FlagText>(text: T, position: number, value: number): T | string {
    const mistake = findMistake(text, position, value)
    if (mistake) {
      console.warn(mistake)
      return text
    }
    const [index, mask] = locateBit(position)
    const bytes = bytesOf(text as string)
    while (bytes.length <= index) bytes.push(0)
    bytes[index] = value === 1 ? bytes[index] | mask : bytes[index] & ~mask
    return String.fromCharCode(...bytes)
  },

  /** The number that `count` flags from `position` on make together; the first is its highest bit. */
  getBytesNumber(text: FlagText, position: number, count: number): number {
    let number = 0
    for (let i = 0; i < count; i++) number = number * 2 + ByteTool.getBytesBit(text, position + i)
    return number
  },

  setBytesNumber<T extends FlagText>(text: T, position: number, count: number, number: number): T | string {
    let changed: T | string = text
    for (let i = 0; i < count; i++) changed = ByteTool.setBytesBit(changed, position + i, Math.floor(number / 2 ** (count - 1 - i)) % 2)
    return changed
  },

  /** For texts that hold one number after another, each of `width` flags. `field` counts from 1. */
  getBytesField(text: FlagText, field: number, width: number): number {
    return ByteTool.getBytesNumber(text, (field - 1) * width + 1, width)
  },

  setBytesField<T extends FlagText>(text: T, field: number, width: number, number: number): T | string {
    return ByteTool.setBytesNumber(text, (field - 1) * width + 1, width, number)
  },
}

function findMistake(text: unknown, position: number, value: number): string {
  if (value !== 0 && value !== 1) return `setBytesBit value:${value} 异常, 只能1或0`
  if (typeof text !== 'string') return `setBytesBit str:${text} 异常, 只能是字符串`
  if (!(position >= 1)) return `setBytesBit pos:${position} 异常, pos从1开始`
  return ''
}

function locateBit(position: number): [byte: number, mask: number] {
  const index = position - 1
  return [Math.floor(index / BYTE_SIZE), 0x80 >> (index % BYTE_SIZE)]
}

function bytesOf(text: string): number[] {
  const bytes: number[] = []
  for (let i = 0; i < text.length; i++) {
    const code = text.charCodeAt(i)
    if (code > 0xff) bytes.push(code >> 8)
    bytes.push(code & 0xff)
  }
  return bytes
}
