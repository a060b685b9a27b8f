/*
 * Runs the store against a real file in a temporary folder and judges it by what is on the disk
 * afterwards. A second store opened on the same path plays the next start of the server, even
 * while the first is still in use, so a lock held by this very process must not stop it.
 */
import { mkdirSync, mkdtempSync, readFileSync, rmdirSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, beforeEach, expect, test } from 'vitest'
import { Player } from '#server/Player'
import { PlayerStore } from '#server/PlayerStore'

const folder = mkdtempSync(join(tmpdir(), 'players-'))
const file = join(folder, 'players.json')
const logged: string[] = []
const open = () => new PlayerStore(file, (line) => logged.push(line))
/** What another start would find if this process were killed now. */
const money = () =>
  Object.fromEntries(
    open()
      .read()
      .map(({ userInfo }) => [userInfo.uid, userInfo.money]),
  )
const playerOf = (userID: string, uid: string) => new Player({ userInfo: { userID, uid, money: 0 }, parts: {} })

beforeEach(() => {
  rmSync(file, { force: true })
  logged.length = 0
})
afterAll(() => rmSync(folder, { recursive: true, maxRetries: 5 }))

test('a file from before is taken over; only who has changed is written, at once with everybody else who has', () => {
  writeFileSync(file, JSON.stringify(['lin', 'mei', 'bao'].map((uid, i) => playerOf(`${i}`, uid).record)))
  const store = open()
  const players = store.read().map((record) => new Player(record))
  store.remember(players)
  const [lin, mei] = players
  const pay = (from: Player, to: Player) => {
    from.userInfo.money--
    to.userInfo.money++
    store.write(players)
  }
  pay(lin, mei)
  expect(money()).toEqual({ lin: -1, mei: 1, bao: 0 })
  const before = readFileSync(file, 'utf8')
  // Reading `userInfo` marks all three players as touched though nothing has changed, so the next
  // write has to compare their JSON and leave the file as it is.
  expect(players.map(({ userInfo }) => userInfo.money)).toEqual([-1, 1, 0])
  store.write(players)
  expect(readFileSync(file, 'utf8')).toBe(before)
  pay(lin, mei)
  const added = readFileSync(file, 'utf8').slice(before.length)
  expect(JSON.parse(added).map(({ userInfo }: Player) => userInfo.uid)).toEqual(['lin', 'mei'])
  // Killed in the middle of a line.
  writeFileSync(file, before + added + added.slice(0, -20))
  // The second payment makes -2 and 2, and the cut line after it must not keep these from being
  // read.
  expect(money()).toEqual({ lin: -2, mei: 2, bao: 0 })
  store.close(players)
  // Closing folds the lines into a single JSON array, which also gets rid of the cut one.
  expect(JSON.parse(readFileSync(file, 'utf8'))).toHaveLength(3)
})

test('what can’t be written is said once, and written as soon as it can be', () => {
  const store = open()
  store.read()
  const player = playerOf('1', 'lin')
  // A folder in the place of this file makes each write fail.
  mkdirSync(`${file}.new`)
  for (let i = 0; i < 3; i++) {
    player.userInfo.money++
    store.write([player])
  }
  expect(logged).toEqual([expect.stringContaining("can't be kept")])
  rmdirSync(`${file}.new`)
  store.write([player])
  // Nothing changed after the third failure, so the store itself must remember that 3 is still
  // unwritten.
  expect(money()).toEqual({ lin: 3 })
})

// The last text is broken in a line that was ended, unlike the cut line above, which is passed
// over.
test.each(['{', '', '[{"userInfo":{"userID":"1"', '{"name":"wispwold"}', '[1, 2]', '[]\n{broken}\n'])('a file with %j is left alone', (text) => {
  writeFileSync(file, text)
  expect(() => open().read()).toThrow(`${file} holds no players: mend it or take it away`)
  expect(readFileSync(file, 'utf8')).toBe(text)
})

test('a file belongs to one server, until that ends in whichever way', () => {
  const lock = `${file}.lock`
  // The parent process is certain to be another one and still running.
  writeFileSync(lock, String(process.ppid))
  expect(() => open().read()).toThrow(`in use by another server, process ${process.ppid}`)
  writeFileSync(lock, '99999999')
  expect(open().read()).toEqual([])
})
