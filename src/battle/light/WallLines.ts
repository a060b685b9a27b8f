import { ShaderUniformDefine } from '#common/define/ShaderDefine'

const { MAX_LIGHT_NUM, MAX_LINE_NUM } = ShaderUniformDefine

/** The walls that cast shadows in this tick, by the render index of their light. What the data texture has no room for is dropped. */
export class WallLines {
  readonly counts = new Uint8Array(MAX_LIGHT_NUM)
  /** x and y of both ends of each line, in canvas pixels from the left and bottom edges. */
  readonly ends = new Float64Array(MAX_LIGHT_NUM * MAX_LINE_NUM * 4)

  /** Index in `ends` of the line's four numbers. */
  static startOf(light: number, line: number): number {
    return (light * MAX_LINE_NUM + line) * 4
  }

  clear(): void {
    this.counts.fill(0)
  }

  /** The line's four numbers are copied. */
  add(light: number, line: Float64Array, skipDuplicate: boolean): void {
    if (light >= MAX_LIGHT_NUM || this.counts[light] === MAX_LINE_NUM || (skipDuplicate && this.has(light, line))) return
    this.ends.set(line, WallLines.startOf(light, this.counts[light]++))
  }

  private has(light: number, line: Float64Array): boolean {
    const { ends } = this
    for (let i = 0; i < this.counts[light]; i++) {
      const at = WallLines.startOf(light, i)
      if (ends[at] === line[0] && ends[at + 1] === line[1] && ends[at + 2] === line[2] && ends[at + 3] === line[3]) return true
    }
    return false
  }
}
