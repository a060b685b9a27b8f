const HEADER = {
  bfType: [0, 2],
  bfSize: [2, 4],
  bfReserved: [6, 4],
  bfOffBits: [10, 4],
  biSize: [14, 4],
  biWidth: [18, 4],
  biHeight: [22, 4],
  biPlanes: [26, 2],
  biBitCount: [28, 2],
  biCompression: [30, 4],
  biSizeImage: [34, 4],
  biXPelsPerMeter: [38, 4],
  biYPelsPerMeter: [42, 4],
  biClrUsed: [46, 4],
  biClrImportant: [50, 4],
} satisfies Record<string, [offset: number, bytes: number]>

type HeaderField = keyof typeof HEADER
/** 0xrrggbb, or the same as six digits. */
type Rgb = number | string

const HEADER_BYTES = 54
/** "BM" */
const SIGNATURE = 19778
const PREFIX = 'data:image/bmp;base64,'

/** A BMP picture of 24 bits in memory. y counts from the top; the file holds its rows from the bottom. */
export class BitMap {
  width = 0
  height = 0
  private bytes = new Uint8Array(HEADER_BYTES)

  /** Black, unless it is filled. */
  create(width: number, height: number, fill: Rgb | null = null): void {
    this.width = width
    this.height = height
    const biSizeImage = this.stride * height
    const bfSize = HEADER_BYTES + biSizeImage
    this.bytes = new Uint8Array(bfSize)
    const header = {
      bfType: SIGNATURE,
      bfSize,
      bfOffBits: HEADER_BYTES,
      biSize: 40,
      biWidth: width,
      biHeight: height,
      biPlanes: 1,
      biBitCount: 24,
      biSizeImage,
    }
    for (const [field, value] of Object.entries(header)) this.setHeaderValue(field as HeaderField, value)
    if (!fill) return
    for (let y = 0; y < height; y++) for (let x = 0; x < width; x++) this.setPixel(x, y, fill)
  }

  /** Pixels outside the picture are ignored. */
  setPixel(x: number, y: number, color: Rgb): void {
    if (this.holds(x, y)) this.write(this.offset(x, y), 3, typeof color === 'string' ? Number.parseInt(color.replace('#', ''), 16) : color)
  }

  /** Pixels outside the picture are black. */
  getPixel(x: number, y: number): [red: number, green: number, blue: number] {
    const rgb = this.holds(x, y) ? this.read(this.offset(x, y), 3) : 0
    return [rgb >> 16, (rgb >> 8) & 255, rgb & 255]
  }

  setHeaderValue(field: HeaderField, value: number): void {
    this.write(...HEADER[field], value)
  }

  getHeaderValue(field: HeaderField): number {
    return this.read(...HEADER[field])
  }

  /** A data address. */
  toBase64(): string {
    return PREFIX + btoa(Array.from(this.bytes, (byte) => String.fromCharCode(byte)).join(''))
  }

  /** The text has to come without the beginning of the data address. */
  fromBase64(text: string): void {
    this.bytes = Uint8Array.from(atob(text.replace(/[^A-Za-z0-9+/]/g, '')), (char) => char.charCodeAt(0))
    this.width = this.getHeaderValue('biWidth')
    this.height = this.getHeaderValue('biHeight')
  }

  /** Rows are filled up to whole fours of bytes. */
  private get stride(): number {
    return 4 * Math.ceil((3 * this.width) / 4)
  }

  private holds(x: number, y: number): boolean {
    return x >= 0 && x < this.width && y >= 0 && y < this.height
  }

  private offset(x: number, y: number): number {
    return HEADER_BYTES + (this.height - 1 - y) * this.stride + 3 * x
  }

  /** The lowest byte first. */
  private write(offset: number, bytes: number, value: number): void {
    for (let i = 0; i < bytes; i++) this.bytes[offset + i] = value >>> (8 * i)
  }

  private read(offset: number, bytes: number): number {
    return this.bytes.subarray(offset, offset + bytes).reduceRight((value, byte) => value * 256 + byte, 0)
  }
}
