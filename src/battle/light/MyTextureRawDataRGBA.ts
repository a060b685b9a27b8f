/** The bytes of a data texture. Each cell is a block of equal texels, so that a program can't miss it. */
export class MyTextureRawDataRGBA {
  readonly scaleSize = 5
  /** Texels. */
  width = 0
  height = 0
  /** Four for each texel, row 0 first. */
  data = new Uint8Array(0)
  private texels = new Uint32Array(0)

  create(cellsAcross: number, cellsDown: number): this {
    this.width = cellsAcross * this.scaleSize
    this.height = cellsDown * this.scaleSize
    this.data = new Uint8Array(this.width * this.height * 4)
    this.texels = new Uint32Array(this.data.buffer)
    return this
  }

  reset(): void {
    this.data.fill(0)
  }

  /** Stores the whole part of each value, modulo 256. The cell must lie inside the buffer. */
  setPixel(cellX: number, cellY: number, red = 0, green = 0, blue = 0, alpha = 0): void {
    const { data, texels, width, scaleSize } = this
    const first = (cellY * width + cellX) * scaleSize
    data[first * 4] = red
    data[first * 4 + 1] = green
    data[first * 4 + 2] = blue
    data[first * 4 + 3] = alpha
    for (let row = 0; row < scaleSize; row++) {
      for (let column = 0; column < scaleSize; column++) texels[first + row * width + column] = texels[first]
    }
  }
}
