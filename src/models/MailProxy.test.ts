/*
 * Drives the mail proxy through its server entry points and checks the resulting list together
 * with the number of notifications sent. Importing the proxy module registers it, which gives
 * `MVCMgr.mailProxy` its value.
 */
import { DAY_SECONDS } from '#common/durations'
import '#models/MailProxy'
import { expect, test } from 'vitest'
import { MVCMgr } from '#framework/MVCMgr'
import { startModels } from '#models/testing'

const { heard, stampIn } = startModels()
const mails = MVCMgr.mailProxy
const mail = (rid: string) => ({
  rid,
  state: 1,
  title: '信',
  content: '',
  sendTime: stampIn(0),
  overTime: stampIn(DAY_SECONDS),
  bonusInfo: { itemList: [], money: 0 },
})

test('mail is dated on this device, and looked at anew when it changes', () => {
  mails.onGetAll({ x: mail('a'), y: mail('b') })
  for (const _ of [1, 2]) mails.onAdd(mail('c'))
  expect(mails.getMailInfo('b')).toMatchObject({ sendTimeStr: '2026/01/14', overTimeStr: '2026/01/15', hasBonus: false })
  mails.onUpdate({ rid: 'b', state: 2, bonusInfo: { itemList: [{ id: 1 }] } })
  mails.onDelete({ rid: 'a' })
  // Five notifications: one for the full list, two for adding c twice, one each for update and
  // deletion. The second c replaces the first, and b has left state 1, so one mail is unread.
  expect([mails.allMail.map(({ rid, hasBonus }) => `${rid} ${hasBonus}`), mails.unreadMailCount, heard().length]).toEqual([['b true', 'c false'], 1, 5])
})

test('news of an unknown mail are announced and change nothing', () => {
  mails.onGetAll([mail('a')])
  heard()
  mails.onDelete({ rid: '404' })
  mails.onUpdate({ rid: '404', state: 3 })
  mails.onUpdate({ state: 3 })
  expect([mails.unreadMailCount, heard().length]).toEqual([1, 2])
})
