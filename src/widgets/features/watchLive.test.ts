/*
 * Plays short stories of taps, answers and interruptions through `watchLive` and `watchFriend`,
 * then compares the records loaded, the player's room on the server and whom the client takes as
 * watched. `answer` plays the server: `room` changes when a request is answered, not when it is
 * sent, so the order of the words decides the outcome.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { NO, Stage } from '#app/social/testing'
import { AUDIENCE_TYPE } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { web } from '#platform/net/web'
import { RecordPlayer } from '#services/replay/RecordPlayer'
import { watchFriend } from '#widgets/features/social/watchFriend'
import { cancelWatching, watchLive } from '#widgets/features/watchLive'

const stage = new Stage()
/** Whose battle the player hears on the server. */
let room: string | null
let loaded: string[]

/** The answer to the oldest request arrives. The battle of "over" can't be watched any more. */
async function answer(): Promise<void> {
  const [route, { audienceUserID: userID, videoId }] = stage.asked[0] as [string, Record<string, string>]
  if (route.endsWith('exitAudience')) room = null
  // Entering gave the userID as `videoId`, which now becomes the address: a tap on A ends as "A"
  // in `loaded`.
  if (!route.endsWith('enterAudienceTVRoom')) return stage.answer({ url: videoId })
  if (userID !== 'over') room = userID
  return stage.answer(userID === 'over' ? NO : { data: { videoId: userID, watchTime: 1 } })
}

const events: Record<string, () => unknown> = {
  answer,
  closes: cancelWatching,
  room: () => Object.assign(MVCMgr.roomProxy, { roomId: 2 }),
  match: () => Object.assign(MVCMgr.roomProxy, { isMatching: true }),
  // While `isInBattle` is set, a refused attempt sends no exit, so "over" leaves him in 'his own'.
  comments: () => {
    GlobalValue.isInBattle = true
    room = 'his own'
    GlobalValue.setAudienceData(room)
  },
}

beforeEach(() => {
  RecordPlayer.inst.dispose()
  GlobalValue.clearAudienceData()
  room = null
  loaded = []
  // No picture of success or failure ever arrives, so a record that has begun to load is still
  // loading during the later steps.
  vi.spyOn(web, 'request').mockImplementation(({ url }) => {
    loaded.push(url.split('&')[0])
    return { abort() {} }
  })
})

describe.each([
  ['the TV', (userID: string) => watchLive({ userID }, AUDIENCE_TYPE.TV)],
  ['a list of friends', (userID: string) => watchFriend({ userID }, AUDIENCE_TYPE.FRIEND)],
])('from %s', (_where, watch) => {
  // Names are taps on that player's battle. What isn't answered by then is answered at the end.
  it.each([
    ['A A', 'A', 'A'],
    ['A B', 'B', 'B'],
    ['A B A', 'A', 'A'],
    ['A answer B', 'B', 'B'],
    ['A over', '', null],
    ['over A', 'A', 'A'],
    ['A answer answer B', 'A', 'A'],
    ['A answer answer over', 'A', 'A'],
    ['A closes', '', null],
    ['A answer closes', '', null],
    ['A answer answer closes', 'A', null],
    ['A answer answer B closes', 'A', null],
    ['A room', '', null],
    ['A answer match', '', null],
    ['comments over', '', 'his own'],
    ['comments closes', '', 'his own'],
  ])('%s: loads %j, and the player is in the room of %s', async (story, shown, last) => {
    // A tap isn't awaited, because it ends only after answers that later steps give.
    for (const event of story.split(' ')) await (event in events ? events[event]() : void watch(event))
    // An answer can bring the next request: entering is followed by asking for the address.
    while (stage.asked.length > 0) await answer()
    expect([loaded.join(' '), room, GlobalValue.watchUserId]).toEqual([shown, last, last])
  })
})
