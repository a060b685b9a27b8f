import { expect, it } from 'vitest'
import { enterLobby } from '#app/testing'
import { GameModeID, ItemId, RoleType, SelectModeID } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { addItem, amountHeld, updateUser } from '#server/belongings'
import { modeRecord } from '#server/guestKinds'
import { ImageLoaderCom, ImageLoaderStatus } from '#widgets/pictures/ImageLoaderCom'

it('selects the free match at first, whose picture comes with the line if it has failed, counts a time card down, and opens the free match from a mode that still needs stars', async () => {
  const { tester, server, player, errors, serverLog, ports } = await enterLobby({ server: { battles: 'stepped' } })
  GlobalValue.userInfo.advancedTest = { finishTask: [1, 2], waitAward: [2], index: 2 }
  const { readText } = ports.assets
  ports.assets.readText = (url) => (url.includes('selectModeImg') ? Promise.reject(new Error('offline')) : readText.call(ports.assets, url))
  await tester.tap('btnStartGame')
  await tester.until(() => tester.sees('btnHuman'))
  const chart = ImageLoaderCom.inside(FuiUtil.getChildRecursive(FuiRoot.inst, 'chartBox')!)
  await tester.until(() => chart.loadStatus === ImageLoaderStatus.ERROR)
  ports.assets.readText = readText
  server.game.drop(player)
  await tester.until(() => chart.loadStatus === ImageLoaderStatus.SUCCESS)
  expect(tester.textOf('btnAdvanced/valueLab')).toBe('2')
  expect(tester.textOf('doubleExp/txtTime')).toBe('30分钟')
  // If the player has no card, a tap offers to buy one.
  await tester.tap('doubleExp')
  await tester.reads('双倍经验卡(30分钟)')
  await tester.tap('canleBtn')
  await tester.until(() => !tester.sees('canleBtn'))
  addItem(player, ItemId.DOUBLE_EXP_TIME, 3, server.game)
  await tester.until(() => tester.textOf('doubleExp/txtNum') === '3')
  server.game.faults.add({ at: 'WispwoldArea.itemHandler.costItem', delay: 1500 })
  await tester.tap('doubleExp')
  await tester.tap('doubleExp')
  await tester.reads('成功使用双倍经验卡')
  await tester.wait(500)
  await tester.tap('doubleExp')
  await tester.wait(500)
  expect(amountHeld(player, ItemId.DOUBLE_EXP_TIME)).toBe(2)
  GlobalValue.userInfo.douExpTime = server.game.seconds + 65
  MVCMgr.facade.sendNotification(MainNotes.USER_DATA_DOUBLE_EXP_TIME)
  await tester.reads('01:02')
  await tester.tap('modeList/btnLeft4Up')
  await tester.reads('自由赛达到云起3后开放')
  await tester.tap('btnClose')
  await tester.until(() => !tester.sees('modeList'))

  // The lock speaks of the camp in which the player is further.
  updateUser(player, { modeData: { [GameModeID.free]: modeRecord(3, 9) } }, server.game)
  await tester.until(() => GlobalValue.userInfo.getModeData(GameModeID.free).ghostStar === 9)
  ModuleMgr.disposeModule(UIDefine.SelectMode)
  ModuleMgr.openModule(UIDefine.SelectMode, false, { selectModeId: SelectModeID.match5v1 })
  await tester.reads('自由赛达到青铜二段后开放')
  expect(tester.words('curDanLebal')).toContain('云起4')
  await tester.tap('btnHuman')
  await tester.wait(1500)
  expect([server.game.rooms.of(player), tester.sees('doubleExp')]).toEqual([undefined, false])
  await tester.tap('btnUpDan')
  await tester.until(() => !!server.game.rooms.of(player))
  expect(server.game.rooms.of(player)?.info).toMatchObject({ mode: GameModeID.free, camp: RoleType.GHOST })
  expect([errors, serverLog]).toEqual([[], []])
})
