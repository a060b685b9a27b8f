/** Battles of others: live, as a recording, and in the gym. */
import { beforeAll, expect, it } from 'vitest'
import type { Step } from '#app/tour/together/StepNotes'
import { TwoPlayers } from '#app/tour/together/testing'
import { sendOwnWords } from '#battle/hud/talk/chat/sending'
import { BattleTime } from '#common/BattleTime'
import { AUDIENCE_TYPE, BattleChatChannel, GameModeID, ItemId, PersonalTabType, RoleType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { BattleHost } from '#server/battle/BattleHost'
import { framesOf } from '#server/battle/tuning'
import { addItem } from '#server/belongings'
import { fullCombatLogOf } from '#server/records/pastBattles'
import { RecordPlayer } from '#services/replay/RecordPlayer'
import { AudienceTvHandler } from '#session/handlers/AudienceTvHandler'

/**
 * Shared by the cases below and assigned in beforeAll, so steps may use it only from within their
 * functions.
 */
let pair: TwoPlayers
/**
 * The match that playMatch has started last. The steps of 'recording' read it, so playMatch has to
 * come before them.
 */
let host: BattleHost

beforeAll(async () => {
  pair = await TwoPlayers.start()
  // Tickets for the 'gym' case, given once for the whole file.
  addItem(pair.client.player, ItemId.TRAINING_GYM_TICKET, 9, pair.client.server.game)
})

const playMatch: Step = [
  'a resident plays',
  async () => {
    // The second resident. playRecording picks the same one, so that the recording is seen from
    // the side of the player whose match this is.
    const [, resident] = pair.client.server.game.residents
    // This streak puts him on the last card, the one that the tester taps.
    resident.userInfo.modeData[GameModeID.free].winningStreakCnt = 4
    // Comes back after 75 seconds of the match, in 15 rounds of 5 seconds, with the match still
    // running.
    host = await pair.playMatchOf(resident)
  },
]

/**
 * The limit can be raised for long waits: the end of a recording gets 200,000 instead of 60,000.
 */
const until = (done: () => boolean, limit = 60_000) => pair.client.tester.until(done, limit)
const sees = (title: string, names: string): Step => [title, () => until(() => pair.client.tester.sees(names))]

const watch = (title: string): Step => [
  title,
  async () => {
    await pair.client.tester.tap('btnAudience')
    // Asks for both, as the exit may be there while the television is still on screen.
    await until(() => pair.client.tester.sees('btnExit1') && !pair.client.tester.sees('btnAudience'))
  },
]

/**
 * A fixed point away from the controls. The same tap hides them and shows them again.
 */
const tapTown = () => pair.client.ports.input.tap(400, 300)

async function playRecording(): Promise<void> {
  const [, { userID }] = pair.client.server.game.residents
  // Not awaited, since playing goes on long after this step. The callback starts the recording
  // once its address is there, and the wait below tells when it really runs.
  void AudienceTvHandler.instance.getVideoUrl(String(host.match.plan.battleID), null, null, (url) =>
    RecordPlayer.inst.watchWholeRecord(url, userID, AUDIENCE_TYPE.RECORD),
  )
  await until(() => pair.client.tester.sees('btnPause') && BattleTime.inst.passedTime > 1000)
}

/** Screens of results take a tap only after a while. */
const later = (title: string, act: () => unknown): Step => [
  title,
  async () => {
    // Act may return a promise or nothing; await copes with both. The pause comes after it, for
    // the sake of the next step's tap.
    await act()
    await pair.client.tester.wait(3500)
  },
]

/**
 * The ID of a recording is looked up when the step runs, because the battles in the log need not
 * exist earlier. Without it the records open with none picked out.
 */
const openRecords = (title: string, videoID?: () => string): Step => [
  title,
  () => ModuleMgr.openModule(UIDefine.PersonalSet, true, { type: PersonalTabType.Record, videoID: videoID?.() }),
]
const closeFeedback: Step = ['close the form', () => ModuleMgr.closeModule(UIDefine.Feedback)]

const cases: Record<string, Step[]> = {
  live: [
    playMatch,
    ['open the television', () => ModuleMgr.openModule(UIDefine.TvModule)],
    'btnSeriesWin',
    watch('watch'),
    ['comment', () => sendOwnWords(BattleChatChannel.Audience, '加油')],
    'watchTargetSwitch/AliveInfo',
    'btnExit1',
    'sureBtn',
    sees('back at the television', 'btnAudience'),
    watch('watch him again'),
    'btnExit1',
    'sureBtn',
    sees('back again', 'btnAudience'),
    'btnClose',
  ],
  recording: [
    playMatch,
    [
      'play a recording',
      async () => {
        // With all humans out, the match has nothing left to play for. The second that follows
        // lets the host work through this before the recording is asked for.
        for (const { hero } of host.match.campOf(RoleType.HUMAN)) host.match.life.eliminate(hero)
        host.advance(framesOf(1000))
        await playRecording()
      },
    ],
    ['hide the controls by a tap beside them', tapTown],
    ['and show them again', tapTown],
    'btnPause',
    'switchSpeed',
    'switchSpeed',
    'btnExit',
    'sureBtn',
    ['play it again', playRecording],
    'btnPause',
    'btnPause',
    'switchSpeed',
    sees('the controls hide', 'btnAppear'),
    later('the end', () => until(() => pair.client.tester.sees('hint'), 200_000)),
    later('tap hint', () => pair.client.tester.tap('hint')),
    later('tap btnClose', async () => {
      await pair.client.tester.tap('btnClose')
      // Closing the results leads back to the personal window. The pause of later begins when that
      // is open, not at the tap.
      await until(() => ModuleMgr.moduleIsOpen(UIDefine.PersonalSet))
    }),
    '_recordList/btnFeedback',
    closeFeedback,
    'tabRecord2Btn',
    '_recordList/btnFeedback',
    closeFeedback,
    openRecords('show where the second battle can be played', () => fullCombatLogOf(pair.client.player, pair.client.server.game)[1].videoID),
    'backBtn',
    openRecords('open the records'),
    'backBtn',
  ],
  gym: [
    [
      'open the gym',
      async () => {
        await pair.client.tester.tap('trainingGymState')
        await pair.client.tester.wait(500)
        // The rules open over the gym and would be in the way of the next tap, so they are closed
        // without a step of their own.
        ModuleMgr.closeModule(UIDefine.GameRuleModule)
      },
    ],
    'multiOption0/btnStart',
    [
      'start',
      async () => {
        await pair.client.tester.tap('btnStart')
        // Three signs together: the heroes are shown, the progress text is gone and the battle's
        // time has begun to run.
        await until(() => pair.client.tester.sees('heroLayer/iconBox') && !pair.client.tester.sees('txtProgress') && BattleTime.inst.passedTime > 0)
      },
    ],
    'btnSpeedUpVip',
    'btnExit',
    'sureBtn',
  ],
}

it.each(Object.entries(cases))(
  '%s',
  async (name, steps) => {
    await expect(await pair.watch(steps)).toMatchFileSnapshot(`records/watching/${name}.txt`)
  },
  120_000,
)
