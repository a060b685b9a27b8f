/*
 * Runs the record player and the record cache against a local test server whose recorded battles
 * are built by hand, so that what is heard can be compared word for word. A script becomes
 * downloads, `publish` puts them on the server, the player fetches them, and each call of `frame`
 * returns what the socket's listeners heard. The player, the global values and the server's
 * records are shared by all tests, so the state that matters is reset before each one. Opening a
 * module is only recorded, which keeps the battle itself from loading.
 */
import { zipSync } from 'fflate'
import { afterAll, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest'
import type { OnlineClient } from '#app/testing'
import { reachLoginScreen } from '#app/testing'
import { BattleTime } from '#common/BattleTime'
import { AUDIENCE_TYPE, RoleType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { BattlePomeloScoket } from '#net/BattlePomeloScoket'
import { CMD } from '#net/CMD'
import { storage } from '#platform/engine/storage'
import { web } from '#platform/net/web'
import type { BattleScript, Push } from '#server/records/recordBattle'
import { recordBattle, writeSubFiles } from '#server/records/recordBattle'
import { RecordMgr } from '#services/replay/RecordMgr'
import { RecordPlayer } from '#services/replay/RecordPlayer'
import { abandonLoading } from '#session/battle/loadingScreens'

let client: OnlineClient
let heard: string[]
const opened = vi.fn()
const requests = vi.spyOn(web, 'request')
const player = () => RecordPlayer.inst

/** Two frames in each sub-file, a hit in each frame. */
function script(frames: number, more: Record<number, Push[]> = {}): BattleScript {
  // A sub-file holds two frames, so `script(5)` makes three sub-files, with the frames 1 and 2, 3
  // and 4, and 5.
  return {
    frames,
    framesPerFile: 2,
    endTime: 1234,
    loadData: { usersInfo: [RoleType.HUMAN, RoleType.GHOST].map((camp) => ({ userID: `玩家${camp}`, camp })) },
    // The snapshot carries the first frame of its sub-file, so a test can tell where playing
    // began: `frameId: 3` means sub-file 2.
    battleData: (frameId) => ({ battleType: 8, frameId }),
    // Extra pushes come behind the hit and before the frame's own message, hence `hit1 end
    // frame1`.
    pushes: (frameId) => [['HIT', { frameId }], ...(more[frameId] ?? [])],
  }
}

function urlOf(name: string): string {
  return `http://127.0.0.1:${client.server.ports.gate}/record?name=${name}`
}

/**
 * Replaces what was published before under the same address, so a running battle can grow while it
 * is watched.
 */
function publish(downloads: Uint8Array[]): string {
  client.server.game.records.set('test', downloads)
  return urlOf('test')
}

/**
 * The ids in the order of the requests, repeated ones included. A request without an id adds
 * nothing.
 */
function asked(): string[] {
  return requests.mock.calls.flatMap(([{ url }]) => /&id=(\d+)/.exec(url)?.[1] ?? [])
}

/**
 * Empty when the call played nothing, as after the end or while the next sub-file is not there.
 */
function frame(): string {
  heard = []
  player().getFrame()
  return heard.join(' ')
}

const settled = () => client.tester.wait(2000)

/**
 * Waits two seconds after the start, so the statuses are complete when it returns. The last
 * callback of a successful download is marked with `done`.
 */
async function watchWhole(url: string, userID: string | null = '7'): Promise<string[]> {
  const statuses: string[] = []
  player().watchWholeRecord(url, userID, AUDIENCE_TYPE.RECORD, (status, done) => statuses.push(done ? `${status} done` : `${status}`))
  await settled()
  return statuses
}

beforeAll(async () => {
  client = await reachLoginScreen({ server: { dict: { BATTLE_BRO_FRAME: 9 } } })
  vi.spyOn(ModuleMgr, 'openModule').mockImplementation(opened)
  for (const level of ['log', 'error'] as const) vi.spyOn(console, level).mockImplementation(() => {})
})

afterAll(() => client.close())

beforeEach(() => {
  // The player is a singleton, so a download or a record left by the previous test has to go
  // before the shared state is reset.
  player().dispose()
  GlobalValue.watchRecord = false
  GlobalValue.clearAudienceData()
  Object.assign(MVCMgr.roomProxy, { roomId: 0, isMatching: false })
  // Clears the calls only; the replacement for `openModule` stays in place.
  opened.mockClear()
  requests.mockClear()
  const socket = new BattlePomeloScoket()
  socket.useLocalProtosConfig()
  socket.debug = false
  // The number 9 has to agree with the dictionary given to the server in `beforeAll`.
  Object.assign(socket, { abbrs: { 9: 'BATTLE_BRO_FRAME' } })
  const short = { HIT: 'hit', BATTLE_BRO_FRAME: 'frame', BATTLE_SETTLEMENT: 'end', BATTLE_BRO_START_MOVE: 'walk' }
  for (const [route, word] of Object.entries(short)) socket.on(route, (body) => heard.push(word + (body.frameId ?? '')))
  player().setSimPomelo(socket)
})

describe('a whole record', () => {
  it('plays the sample battle frame by frame', async () => {
    expect((await watchWhole(urlOf('sample'))).at(-1)).toBe('200 done')
    expect(opened.mock.calls).toMatchObject([[UIDefine.BattleLoadModule, true, { loadType: 1, loadInfo: { battleData: { mapId: 1, reconnectType: 1 } } }]])
    // Asks for far more frames than are expected and drops the empty answers.
    const frames = Array.from({ length: 15_000 }, frame).filter(Boolean)
    // Walking is removed because it occurs in some frames only. What remains must count up from 1
    // without a gap, and the last entry must be the settlement.
    expect(frames.map((heard) => heard.replaceAll('walk ', ''))).toEqual(frames.map((_, i) => `${i + 1 < frames.length ? 'frame' : 'end'}${i + 1}`))
    expect(frames.length).toBeGreaterThan(3000)
  })

  it('opens with the first snapshot once every sub-file is in, and follows the camp that a tester has named', async () => {
    GlobalValue.debugRecord = 0
    // Three sub-files give three statuses, and one more reports that the whole record is in.
    expect(await watchWhole(publish(recordBattle(script(5))), null)).toEqual(['200', '200', '200', '200 done'])
    expect(opened.mock.calls).toMatchObject([[UIDefine.BattlegroundLoad, true, { loadInfo: { battleData: { frameId: 1 } } }]])
    expect({ ...GlobalValue, watchUserId: GlobalValue.watchUserId }).toMatchObject({
      watchUserId: `玩家${RoleType.GHOST}`,
      debugRecord: -1,
      watchRecord: true,
      audienceType: AUDIENCE_TYPE.RECORD,
    })
    // The record gives the end in seconds, the battle clock holds milliseconds: 1234 becomes
    // 1,234,000.
    expect(BattleTime.inst.battleEndTime).toBe(1_234_000)
    expect(Array.from({ length: 6 }, frame)).toEqual([...[1, 2, 3, 4, 5].map((n) => `hit${n} frame${n}`), ''])
    expect(asked()).toEqual(['1', '2', '3'])
  })

  it('plays entries by their numbers, and stops at the settlement of the watched player only', async () => {
    const leaves = (settlementUserID: number): Push[] => [['BATTLE_SETTLEMENT', { settlementUserID }]]
    const [first, second] = writeSubFiles(script(4, { 1: leaves(8), 3: leaves(7) }))
    // Sub-file 2 is put first in the archive, so the right order can only come from the names.
    await watchWhole(publish([zipSync({ '2.bin': second, '1.bin': first })]))
    // The settlement of user 8 in frame 1 does not stop anything. That of user 7 ends the record
    // at once, so `frame3` is no longer heard.
    expect(Array.from({ length: 4 }, frame)).toEqual(['hit1 end frame1', 'hit2 frame2', 'hit3 end', ''])
    expect(player().loadingRecord).toBe(false)
  })

  it('passes over a damaged message and the end of a sub-file that is cut off', async () => {
    const [first, second] = writeSubFiles(script(3))
    // Overwrites the opening brace of the first hit's body. The length stays the same, so the
    // messages behind it are still found.
    first[Buffer.from(first).indexOf('HIT{') + 3] = 0
    // The last five bytes belong to the message that closes frame 2. Without it `hit2` has no end
    // of its own and is played together with frame 3.
    await watchWhole(publish([zipSync({ '1.bin': first.subarray(0, -5) }), zipSync({ '2.bin': second })]))
    expect(Array.from({ length: 3 }, frame)).toEqual(['frame1', 'hit2 hit3 frame3', ''])
  })

  // The first of two sub-files, so it is not marked as final and the player must ask for a second
  // one.
  const [first] = recordBattle(script(3))
  it.each([
    ['that is not there', [], ['404']],
    ['that stops short of its end', [first], ['200', '404']],
    ['with half an archive', [first, first.subarray(0, 40)], ['200', '200', '500']],
    ['with half a head', [zipSync({ '1.bin': writeSubFiles(script(1))[0].subarray(0, 20) })], ['200', '500']],
  ])('%s opens nothing, and leaves the player neither busy nor a spectator', async (_name, downloads, statuses) => {
    expect(await watchWhole(publish(downloads))).toEqual(statuses)
    expect([opened.mock.calls, player().loadingRecord, GlobalValue.isAudience, player().isWatchRecord]).toEqual([[], false, false, false])
  })

  it('can be cancelled at any sub-file', async () => {
    // Nine frames make five sub-files, so two are still to be asked for when the third request
    // triggers the abort.
    const download = player().watchWholeRecord(publish(recordBattle(script(9))), '7', AUDIENCE_TYPE.RECORD)
    await client.tester.until(() => asked().length > 2)
    download?.abort()
    await settled()
    expect([opened.mock.calls, player().loadingRecord, GlobalValue.isAudience, player().isWatchRecord]).toEqual([[], false, false, false])
  })

  it('reports a server that cannot be reached', async () => {
    const report = vi.spyOn(CMD.instance, 'clientErrorLog')
    expect(await watchWhole('http://127.0.0.1:1/record?name=x')).toEqual(['500'])
    expect(report.mock.calls).toEqual([[14, 'download failed: http://127.0.0.1:1/record?name=x&id=1, status: 0(no response)']])
  })

  it('makes the player a spectator only when it begins, so that a room which he enters before has its voice', async () => {
    const part = () => [GlobalValue.isAudience, GlobalValue.watchUserId]
    const begun = watchWhole(publish(recordBattle(script(5))))
    // Checked before the download is awaited, while the record has not begun.
    expect(part()).toEqual([false, null])
    await begun
    expect(part()).toEqual([true, '7'])
  })

  it.each([
    ['dispose', () => player().dispose()],
    ['clear', () => player().clear()],
    ['abort', (download?: { abort(): void }) => download?.abort()],
    ['another watch', () => player().watchSubRecord(urlOf('none'))],
    ['a room', () => Object.assign(MVCMgr.roomProxy, { roomId: 2 })],
    ['a match', () => Object.assign(MVCMgr.roomProxy, { isMatching: true })],
  ])('opens nothing after %s', async (_name, interrupt) => {
    // Interrupts at once, before anything can have arrived.
    interrupt(player().watchWholeRecord(urlOf('sample'), '7', AUDIENCE_TYPE.RECORD))
    await settled()
    expect([opened.mock.calls, player().loadingRecord]).toEqual([[], false])
  })

  it.each([
    ['its loading screen', () => void vi.spyOn(ModuleMgr, 'afterOpening').mockImplementationOnce((_id, done) => done(false, true)), () => {}],
    ['its battle', () => {}, abandonLoading],
  ])('that fails to open %s leaves the player’s next battle his own', async (_what, before, after) => {
    before()
    await watchWhole(publish(recordBattle(script(5))))
    after()
    expect([GlobalValue.watchRecord, GlobalValue.isAudience, player().loadingRecord]).toEqual([false, false, false])
  })

  it('leaves the player a spectator of the custom match that has begun meanwhile', async () => {
    player().watchWholeRecord(urlOf('sample'), '7', AUDIENCE_TYPE.RECORD)
    GlobalValue.isInBattle = true
    GlobalValue.setAudienceData('8')
    await settled()
    // `beforeEach` does not set this flag itself, so it is put back before the assertion, which
    // might fail and leave it to later tests.
    GlobalValue.isInBattle = false
    expect([opened.mock.calls, GlobalValue.isAudience, GlobalValue.watchUserId]).toEqual([[], true, '8'])
  })
})

describe('a running battle', () => {
  it('is joined in the middle, one sub-file ahead; one that is not written yet is asked for again after 3 s', async () => {
    const downloads = recordBattle(script(10))
    // Only three of the five sub-files exist so far. Watching starts at the second, which begins
    // with frame 3.
    player().watchSubRecord(publish(downloads.slice(0, 3)), 2, AUDIENCE_TYPE.TV)
    await settled()
    expect([asked(), opened.mock.calls]).toMatchObject([['2', '3'], [[UIDefine.BattlegroundLoad, true, { loadInfo: { battleData: { frameId: 3 } } }]]])
    expect(Array.from({ length: 5 }, frame)).toEqual([...[3, 4, 5, 6].map((n) => `hit${n} frame${n}`), ''])
    await settled()
    publish(downloads)
    // Two seconds after the failed request for sub-file 4 it is there, but the pause of 3 s has
    // not passed, so nothing new is asked.
    expect([frame(), asked(), player().loadingRecord]).toEqual(['', ['2', '3', '4'], true])
    await settled()
    // Plays nothing yet: frame 7 is still the first one heard below.
    frame()
    await settled()
    expect(Array.from({ length: 5 }, frame)).toEqual([...[7, 8, 9, 10].map((n) => `hit${n} frame${n}`), ''])
    expect([asked(), opened.mock.calls.length]).toEqual([['2', '3', '4', '4', '5'], 1])
  })

  it('goes on behind an archive that cannot be read, but not for ever', async () => {
    const junk = new Uint8Array(30)
    player().watchSubRecord(publish([junk, recordBattle(script(3))[1]]))
    await settled()
    expect(frame()).toBe('hit3 frame3')
    requests.mockClear()
    // All nine archives are unreadable, and the player gives up after the third.
    player().watchSubRecord(publish(Array(9).fill(junk)))
    await settled()
    expect([asked(), player().loadingRecord]).toEqual([['1', '2', '3'], false])
  })

  it('is given up when its first sub-file is missing, whatever its number', async () => {
    player().watchSubRecord(urlOf('sample'), 50)
    await settled()
    expect(player().loadingRecord).toBe(false)
    await client.tester.reads('暂时无法观战')
  })
})

describe('the replay cache', () => {
  const index = () => JSON.parse(storage.getItem('MY_RECORD_CACHE_INFO') ?? '')
  const save = (name: string, ...bytes: number[]) => RecordMgr.saveRecordInLocal(Uint8Array.from(bytes), name)
  // Each test starts from an index that is not valid JSON, which the cache must survive.
  beforeEach(() => void storage.setItem('MY_RECORD_CACHE_INFO', '{broken'))

  it('keeps the last ten records, each as it first came', async () => {
    for (let n = 0; n < 10; n++) save(`r${n}`, n, 255)
    // `r9` is already kept, so its bytes stay `9,255`.
    save('r9', 1)
    save('empty')
    player().downLoadFullRecord(`${urlOf('sample')}&id=1`, 55)
    await settled()
    // Ten records fill the places 0 to 9. `empty` then takes the place of `r0` and `55` that of
    // `r1`, so the next to be replaced is 2.
    expect([index().coverIndex, storage.getItem('RECORD_FILE_PATH9')]).toEqual([2, '9,255'])
    expect(['r0', 'r2', 'empty'].map(RecordMgr.getRecord)).toEqual([undefined, Uint8Array.of(2, 255), Uint8Array.of()])
    expect(RecordMgr.getRecord('55')).toEqual(client.server.game.records.get('sample')?.[0])
  })

  it('keeps the oldest record if the device refuses the next one, and forgets the records of another version', () => {
    for (let n = 0; n < 10; n++) save(`r${n}`, n)
    client.ports.storage.failWrites = true
    // This record would replace `r0`. As the write fails, `r0` must still be readable and the new
    // name must not be known.
    save('refused', 10)
    client.ports.storage.failWrites = false
    RecordMgr.compareRecordVersion()
    expect(['r0', 'refused'].map(RecordMgr.getRecord)).toEqual([Uint8Array.of(0), undefined])
    storage.setItem('MY_RECORD_CACHE_INFO', JSON.stringify({ ...index(), version: 0.1 }))
    RecordMgr.compareRecordVersion()
    expect([index(), storage.getItem('RECORD_FILE_PATH0')]).toEqual([{ fileList: [], version: 0.2, coverIndex: 0 }, ''])
  })
})
