import { afterAll, afterEach, beforeAll, expect, it, onTestFinished, vi } from 'vitest'
import { enterLobby } from '#app/testing'
import { UIDefine } from '#common/define/UIDefine'
import { SensitiveWordMgr } from '#framework/host/SensitiveWordMgr'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { FeedbackWindow } from '#modules/Feedback/FeedbackWindow'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiList } from '#platform/ui/FuiList'

let client: Awaited<ReturnType<typeof enterLobby>>
let tester: (typeof client)['tester']

beforeAll(async () => {
  client = await enterLobby()
  tester = client.tester
})
afterEach(() => {
  expect(client.errors).toEqual([])
  expect(client.serverLog).toEqual([])
})
afterAll(() => client.close())

const ROUTE = 'WispwoldArea.feedBackHandler.commHandler'

const form = () => ModuleMgr.getOpenedModule(UIDefine.Feedback)!.mainWin as FeedbackWindow

/** Types over the text that stands in the field. */
async function type(field: string, text: string): Promise<void> {
  await tester.tap(field)
  form().getComponent(field)!.text = ''
  client.ports.edit.type(text)
  client.ports.edit.blur()
  await tester.wait(100)
}

async function submit(answer: string): Promise<void> {
  await tester.tap('btnSubmit')
  await tester.reads(answer)
}

it('wants a kind of problem and a description, and takes only a sound contact', async () => {
  await tester.tap('btnFeedback')
  await submit('请先勾选要反馈的问题类型')
  await tester.tap('lstOption/check')
  await type('txtDesc', '  ')
  await submit('请先说说您的建议或描述下bug情况')

  for (const [text, complaint] of [
    ['12345678901', ''],
    ['123456789012', '输入字数已达上限'],
    ['1灯', '请输入正确的QQ号'],
  ]) {
    await type('txtQQ', text)
    await tester.reads(complaint)
    expect(tester.textOf('txtQQ')).toBe('12345678901')
  }
  await type('txtDesc', '灯'.repeat(400))
  await type('txtDesc', '灯'.repeat(401))
  expect(tester.textOf('txtDesc')).toHaveLength(400)
})

it('masks words, but never over what was typed meanwhile', async () => {
  const answers: (() => void)[] = []
  const mask = (text: string) => new Promise<string>((done) => answers.push(() => done(text.replace('坏', '*'))))
  const service = vi.spyOn(SensitiveWordMgr.instance, 'replaceSensitiveWord').mockImplementation(mask)
  await type('txtDesc', '灯坏')
  await type('txtDesc', '灯坏了 ')
  const shown = []
  for (const answer of answers) {
    answer()
    await tester.wait(50)
    shown.push(tester.textOf('txtDesc'))
  }
  expect(shown).toEqual(['灯坏了 ', '灯*了 '])
  service.mockRestore()
})

it('keeps everything over closing and a refusal, sends it once, and starts empty', async () => {
  await tester.tap('btnBack')
  await tester.until(() => tester.sees('btnStartGame'))
  ModuleMgr.openModule(UIDefine.Feedback, true, { preStr: '[比赛场次:昨天]', label: 2, combatID: 77 })
  await tester.reads('[比赛场次:昨天]')
  const { game } = client.server
  game.faults.add({ at: ROUTE, reply: { code: 1, errMsg: '稍后再说' } })
  await submit('稍后再说')

  const heard = vi.spyOn(game, 'answer')
  form().onSubmit()
  form().onSubmit()
  await tester.reads('提交成功，感谢您的反馈！')
  const sent = heard.mock.calls.filter(([, route]) => route === ROUTE).map(([, , body]) => body)
  expect(sent).toEqual([{ name: 'commit', args: { list: [6], info: '灯*了', qq: '12345678901', label: 2, combatID: 77 } }])
  expect(client.player.part<object[]>('feedbacks', () => [])).toMatchObject([{ list: [6], info: '灯*了', qq: '12345678901', combatID: 77 }])
  expect(ModuleMgr.moduleIsOpen(UIDefine.Feedback)).toBe(false)

  await tester.tap('btnFeedback')
  await submit('请先勾选要反馈的问题类型')
  expect([tester.textOf('txtDesc'), tester.textOf('txtQQ'), tester.sees('txtRecord')]).toEqual(['', '', false])
  await tester.tap('btnBack')
})

it('keeps what is typed into it after a report was sent, however late the answer comes', async () => {
  onTestFinished(() => ModuleMgr.disposeModule(UIDefine.Feedback))
  await tester.tap('btnFeedback')
  await tester.tap('lstOption/check')
  await type('txtDesc', '灯坏了')
  client.server.game.faults.add({ at: ROUTE, delay: 4000 })
  await tester.tap('btnSubmit')
  await tester.tap('btnBack')
  await tester.until(() => tester.sees('btnStartGame'))
  await tester.tap('btnFeedback')
  await type('txtDesc', '还有一件事')
  await tester.reads('提交成功，感谢您的反馈！')
  await tester.wait(500)
  expect(tester.textOf('txtDesc')).toBe('还有一件事')
})

it('starts empty after a report whose words were masked only after it was sent; if it is refused, they are masked then', async () => {
  onTestFinished(() => ModuleMgr.disposeModule(UIDefine.Feedback))
  MVCMgr.inputCacheProxy.feedbackSel = {}
  let mask = () => {}
  const service = vi
    .spyOn(SensitiveWordMgr.instance, 'replaceSensitiveWord')
    .mockImplementation((text) => new Promise((done) => (mask = () => done(text.replace('坏', '*')))))
  onTestFinished(() => service.mockRestore())
  await tester.tap('btnFeedback')
  await tester.tap('lstOption/check')
  for (const [reply, answer] of [
    [{ code: 1, errMsg: '稍后再说' }, '稍后再说'],
    [undefined, '提交成功，感谢您的反馈！'],
  ] as const) {
    await type('txtDesc', '灯坏了')
    client.server.game.faults.add({ at: ROUTE, delay: 4000, reply })
    await tester.tap('btnSubmit')
    mask()
    await tester.reads(answer)
    if (!reply) break
    mask()
    await tester.until(() => tester.textOf('txtDesc') === '灯*了')
  }
  await tester.until(() => tester.sees('btnStartGame'))
  await tester.tap('btnFeedback')
  await tester.until(() => tester.sees('btnSubmit'))
  expect(tester.textOf('txtDesc')).toBe('')
})

it.each(['single', 'multiple'] as const)('a tap ticks a kind of problem or takes the tick away, also if the list of a package has %s choice', async (mode) => {
  onTestFinished(() => ModuleMgr.disposeModule(UIDefine.Feedback))
  MVCMgr.inputCacheProxy.feedbackSel = {}
  await tester.tap('btnFeedback')
  await tester.until(() => tester.sees('lstOption'))
  const options = form().getChildRecursive<FuiList>('lstOption')
  options.selectionMode = mode
  await tester.tap('btnBack')
  await tester.tap('btnFeedback')
  for (const option of [0, 1, 2, 1]) await tester.tapRow(options.children[option])
  expect(options.children.slice(0, 3).map((option) => (option as FuiButton).selected)).toEqual([true, false, true])
})
