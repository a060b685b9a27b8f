/*
 * Sends chat lines through the one shared BarrageMgr, in a lobby entered once for all tests, and
 * moves them by advancing the client's clock. Taps go in as screen positions, so they have to hit
 * a bubble where it is at that moment. Because the manager outlives each test, its bubbles are
 * cleared after every one.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest'
import type { OnlineClient } from '#app/testing'
import { enterLobby } from '#app/testing'
import { ComplainBeType, FrameRate } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { fuiConfig } from '#platform/ui/config'
import { BarrageMgr } from '#widgets/barrage/BarrageMgr'
import type { BarrageTxt } from '#widgets/barrage/BarrageTxt'
import { holder, pageOf } from '#widgets/testing'

// Also tests the complaint button, which isn't in every package.
fuiConfig.skipsOptional = false

let client: OnlineClient
const barrage = BarrageMgr.instance
const bubbles = barrage._curBarrageList
const say = (content: string, userID = 'other') => barrage.addBullet({ userID, content })
const advance = (ms: number) => client.ports.clock.advance(ms)
const tap = ({ x, y }: { x: number; y: number }) => client.ports.input.tap(x, y)

function distanceIn(ms: number, bubble: BarrageTxt): number {
  // `targetX` moves at a steady speed, while `x` lags behind it by easing.
  const from = bubble.targetX
  advance(ms)
  return from - bubble.targetX
}

beforeAll(async () => {
  client = await enterLobby()
  // With rows of 60, a height of 200 gives floor(200 / 60) = 3 rows, at 0, 60 and 120.
  barrage.initBarrage(holder(1280, 200, 0, 100))
})
beforeEach(() => LocalStorageMgr.instance.setFrameRateLocalStorage(FrameRate.FRAME_60))
afterEach(() => barrage.clearBarrage())
afterAll(() => client.close())

it("shows five lines of others without overlapping, the player's own line at once, and the rest when there is room", async () => {
  const left = vi.fn(() => barrage._waitList[0]?.content.slice(0, 3))
  barrage.on('disposeBarrageTxt', left)
  // The texts outgrow the waiting text, so bubbles widen when the names arrive, and `keepApart`
  // has to move those behind.
  for (let n = 1; n <= 7; n++) barrage.addBullet({ userID: 'other', userName: '阿萤', content: `第${n}句，比等候的字样长得多` })
  say('我说的', GlobalValue.userInfo.userID)
  const [first] = bubbles
  expect([bubbles.length, barrage._waitList.length, first.x, first.y]).toEqual([6, 2, 1380, 0])
  await client.tester.until(() => !bubbles.some((one) => one.getChild('txtBarrage')?.text === '加载中...'))
  advance(100)
  for (const [i, one] of bubbles.entries()) {
    expect([0, 60, 120]).toContain(one.y)
    for (const ahead of bubbles.slice(0, i)) if (ahead.y === one.y) expect(one.x).toBeGreaterThanOrEqual(ahead.x + ahead.width + 49)
  }
  advance(60_000)
  expect([left.mock.calls.length, bubbles.length, first.isDisposed]).toEqual([8, 0, true])
  expect(left.mock.results.map(({ value }) => value)).toEqual(['第6句', '第7句', '第6句', ...Array(5)])
})

it('its speed depends on the frame rate in the settings; it stops during a pause', () => {
  say('你好')
  // -1 accepts a difference below 5, as the step of each frame is rounded.
  expect(distanceIn(1000, bubbles[0])).toBeCloseTo(180, -1)
  LocalStorageMgr.instance.setFrameRateLocalStorage(FrameRate.FRAME_30)
  expect(distanceIn(1000, bubbles[0])).toBeCloseTo(60, -1)
  barrage.pause = true
  expect(distanceIn(1000, bubbles[0])).toBe(0)
  // `clearBarrage` leaves this flag alone, so it would stop the bubbles of later tests too.
  barrage.pause = false
})

it('shows names after the check for bad words, tags as plain text, and the colour of the frame', async () => {
  barrage.addBullet({ userID: 'other', userName: '笨蛋的名字实在太长', content: '[size=90]大[/size]', raceFrameID: 302 })
  const words = bubbles[0].getChild('txtBarrage')!
  expect([words.text, words.color.toHex()]).toEqual(['加载中...', '#ffcb62'])
  await client.tester.until(() => words.text !== '加载中...')
  // Bad words are replaced first, then the name is cut to 12, with a Chinese character counting as
  // two: 2 + 5 * 2.
  expect(words.text).toBe('**的名字实在：[size=90]大[/size]')
})

it("stops another player's line for five seconds, until a tap elsewhere, or while the complaint is written", () => {
  const lines = [...'abcdefghi'].map((content) => ({ userID: 'other', content, createTime: 5 }))
  MVCMgr.chatingProxy.roomDataList.push(...lines)
  // The same object as in the room's list, because `reportContext` finds it by identity.
  barrage.addBullet(lines[7])
  const [bubble] = bubbles
  const stop = () => tap(bubble.localToGlobal(30, 20))
  advance(3000)
  stop()
  barrage.onClickStage({ pos: bubble.localToGlobal(30, 20) })
  expect([distanceIn(4900, bubble), pageOf(bubble, 'complainC')]).toEqual([0, 1])
  expect([distanceIn(500, bubble) > 0, pageOf(bubble, 'complainC')]).toEqual([true, 0])
  stop()
  expect(distanceIn(4900, bubble)).toBe(0)
  barrage.onClickStage({ pos: { x: 0, y: 700 } })
  expect(bubble.pause).toBe(false)

  const open = vi.spyOn(ModuleMgr, 'openModule').mockImplementation(() => {})
  stop()
  tap(bubble.getChild('btnComplain')!.localToGlobal(20, 20))
  // The reported h is left out: five lines before it, and i, the only one after.
  const context = [...'cdefgi'].join('</br>')
  expect(open.mock.calls).toMatchObject([[UIDefine.Complain, true, { userID: 'other', content: 'h', context, contentTime: 5, beType: ComplainBeType.PLAYER }]])
  // Longer than the 5000 ms of a plain stop, which don't run during a complaint.
  expect([distanceIn(9000, bubble), bubble.pause]).toEqual([0, true])
  barrage.closeComplainResumeMove()
  expect(distanceIn(100, bubble)).toBeGreaterThan(0)

  open.mockRestore()
  // Now the module can't open, so the bubble must be released without any closing.
  vi.spyOn(ModuleMgr, 'hasModule').mockReturnValueOnce(false)
  stop()
  tap(bubble.getChild('btnComplain')!.localToGlobal(20, 20))
  expect(distanceIn(100, bubble)).toBeGreaterThan(0)

  bubble.setBarrageData({ userID: GlobalValue.userInfo.userID, content: '自己的话' })
  stop()
  expect(bubble.pause).toBe(false)
})
