import { BaseConfig } from '#tables/BaseConfig'

/** A table of lines, of which one is picked at random. */
export abstract class BaseLinesConfig<Row extends { content: string }> extends BaseConfig<Row> {
  /** "" when there are none. */
  getRand(): string {
    const rows = this.dicList
    return rows[Math.floor(1_000_000 * Math.random()) % rows.length]?.content ?? ''
  }
}
