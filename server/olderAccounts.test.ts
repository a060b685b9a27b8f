/*
 * Builds accounts in the state of older files and checks what `bringUpToDate` makes of them. They
 * share one game whose clock stands at 0, and each gets a player of its own. Since none of them
 * has `rules` among its parts, the changes that happen once run as well. Where something is given
 * or split, the update runs twice, so a second helping would show.
 */
import { expect, test } from 'vitest'
import { ByteTool } from '#common/ByteTool'
import { ActivityId, GameModeID } from '#common/define/Enums'
import { DAY_SECONDS } from '#common/durations'
import type { Body } from '#server/answers'
import { Game } from '#server/Game'
import { fieldsOfHandlers } from '#server/handlers'
import { newItem, newUserInfo } from '#server/newPlayer'
import { bringUpToDate } from '#server/olderAccounts'
import { Player } from '#server/Player'
import { mailsOf } from '#server/social/mail'
import { Wire } from '#server/Wire'

const options = { heartbeat: 0, file: '', guest: 'plain', battles: 'stepped', maxMatches: 1, seed: 1, now: () => 0, log() {} } as const
const game = new Game(new Wire({}), options)
const [WICK, INCENSE, COUPON] = [6011, 6012, 131]

type Entry = [id: number, amount: number]

function older(fields: Body, parts: Body = {}, firstLoginTime = 0): Player {
  // The handlers' own fields lie over a new account's, and the test's fields come last so that
  // they win.
  const features = fieldsOfHandlers((file) => file.userInfo?.('plain', 0))
  return new Player({ userInfo: { ...newUserInfo('1', 'one', '', firstLoginTime), ...features, ...fields }, parts })
}

function after(bag: Entry[], bonusLevel: number, levels: Record<number, number>): Entry[] {
  const titles = Object.fromEntries(Object.entries(levels).map(([id, lv]) => [id, { id: Number(id), lv, exp: 0 }]))
  const achievement = { level: 12, bonusInfo: { bonus: 0, bonusLevel }, ach: {}, newly: {} }
  const packData = bag.map(([id, amount], i) => newItem(i + 1, id, amount))
  const player = older({ packData, titles, achievement })
  for (let restarts = 0; restarts < 2; restarts++) bringUpToDate(player, game)
  return player.userInfo.packData.map(({ id, amount }: { id: number; amount: number }) => [id, amount])
}

// What a title lacks is what the achievements gave, less what it has spent and what the bag holds.
// In the last case the 3 pieces in the bag count against it, so nothing is added.
test.each<[string, bag: Entry[], bonusLevel: number, levels: Record<number, number>, after: Entry[]]>([
  [
    'both titles still have to rise',
    [[WICK, 20]],
    10,
    { 1: 1, 2: 1 },
    [
      [WICK, 20],
      [INCENSE, 10],
    ],
  ],
  ['the second title has taken all that the first should have', [], 6, { 1: 1, 2: 5 }, [[WICK, 10]]],
  ['both are at the top', [], 10, { 1: 5, 2: 5 }, []],
  ['nothing was taken yet', [[WICK, 3]], 3, { 1: 3 }, [[WICK, 3]]],
])('an older account gets what a title lacks: %s', (_, bag, bonusLevel, levels, expected) => {
  expect(after(bag, bonusLevel, levels)).toEqual(expected)
})

// The pile itself shrinks to 1 and keeps its place; the other 2 are added behind 801, whose 3 may
// share an entry.
test('its piled-up coupons become entries of their own', () => {
  expect(
    after(
      [
        [COUPON, 3],
        [801, 3],
      ],
      0,
      {},
    ),
  ).toEqual([
    [COUPON, 1],
    [801, 3],
    [COUPON, 1],
    [COUPON, 1],
  ])
})

// 250 is above the ladder's top of 189 and is cut, while 30 is below it and stays.
test('more stars than the free ladder has become its last one', () => {
  const modeData = { [GameModeID.free]: { humanStar: 250, ghostStar: 30 } }
  const player = older({ modeData })
  bringUpToDate(player, game)
  expect(player.userInfo.modeData[GameModeID.free]).toEqual({ humanStar: 189, ghostStar: 30 })
})

test.each([
  ['begin once a center lists the activity', 4, 0],
  ['are as many as for a new account', 5, 90 * DAY_SECONDS],
])('the days of an activity %s', (_, maxRoleLevel, endTime) => {
  // Midnight at UTC+8, so the days counted from the midnight before the first login begin exactly
  // with it.
  const firstLoginTime = 1000 * DAY_SECONDS - 8 * 3600
  const activities = { [ActivityId.LevelGifts]: { endTime: firstLoginTime + 14 * DAY_SECONDS } }
  const player = older({ maxRoleLevel }, { activities }, firstLoginTime)
  bringUpToDate(player, game)
  // An end of 0 stays 0, for days that haven't begun; the other case lengthens 14 days to 90.
  expect(activities[ActivityId.LevelGifts].endTime).toBe(endTime && firstLoginTime + endTime)
})

test('great prizes that were reached before others took their place come by letter, once', () => {
  const activities = { [ActivityId.SeasonSkin]: { humanStar: 50, ghostStar: 45, winCnt: 10, flag: 0 } }
  const player = older({}, { activities })
  // Level 59 has reached the prize of level 20 but not that of level 60, so no frame is expected.
  Object.assign(player.userInfo.passCheck, { level: 59, adv: 1 })
  for (let restarts = 0; restarts < 2; restarts++) bringUpToDate(player, game)
  const sent = mailsOf(player).flatMap(({ title, bonusInfo }) => (title === '说好的大奖' ? [bonusInfo] : []))
  // Level 20 of the pass, whose role he doesn't have yet, and the season's skin.
  expect(sent).toEqual([{ skinList: [{ id: 10302, forever: 1 }] }, { skinList: [{ id: 30802, forever: 1 }] }])
  // Both prizes are marked as taken, or they could be claimed again besides the letter.
  expect([ByteTool.getBytesBit(player.userInfo.passCheck.lvReward, 20), activities[ActivityId.SeasonSkin].flag]).toEqual([1, 1])
})
