/*
 * Runs voice scripts in a real test battle and compares what was said, in order, with what is
 * expected. Sound loading, table rows and chat are replaced by mocks that write to `said`, so
 * lines and texts share one sequence. A line never ends by itself here: a test applies `endOfLine`
 * to finish it. The battle is shared by all tests, while the mocks and the record are renewed
 * before each one.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest'
import type { TestBattle } from '#app/battles/testing'
import { enterBattle } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { ScriptDefine } from '#battle/context/ScriptDefine'
import { othersOf } from '#battle/link/testing'
import type { Voice_base } from '#battle/scripts/voices/Voice_base'
import { MicroStatus } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import type { Completion } from '#services/sound/AudioItem'
import { AudioItem } from '#services/sound/AudioItem'
import { AgoraReMgr } from '#services/voice/AgoraReMgr'
import { MusicConfig } from '#tables/readers/MusicConfig'

let battle: TestBattle
/** Lines by their music id, and chat as "teammate: text". */
let said: string[]
let endOfLine: Completion
let radioStatus: MicroStatus | undefined
let seatOfLines: number

/**
 * Equal bounds leave no chance in the delay, and single-entry lists leave none in the choice, so
 * the results are repeatable.
 */
const step = (n: number) => ({ time: [1, 1], soundList: [n], descList: [`text ${n}`], descStr: `text ${n}` })
const TALK = { step1: step(1), step2: step(2), step3: step(3), step4: step(4), stepfloor: step(5) }

/** Gives a function that runs this many updates of a second each, and tells whether the script has ended. */
function attach(name: string): (updates: number) => boolean {
  const script = ScriptDefine.create<Voice_base<unknown>>(name)
  script.OnInitData(battle.hero, name, TALK, null, CombatApi.creator)
  // `some` stops at the first update that returns true, so a script that has ended is not updated
  // again.
  return (updates) => Array.from({ length: updates }).some(() => script.update(null as never, 1000))
}

beforeAll(async () => {
  battle = await enterBattle({ quiet: true })
})
beforeEach(() => {
  said = []
  radioStatus = undefined
  seatOfLines = othersOf(battle)[0].attributeComp.index
  vi.spyOn(AgoraReMgr.instance, 'getMyVoiceData').mockImplementation(() => ({ radioStatus }) as never)
  // Each line is assigned to the seat of the first teammate, so the tests look for the mark on
  // him.
  vi.spyOn(MusicConfig.inst, 'getTypeData').mockImplementation((id) => ({ url: `line ${id}`, loopNum: 1, misc: { roleIndex: seatOfLines } }) as never)
  vi.spyOn(AudioItem.prototype, 'loadSounds').mockImplementation(({ url }, _volume, _kind, options) => {
    said.push(url)
    // Holds the completion of the latest line only.
    endOfLine = options?.completion
  })
  vi.spyOn(CombatApi.link.talk, 'showLine').mockImplementation(({ userID, desc }) => {
    // A user who is not among the teammates would show up as -1.
    said.push(`${othersOf(battle).findIndex((hero) => hero.ownerBattleUserId === userID)}: ${desc}`)
  })
})
afterEach(() => {
  vi.restoreAllMocks()
  // A plain global, which restoring the mocks does not reset.
  GlobalValue.isInSettlement = false
})
afterAll(() => battle.leave())

it('a talk waits for its line, whose speaker is marked meanwhile', () => {
  const run = attach('Voice_1002')
  const speaker = othersOf(battle)[0].attributeComp
  expect([run(1), said]).toEqual([false, []])
  expect([run(9), said, speaker.voiceState]).toEqual([false, ['line 1'], 1])
  endOfLine?.apply()
  // Entries are evaluated from left to right, so the mark is read before the next updates run.
  expect([speaker.voiceState, run(2), said]).toEqual([0, true, ['line 1', 'line 2']])
})

it.each([
  ['muting', true, ['line 1', '1: text 4']],
  ['the settlement', false, ['line 1']],
])('%s stops a line and clears its mark', (_, isMuted, expected) => {
  const run = attach('Voice_1001')
  run(2)
  if (isMuted) radioStatus = MicroStatus.Mute
  else GlobalValue.isInSettlement = true
  // `endOfLine` is not applied here, so it is the stop that clears the mark. Muted, the script
  // goes on to its chat text and ends; in the settlement it stays unfinished.
  expect([run(9), said, othersOf(battle)[0].attributeComp.voiceState]).toEqual([isMuted, expected, 0])
})

it('teammates who are down call for help, and leave out their lines', () => {
  // Step 1 belongs to teammate 0 and step 2 to teammate 2, so both lines drop out and only chat is
  // left.
  const downed = [0, 2].map((index) => othersOf(battle)[index].attributeComp)
  for (const state of downed) state.hp = 0
  expect([attach('Voice_1003')(9), said]).toEqual([true, ['0: text 5', '1: text 3', '3: text 4']])
  // Later tests use the same battle and expect everyone to be up.
  for (const state of downed) state.hp = state.maxHp
})

it('a text without a user is said by the teammate at that place, or by the first one', () => {
  const script = ScriptDefine.create<Voice_base<unknown>>('Voice_1002')
  script.OnInitData(battle.hero, 'Voice_1002', TALK, null, CombatApi.creator)
  script.showBarrage('a', 2)
  // Nobody is at place 4, so the text falls to teammate 0.
  script.showBarrage('b', 4)
  script.showBarrage('c', 2, othersOf(battle)[1].ownerBattleUserId)
  expect(said).toEqual(['2: a', '0: b', '1: c'])
})

it('nobody calls to a rescue while nobody is down', () => {
  expect([attach('Voice_1009')(9), said]).toEqual([false, []])
})
