import { expect, test, vi } from 'vitest'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { takeRewards } from '#modules/ItemGain/testing'
import { mailsOf, sendMail } from '#server/social/mail'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { HOSTILE, Town } from '#widgets/features/social/testing'

const town = new Town()
const states = () => mailsOf(town.client.player).map(({ state }) => state)
const send = (letter: Parameters<typeof sendMail>[1]) => sendMail(town.client.player, letter, town.game)

test('the welcome mail is read, claimed once and deleted', async () => {
  const { tester, me } = town
  const { money } = me
  await tester.tap('btnMail')
  await town.tapAt('欢迎来到萤谷小镇')
  await tester.reads('灯已经为你点好了')
  town.game.faults.add({ at: 'WispwoldArea.playerHandler.signEmail', delay: 3000 })
  await tester.tap('btnReceive')
  await tester.tap('btnReceive')
  expect(await takeRewards(tester)).toEqual(['铜钱×500'])
  await tester.tap('btnDelete')
  await tester.reads('删除成功')
  expect([me.money - money, me.newEmail, states().length]).toEqual([500, 0, 3])
})

test('a survey mail has a button for the survey, and none for a reward', async () => {
  await town.tester.tap('btnMail')
  await town.tapAt('小镇问卷')
  await town.tester.until(() => town.tester.sees('btnQues'))
  expect([town.tester.sees('btnReceive'), town.tester.sees('btnReceiveAll')]).toEqual([false, false])
  expect(town.tester.textOf('txtValidDate')).toBe('有效期至 2026/02/13')
})

test('claiming all mails stops when the server refuses one, and shows together what was claimed until then; claimed mails are deleted together', async () => {
  const { tester, client } = town
  mailsOf(client.player).splice(0)
  town.game.push(client.player, 'msgDeleteEmail', { rid: '3' })
  for (const money of [1, 2, 3]) send({ title: `赏钱${money}`, content: '', bonusInfo: { money } })
  await tester.tap('btnMail')
  town.game.faults.add({ at: 'WispwoldArea.playerHandler.signEmail', times: 2, delay: 1 })
  town.refuse('WispwoldArea.playerHandler.signEmail', '背包已满')
  await tester.tap('btnReceiveAll')
  await town.agree('背包已满')
  expect(await takeRewards(tester)).toEqual(['铜钱×3'])
  expect(states()).toEqual([3, 3, 1])
  await tester.tap('btnDeleteReceived')
  await tester.reads('删除成功')
  expect(states()).toEqual([1])
})

test('a tap opens the letter on which the finger came down, though a new one has come; a letter without attachment can be deleted at once', async () => {
  const { tester, client } = town
  send({ title: '先来的信', content: '先来的话' })
  await tester.tap('btnMail')
  const { x, y } = await town.placeOf('先来的信')
  await tester.wait(1000)
  const finger = client.ports.input.press(x, y)
  send({ title: '后来的信', content: '后来的话' })
  await tester.wait(300)
  town.game.faults.add({ at: 'WispwoldArea.playerHandler.readEmail', delay: 3000 })
  client.ports.input.release(finger)
  await tester.reads('先来的话')
  expect([tester.sees('btnReceive'), tester.sees('btnDelete')]).toEqual([false, true])
  await tester.reads('后来的信')
})

test('a push opens a mail; its text is shown without markup, even a very long one', async () => {
  const { tester } = town
  const { rid } = send({ title: HOSTILE, content: `[b]一<br/>二</br>三<br>${'长'.repeat(10_000)}` })
  // A newer mail arrives while the mailbox opens, and is listed first.
  const newer = { ...send({ title: '', content: '新来的' }), sendTime: Number.MAX_SAFE_INTEGER }
  vi.spyOn(PlayerHandler.instance, 'openEmailUi').mockImplementationOnce(() => MVCMgr.mailProxy.onUpdate(newer))
  town.game.push(town.client.player, 'MSG_OPEN_NEW_EMAIL', { emailRid: rid })
  await tester.reads('[b]一\n二\n三\n长')
  await tester.tap('btnClose')
  await tester.until(() => !tester.sees('lblContent'))
  await tester.tap('btnClose')
  await tester.until(() => !ModuleMgr.moduleIsOpen(UIDefine.Mail))
})

test('a mail that is claimed by hand while all are claimed leaves the others their turn', async () => {
  const { tester, client } = town
  for (const { rid } of mailsOf(client.player).splice(0)) town.game.push(client.player, 'msgDeleteEmail', { rid })
  for (const money of [1, 2, 3]) send({ title: `赏钱${money}`, content: '', bonusInfo: { money } })
  await tester.tap('btnMail')
  await tester.until(() => tester.sees('btnReceiveAll'))
  await tester.wait(500)
  town.game.faults.add({ at: 'WispwoldArea.playerHandler.signEmail', delay: 3000 })
  await tester.tap('btnReceiveAll')
  await town.tapAt('赏钱2')
  await tester.tap('btnReceive')
  for (const _ of [1, 2]) await takeRewards(tester)
  await tester.wait(3000)
  expect(states()).toEqual([3, 3, 3])
})
