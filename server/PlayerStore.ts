import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'
import { renameNew } from '#content/build/renameNew'
import type { PlayerRecord } from '#server/Player'

const WRITE_DELAY_MS = 300

/** Keeps the players in a JSON file, so that they outlive the server. */
export class PlayerStore {
  private timer: NodeJS.Timeout | undefined

  constructor(
    private readonly file: string,
    private readonly records: () => PlayerRecord[],
  ) {}

  /** Throws if the file cannot be read, because it would be overwritten otherwise. */
  read(): PlayerRecord[] {
    if (!existsSync(this.file)) return []
    try {
      return JSON.parse(readFileSync(this.file, 'utf8'))
    } catch (error) {
      throw new Error(`${this.file} holds no players: mend it or take it away`, { cause: error })
    }
  }

  /** Writes the file a moment later, so that several changes are written together. */
  scheduleWrite(): void {
    this.timer ??= setTimeout(() => {
      try {
        this.write()
      } catch (error) {
        // The game goes on without, and the next change tries again.
        console.error(`The players can't be kept: ${error instanceof Error ? error.message : error}`)
      }
    }, WRITE_DELAY_MS)
  }

  write(): void {
    clearTimeout(this.timer)
    this.timer = undefined
    mkdirSync(dirname(this.file), { recursive: true })
    writeFileSync(`${this.file}.new`, JSON.stringify(this.records()))
    renameNew(this.file)
  }
}
