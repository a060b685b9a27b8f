/** The small modules around the lobby, in a whole client against the local server. */
import { afterAll, afterEach, beforeAll, describe, expect, it, onTestFinished, vi } from 'vitest'
import { enterLobby } from '#app/testing'
import { GameModeID, InvitePageType } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { UIDefine } from '#common/define/UIDefine'
import { SensitiveWordMgr } from '#framework/host/SensitiveWordMgr'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { ModuleWindow } from '#framework/module/ModuleWindow'
import type { FeedbackWindow } from '#modules/Feedback/FeedbackWindow'
import { LoaderStatus, ParticleUI } from '#modules/RaviziModule/ParticleUI'
import { RaviziModuleWindow } from '#modules/RaviziModule/RaviziModuleWindow'
import { assets } from '#platform/engine/assets/assets'
import type { FuiButton } from '#platform/ui/FuiButton'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { findSight, sightsUnder } from '#platform/ui/sights'
import type { Body } from '#server/answers'
import { updateUser } from '#server/belongings'
import { SoundMgr } from '#services/sound/SoundMgr'
import type { ParticleAniCom } from '#widgets/render/ParticleAniCom'

let client: Awaited<ReturnType<typeof enterLobby>>
let tester: (typeof client)['tester']
const opened = vi.spyOn(ModuleMgr, 'openModule')

beforeAll(async () => {
  client = await enterLobby()
  tester = client.tester
})
afterEach(() => {
  expect(client.errors).toEqual([])
  expect(client.serverLog).toEqual([])
})
afterAll(() => client.close())

describe('the feedback form', () => {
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
    client.server.game.faults.add({ at: ROUTE, delay: 800 })
    await tester.tap('btnSubmit')
    await tester.tap('btnBack')
    await tester.until(() => tester.sees('btnStartGame'))
    await tester.tap('btnFeedback')
    await type('txtDesc', '还有一件事')
    await tester.reads('提交成功，感谢您的反馈！')
    await tester.wait(500)
    expect(tester.textOf('txtDesc')).toBe('还有一件事')
  })

  it('starts empty after a report whose words were masked only after it was sent', async () => {
    onTestFinished(() => ModuleMgr.disposeModule(UIDefine.Feedback))
    MVCMgr.inputCacheProxy.feedbackSel = {}
    let mask = () => {}
    vi.spyOn(SensitiveWordMgr.instance, 'replaceSensitiveWord').mockImplementationOnce((text) => new Promise((done) => (mask = () => done(`${text}*`))))
    await tester.tap('btnFeedback')
    await type('txtDesc', '灯坏了')
    await tester.tap('lstOption/check')
    client.server.game.faults.add({ at: ROUTE, delay: 800 })
    await tester.tap('btnSubmit')
    mask()
    await tester.reads('提交成功，感谢您的反馈！')
    await tester.until(() => tester.sees('btnStartGame'))
    await tester.tap('btnFeedback')
    await tester.until(() => tester.sees('btnSubmit'))
    expect(tester.textOf('txtDesc')).toBe('')
  })

  it.each(['single', 'multiple'] as const)(
    'a tap ticks a kind of problem or takes the tick away, also if the list of a package has %s choice',
    async (mode) => {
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
    },
  )
})

describe('the top layer', () => {
  const invite = (more: Body) => client.server.game.push(client.player, 'MSG_INVITE', { sendId: '7', userName: '七个字的长名字', humanStar: 12, ...more })

  it.each([
    [{ mode: GameModeID.hunting }, '邀请你加入幽分狩猎'],
    [{ mode: GameModeID.free, camp: 2 }, '邀请你加入自由赛·审判者'],
    [{ camp: 1 }, '邀请你加入段位赛·五行者'],
  ])('tells of the invitation %o', async (invitation, words) => {
    invite(invitation)
    await tester.reads(words)
    expect(tester.textOf('labName')).toBe('七个字的长名')
  })

  it('shows both of two notices that come while it opens', async () => {
    ModuleMgr.disposeModule(UIDefine.TopLayerModule)
    MVCMgr.activityProxy.showNewRewardTip()
    invite({})
    await tester.until(() => tester.sees('btnbig') && tester.sees('newRewardTipCom'))
    await tester.until(() => !tester.sees('newRewardTipCom'), 5500)
    invite({})
    await tester.until(() => tester.sees('btnbig'))
  })

  it('keeps an invitation for five seconds from the last one, or until it is tapped, and lets other taps through', async () => {
    await tester.wait(3000)
    invite({})
    await tester.wait(4500)
    expect(tester.sees('btnbig')).toBe(true)
    await tester.until(() => !tester.sees('btnbig'), 1200)

    invite({})
    await tester.tap('btnbig')
    expect(opened).toHaveBeenLastCalledWith(UIDefine.Invite, false, { type: InvitePageType.Recv })
    await tester.until(() => !tester.sees('btnbig'), 500)
    await tester.reads('组队邀请')
    ModuleMgr.disposeModule(UIDefine.Invite)
    await tester.tap('btnBag')
    expect(opened.mock.lastCall?.[0]).toBe(UIDefine.Bag)
    ModuleMgr.disposeModule(UIDefine.Bag)
  })

  it('sounds once for a new reward, and leads to the activities', async () => {
    const play = vi.spyOn(SoundMgr.instance, 'playEffect')
    for (let i = 0; i < 2; i++) {
      MVCMgr.activityProxy.showNewRewardTip()
      await tester.wait(4000)
    }
    expect(play.mock.calls.filter(([id]) => id === SoundEnum.ACTIVITY_NEW_REWARD)).toHaveLength(1)
    await tester.tap('newRewardTipCom/btn')
    expect(opened.mock.lastCall?.[0]).toBe(UIDefine.ActivityCenter)
    await tester.until(() => !tester.sees('newRewardTipCom'), 500)
    ModuleMgr.disposeModule(UIDefine.ActivityCenter)

    MVCMgr.activityProxy.showNewRewardTip()
    await tester.until(() => tester.sees('newRewardTipCom/btn'), 500)
    await tester.until(() => !tester.sees('newRewardTipCom'), 5500)
  })

  it("leaves a room for the activities only once the server holds the player's seat", async () => {
    const isOpen = ModuleMgr.moduleIsOpen
    const inRoom = vi.spyOn(ModuleMgr, 'moduleIsOpen').mockImplementation((id) => id === UIDefine.RoomModule || isOpen(id))
    const closed = vi.spyOn(ModuleMgr, 'closeModule')
    const leaves = async (reply: Body) => {
      client.server.game.faults.add({ at: 'WispwoldMatching.matchHandler.pauseRoom', reply })
      opened.mockClear()
      MVCMgr.activityProxy.showNewRewardTip()
      await tester.wait(500)
      await tester.tap('newRewardTipCom/btn')
      await tester.wait(1000)
      return [opened.mock.calls.slice(0, 2).map(([id]) => id), closed.mock.calls.map(([id]) => id)]
    }
    expect(await leaves({ code: 1, errMsg: '正在匹配' })).toEqual([[], []])
    // The room isn't real, so the way back is closed again.
    expect(await leaves({ code: 0 })).toEqual([
      [UIDefine.BackRoom, UIDefine.ActivityCenter],
      [UIDefine.RoomModule, UIDefine.BackRoom],
    ])
    inRoom.mockRestore()
    ModuleMgr.disposeModule(UIDefine.ActivityCenter)
  })
})

it('the amounts of money follow on every screen that shows them', async () => {
  const { player, server } = client
  const shown = (id: string) => {
    const window = ModuleMgr.getOpenedModule(id)?.mainWin
    return window && findSight(sightsUnder(window.node), 'smoney')?.text
  }
  const screens = ['ActivityCenter', 'AdvancedTest', 'Bag', 'Customize', 'Gift', 'HudMain', 'RoleBook', 'RoleEquip', 'Store', 'VIP']
  for (const [i, id] of screens.entries()) {
    ModuleMgr.openModule(id, false, id === UIDefine.Gift ? { userID: '9001' } : undefined)
    await tester.until(() => !!shown(id))
    updateUser(player, { smoney: 1001 + i }, server.game)
    await tester.wait(200)
    expect([id, shown(id)]).toEqual([id, String(1001 + i)])
    if (id !== UIDefine.HudMain) ModuleMgr.disposeModule(id)
  }
})

it('the page of the official account opens only into a container', async () => {
  ModuleMgr.openModule(UIDefine.OfficialAccount, false)
  await tester.wait(1000)
  expect(ModuleMgr.moduleIsOpen(UIDefine.OfficialAccount)).toBe(false)

  const container = FuiRoot.inst.addChild(new FuiComponent())
  ModuleMgr.openModule(UIDefine.OfficialAccount, false, { container, onOpend: (page: ModuleWindow) => container.addChild(page) })
  await tester.reads('关注官方公众号')
  ModuleMgr.closeModule(UIDefine.OfficialAccount)
  expect(container.numChildren).toBe(0)
})

it('the demo module loads only when it is asked for by its id', async () => {
  expect(assets.getBundle('RaviziModule')).toBeNull()
  ModuleMgr.openModule('RaviziModule')
  await tester.tap('box')
  await tester.tap('btnClose')
  expect(ModuleMgr.moduleIsOpen('RaviziModule')).toBe(false)
})

it("the demo's fireworks go off in their window, and elsewhere unless they are stopped while they load", async () => {
  ModuleMgr.openModule('RaviziModule')
  await tester.until(() => tester.sees('box'))
  const demo = ModuleMgr.getOpenedModule('RaviziModule')!
  const window = new RaviziModuleWindow('RaviziModule', 'MainMenu')
  window.createContent(null, false)
  window.onStartUp()
  window.show()
  const sparks = (holder: ParticleAniCom) => holder.particleSystem?.particleCount ?? 0
  await tester.until(() => sparks(window.fireworks) > 0)
  window.dispose()

  const lit = []
  for (const isStopped of [true, false]) {
    const place = demo.mainWin!.addChild(new FuiComponent())
    const particles = new ParticleUI()
    particles.createParticle(place)
    if (isStopped) particles.stopSystem()
    await tester.wait(500)
    lit.push([particles.status, sparks(place.getChildAt(0)!) > 0])
    particles.dispose()
  }
  expect(lit).toEqual([
    [LoaderStatus.SUCCESS, false],
    [LoaderStatus.SUCCESS, true],
  ])
})
