import { existsSync, mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'
import type { PlayerRecord } from '#server/Player'

const DELAY = 300

/** Keeps the players in a JSON file, so that they outlive the server. */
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

  /** Writes soon, together with the changes that follow until then. */
  changed(): void {
    this._timer ??= setTimeout(() => this.write(), DELAY)
  }

  /** Writes a new file and renames it, so that no reader finds half of one. */
  write(): void {
    clearTimeout(this._timer)
    this._timer = undefined
    mkdirSync(dirname(this._file), { recursive: true })
    writeFileSync(`${this._file}.new`, JSON.stringify(this._records()))
    renameSync(`${this._file}.new`, this._file)
  }
}
