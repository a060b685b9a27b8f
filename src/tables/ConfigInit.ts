/** Finds the reader of each table. Every file in `readers/` registers its own. */
import type { TableSource } from '#tables/BaseConfig'
import { readers } from '#tables/registry'

import.meta.glob(['./readers/**/*.ts', '!./readers/**/*.test.ts'], { eager: true })

export type TableParser = (source: TableSource) => void

/** Tables of which a channel may have its own file. */
const channel_dic: Record<number, string[]> = { 1: ['server_config'] }

export class ConfigInit {
  static readonly inst = new ConfigInit()

  readonly parserMap = new Map<string, TableParser>([...readers].map(([name, reader]) => [name, (source) => reader.init(source)]))

  /** Table names are file names without folder and ending. */
  getParser(name: string): TableParser | undefined {
    return this.parserMap.get(name)
  }

  /** From now on the channel's own files are read. */
  set channel_endfix(channel: number) {
    for (const name of channel_dic[channel] ?? []) {
      const parser = this.parserMap.get(name)
      this.parserMap.delete(name)
      if (parser) this.parserMap.set(`${name}_${channel}`, parser)
    }
  }
}
