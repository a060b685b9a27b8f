import { appendFileSync, existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'
import { renameNew } from '#content/build/renameNew'
import type { Player, PlayerRecord } from '#server/Player'

/** The file is written anew when it is so many times as long as it was then. */
const MAX_GROWTH = 5

function isRunning(id: number): boolean {
  try {
    return id > 0 && process.kill(id, 0)
  } catch (error) {
    // Somebody else's process.
    return (error as NodeJS.ErrnoException).code === 'EPERM'
  }
}

function isRecord(one: Partial<PlayerRecord> | null): one is PlayerRecord {
  return typeof one?.userInfo?.userID === 'string' && !!one.parts
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch (error) {
    const lines = text.split('\n').slice(0, -1)
    if (lines.length === 0) throw error
    return lines.flatMap((line) => JSON.parse(line))
  }
}

/**
 * Keeps the players in a file, so that they outlive the server. At rest it is a JSON array of them. While the server runs, further lines are added, each with
 * an array of those who have changed; one that was cut off when the process was killed doesn't count.
 */
export class PlayerStore {
  /** By user id, as they were at the last look. */
  private readonly texts = new Map<string, string>()
  private readonly unwritten = new Set<string>()
  /** Bytes of the file, and those from which on it is written anew. */
  private length = 0
  private maxLength = 0
  private hasFailed = false

  constructor(
    private readonly file: string,
    private readonly log: (line: string) => void,
  ) {}

  /** Throws if the file can't be read or belongs to another server: it would be overwritten otherwise. */
  read(): PlayerRecord[] {
    this.lock()
    if (!existsSync(this.file)) return []
    const text = readFileSync(this.file, 'utf8')
    try {
      const records = [parse(text)].flat() as PlayerRecord[]
      if (!records.every(isRecord)) throw new Error('there is something else in it')
      return [...new Map(records.map((record) => [record.userInfo.userID, record])).values()]
    } catch (error) {
      rmSync(this.lockFile, { force: true })
      throw new Error(`${this.file} holds no players: mend it or take it away`, { cause: error })
    }
  }

  /** These stand in the file as they are. */
  remember(players: readonly Player[]): void {
    for (const { userID, text } of players) this.texts.set(userID, text)
  }

  /** Whatever has happened between two players comes into the same line. */
  write(players: readonly Player[]): void {
    for (const { userID, text } of players) {
      if (this.texts.get(userID) === text) continue
      this.texts.set(userID, text)
      this.unwritten.add(userID)
    }
    if (this.unwritten.size > 0) this.tryTo(() => (this.length < this.maxLength ? this.append() : this.writeAll()))
  }

  close(players: readonly Player[]): void {
    this.write(players)
    if (this.length > 0) this.tryTo(() => this.writeAll())
    rmSync(this.lockFile, { force: true })
  }

  private get lockFile(): string {
    return `${this.file}.lock`
  }

  private lock(): void {
    const owner = existsSync(this.lockFile) ? Number(readFileSync(this.lockFile, 'utf8')) : 0
    if (owner !== process.pid && isRunning(owner)) {
      throw new Error(`${this.file} is in use by another server, process ${owner}. If that is none, delete ${this.lockFile}`, { cause: owner })
    }
    mkdirSync(dirname(this.file), { recursive: true })
    writeFileSync(this.lockFile, String(process.pid))
  }

  /** The game goes on without, and the next look tries again. */
  private tryTo(write: () => void): void {
    try {
      write()
      this.unwritten.clear()
      this.hasFailed = false
    } catch (error) {
      if (!this.hasFailed) this.log(`The players can't be kept: ${error instanceof Error ? error.message : error}`)
      this.hasFailed = true
      // The last line may be cut off.
      this.maxLength = 0
    }
  }

  private append(): void {
    const line = this.lineOf([...this.unwritten].map((userID) => this.texts.get(userID)!))
    appendFileSync(this.file, line)
    this.length += Buffer.byteLength(line)
  }

  private writeAll(): void {
    const line = this.lineOf([...this.texts.values()])
    writeFileSync(`${this.file}.new`, line)
    renameNew(this.file)
    this.length = Buffer.byteLength(line)
    this.maxLength = MAX_GROWTH * this.length
  }

  private lineOf(texts: readonly string[]): string {
    return `[${texts.join(',')}]\n`
  }
}
