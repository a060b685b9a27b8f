import { existsSync, mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'
import type { PlayerRecord } from '#server/Player'

const DELAY = 300

/** Players that outlive the server, in one JSON file. */
export class PlayerStore {
  private _timer: NodeJS.Timeout | undefined

  constructor(
    private readonly _file: string,
    private readonly _records: () => PlayerRecord[],
  ) {}

  /** Throws rather than starting afresh over a file that it cannot read. */
  read(): PlayerRecord[] {
    if (!existsSync(this._file)) return []
    try {
      return JSON.parse(readFileSync(this._file, 'utf8'))
    } catch (error) {
      throw new Error(`${this._file} holds no players: mend it or take it away`, { cause: error })
    }
  }

  /** Soon, together with what else changes until then. */
  changed(): void {
    this._timer ??= setTimeout(() => this.write(), DELAY)
  }

  /** Nobody finds half a file. */
  write(): void {
    clearTimeout(this._timer)
    this._timer = undefined
    mkdirSync(dirname(this._file), { recursive: true })
    writeFileSync(`${this._file}.new`, JSON.stringify(this._records()))
    renameSync(`${this._file}.new`, this._file)
  }
}
