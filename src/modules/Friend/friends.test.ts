import { expect, test, vi } from 'vitest'
import { readWords } from '#app/tour/readScreen'
import { AUDIENCE_TYPE, FRIENDINDEX, FriendPage, GameModeID, RoleType, USER_STATUS } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { canBeWatched, likeText, orderFollows, statusText } from '#modules/Friend/friendLists'
import { rankWords } from '#modules/Recommend/rankWords'
import { web } from '#platform/net/web'
import type { FuiButton } from '#platform/ui/FuiButton'
import { FuiEvents } from '#platform/ui/FuiEvent'
import { updateUser } from '#server/belongings'
import { forbids, tiesOf, unfollow } from '#server/social/ties'
import { audienceOf } from '#server/tv/audience'
import { RecordPlayer } from '#services/replay/RecordPlayer'
import { isLoadingScreenOpen } from '#session/battle/loadingScreens'
import { AudienceTvHandler } from '#session/handlers/AudienceTvHandler'
import { FriendHandler } from '#session/handlers/FriendHandler'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { listOf } from '#widgets/features/items/testing'
import { HOSTILE, Town } from '#widgets/features/social/testing'
import { watchFriend } from '#widgets/features/social/watchFriend'
import { cancelWatching } from '#widgets/features/watchLive'

const town = new Town()
const FRIEND = 'friend.friendHandler.'
const HOUR = 3600
const names = () => town.textsOf('labNick')

test('rows tell of time in words', () => {
  const away = [1, 1.5, 24, 25, 169, 721].map((hours) => statusText({ lastLogoutTime: 0 }, hours * HOUR))
  expect(away).toEqual(['刚刚在线', '1小时前登录', '24小时前登录', '1天前登录', '1周前登录', '很久未登录'])
  const liked = [119, 3600, 3660, 7 * 24 * HOUR, 8 * 24 * HOUR, 31 * 24 * HOUR].map((age) => likeText({ time: 0, sex: 2 }, age))
  expect(liked).toEqual(['刚刚她为你点赞', '60分钟前，她为你点赞', '1小时前，她为你点赞', '7天前，她为你点赞', '1周前，她为你点赞', '很久前，她为你点赞'])
  const playing = { userID: '1', status: 3, ghostStar: 10, battleStartTime: 1000 }
  expect([canBeWatched(playing, 10, 61), canBeWatched(playing, 10, 62), canBeWatched(playing, 11, 62)]).toEqual([false, true, false])
})

test('new follows come first, then those who can be reached best', () => {
  const follows = [0, 3, 2, 4, 1, 0].map((status, i) => ({ userID: String(i), status, createTime: i }))
  expect(orderFollows(follows, 1).map(({ userID }) => userID)).toEqual(['5', '4', '3', '2', '1', '0'])
  expect(orderFollows(follows, 9).every(({ isNew }) => isNew)).toBe(true)
})

test('a recommendation names the best two places, and never a role first', () => {
  const orders: Record<string, number> = { role1: 1, a: 2, b: 2, c: 3 }
  expect(rankWords({ c: 1, a: 4, b: 4, role1: 9 }, (id) => ({ sort_recomm: orders[id], note: id }))).toBe('b第4名,role1第9名')
})

test('who comes back before the server has answered sees the fans all the same', async () => {
  town.game.faults.add({ at: `${FRIEND}getFansByPage`, delay: 6000 })
  for (const _ of [1, 2]) {
    ModuleMgr.closeModule(UIDefine.Friend)
    ModuleMgr.openModule(UIDefine.Friend, true, FriendPage.fans)
    await town.tester.until(() => town.tester.sees('btnFans'))
  }
  await town.tester.wait(8000)
  expect(names()).not.toHaveLength(0)

  // A further page that comes after the player has turned to another tab doesn't stand for the whole list.
  const [fan] = (await FriendHandler.instance.getFansByPage(1)).list ?? []
  updateUser(town.client.player, { newFansNum: 1 }, town.game)
  await town.tester.wait(100)
  ModuleMgr.openModule(UIDefine.Friend, true, FriendPage.fans)
  await town.tester.wait(500)
  town.game.faults.add({ at: `${FRIEND}getFansByPage`, delay: 5000, reply: { code: 0, list: [{ ...fan, userID: '77' }] } })
  listOf(UIDefine.Friend, 'lstFans').emit(FuiEvents.PULL_UP_RELEASE)
  await town.tester.tap('btnZan')
  await town.tester.until(() => !town.tester.sees('comLoading'))
  await town.tester.tap('btnFans')
  await town.tester.wait(500)
  expect(names().length).toBeGreaterThan(1)
})

test('the icon leads to the new recommendations, which are followed, dismissed and cleared', async () => {
  const { tester } = town
  town.game.faults.add({ at: `${FRIEND}getRecommendList`, delay: 2000 })
  await tester.tap('FriendIconMediator')
  await tester.until(() => tester.sees('comLoading'))
  expect(tester.words()).not.toContain('救过你的人会出现在这里')
  await tester.reads('救你3次')
  const offered = tester.count('btnFollow')
  await town.tapAt('药铺掌柜', 'btnFollow')
  await tester.reads('成功关注对方')
  expect(tester.count('btnFollow')).toBe(offered - 1)
  expect(Object.keys(tiesOf(town.client.player).fans)).toContain('9007')
  await town.tapAt('炮仗小六', 'btnDel')
  await tester.until(() => names().length === 2)

  town.refuse(`${FRIEND}clearRecommendList`)
  await tester.tap('btnClear')
  await town.agree('是否清空所有推荐玩家？')
  expect(names()).toHaveLength(2)
  await tester.tap('btnClear')
  await town.agree('是否清空所有推荐玩家？')
  await tester.reads('在比赛中救过你的人')
  await tester.tap('btnBack')
  await tester.until(() => !tester.sees('btnSecret'))
  await tester.tap('FriendIconMediator')
  await tester.reads('空闲中')
})

test('follows, fans and likes are listed and changed', async () => {
  const { tester } = town
  ModuleMgr.openModule(UIDefine.Friend)
  await town.tapAt('豆花不加糖', 'btnDel')
  await town.agree('确认不再关注豆花不加糖？')
  await tester.until(() => !names().includes('豆花不加糖'))
  expect(ModuleMgr.moduleIsOpen(UIDefine.PersonalInfo)).toBe(false)

  await tester.tap('btnFans')
  // Somebody who was followed in the last case has followed back, and the client may not know yet.
  await tester.until(() => GlobalValue.userInfo.fansNum === town.me.fansNum)
  const fans = town.me.fansNum
  await town.tapAt('纸鸢飞飞', 'btnDel')
  await town.agree('删除粉丝会降低人气')
  await tester.wait(200)
  expect([names().includes('纸鸢飞飞'), tester.textOf('labFansNum'), town.me.newFansNum]).toEqual([false, String(fans - 1), 0])

  await tester.tap('btnZan')
  await tester.reads('2小时前，她为你点赞')
  expect(new Set(town.textsOf('labHumanSection')).size).toBeGreaterThan(1)
  expect(town.textsOf('labCntName1').sort()).toEqual(['开玄关', '开玄关', '淘汰对手'])
})

test('the open list of follows tells when friends begin to play', async () => {
  const { tester, game } = town
  ModuleMgr.openModule(UIDefine.Friend)
  const best = () => town.textsOf('labStatus')[0]
  await tester.until(() => best() === '空闲中')
  const status = vi.spyOn(game, 'statusOf').mockReturnValue(USER_STATUS.OnlineBattle)
  await tester.until(() => best() === '比赛中')
  status.mockRestore()
  await tester.tap('btnFans')
  await tester.tap('btnFollow')
  await tester.wait(1000)
  expect(best()).toBe('空闲中')
})

test("whoever enters a room before a friend's battle can be shown stays there", async () => {
  const { tester } = town
  let answer = () => {}
  const slowly = new Promise<void>((done) => (answer = done))
  const handler = AudienceTvHandler.instance as unknown as { request(...request: unknown[]): Promise<unknown> }
  const ask = handler.request.bind(handler)
  vi.spyOn(handler, 'request').mockImplementationOnce(async (...request) => {
    const reply = await ask(...request)
    await slowly
    return reply
  })
  void watchFriend({ userID: '9009' }, AUDIENCE_TYPE.FRIEND)
  await tester.wait(500)
  MatchHandler.instance.createTeamRoom(RoleType.HUMAN, GameModeID.match5v1)
  await tester.reads('换角色')
  answer()
  await tester.wait(5000)
  const isWatching = ModuleMgr.moduleIsOpen(UIDefine.BattleModule) || isLoadingScreenOpen()
  MatchHandler.instance.exitTeamRoom()
  await tester.until(() => !MVCMgr.roomProxy.roomId)
  expect([isWatching, GlobalValue.watchUserId]).toEqual([false, null])
})

test('of two battles that are tapped on a slow line, the second one is shown, unless the first one is loading already', async () => {
  const { tester, game } = town
  game.faults.add({ at: 'WispwoldArea.audienceTVHandler.enterAudienceTVRoom', delay: 500 })
  const getUrl = vi.spyOn(AudienceTvHandler.instance, 'getVideoUrl').mockResolvedValue({ code: 1 })
  for (const _ of [1, 2]) void watchFriend({ userID: '9009' }, AUDIENCE_TYPE.FRIEND)
  await tester.wait(3000)
  expect(getUrl).toHaveBeenCalledOnce()
  getUrl.mockRestore()

  // If the second one is refused, the player watches neither, and is in no room.
  const play = vi.spyOn(RecordPlayer.inst, 'watchSubRecord').mockReturnValue()
  game.faults.add({ at: 'audienceTV.audienceTVHandler.getVideoUrl', delay: 2000 })
  void watchFriend({ userID: '9009' }, AUDIENCE_TYPE.FRIEND)
  await tester.until(() => audienceOf(game).has(town.client.player))
  // Until he has asked for the battle's address.
  await tester.wait(200)
  const isWatched = watchFriend({ userID: 'nobody' }, AUDIENCE_TYPE.FRIEND)
  await tester.wait(5000)
  expect(await isWatched).toBe(false)
  expect([play.mock.calls, audienceOf(game).has(town.client.player), GlobalValue.watchUserId]).toEqual([[], false, null])
  play.mockRestore()

  // Once a record is loading, no later tap makes it begin anew.
  const load = vi.spyOn(web, 'request').mockReturnValue({ abort() {} })
  for (const userID of ['9009', '9010', 'nobody']) await watchFriend({ userID }, AUDIENCE_TYPE.FRIEND)
  await tester.wait(1000)
  expect([load.mock.calls.length, audienceOf(game).get(town.client.player)?.userID, GlobalValue.watchUserId]).toEqual([1, '9009', '9009'])
  load.mockRestore()
  cancelWatching()
  await tester.until(() => !audienceOf(game).has(town.client.player))
  expect(GlobalValue.watchUserId).toBe(null)
})

test('a fan who has moved up because another was removed is on the next page all the same', async () => {
  const { tester, game } = town
  const at = `${FRIEND}getFansByPage`
  const fans = (await FriendHandler.instance.getFansByPage(1)).list ?? []
  const asked = vi.spyOn(FriendHandler.instance, 'getFansByPage')
  game.faults.add({ at, reply: { code: 0, list: fans.slice(0, 2) } })
  game.faults.add({ at, reply: { code: 0, list: fans.slice(2, 4) } })
  ModuleMgr.openModule(UIDefine.Friend, true, FriendPage.fans)
  await tester.until(() => names().length === 2)
  listOf(UIDefine.Friend, 'lstFans').emit(FuiEvents.PULL_UP_RELEASE)
  await tester.until(() => names().length === 4)
  await tester.tap('btnDel')
  await town.agree('删除粉丝会降低人气')
  await tester.until(() => names().length === 3)
  listOf(UIDefine.Friend, 'lstFans').emit(FuiEvents.PULL_UP_RELEASE)
  await tester.wait(500)
  // That page was shorter, so it is the last one.
  listOf(UIDefine.Friend, 'lstFans').emit(FuiEvents.PULL_UP_RELEASE)
  expect(asked.mock.calls).toEqual([[1], [2], [2]])
})

test('another player is found by a name with tags, and unblocked', async () => {
  const { tester } = town
  const other = await town.meet('other', HOSTILE)
  tiesOf(town.client.player).black[other.player.userID] = 1
  const find = async () => {
    ModuleMgr.openModule(UIDefine.Friend, true, FriendPage.find)
    await tester.wait(500)
    return readWords().get('Friend/FriendUI')
  }
  const before = await find()
  await town.tester.type('txtFind', '没有这个人')
  await tester.tap('btnFind')
  await tester.reads('没有找到这位玩家')
  await town.tester.type('txtFind', '[b]坏')
  await tester.tap('btnFind')
  await tester.until(() => names()[0] === '[b]坏[/b]</b')
  await town.tester.type('txtFind', (await town.meet('sharer')).player.userInfo.inviteCode.toLowerCase())
  await tester.tap('btnFind')
  await tester.until(() => names()[0] === 'sharer')
  // A server may also find the player himself.
  const { userID, userName } = town.me
  town.game.faults.add({ at: 'WispwoldArea.playerHandler.getUserDetailsEx', reply: { code: 0, userInfos: [{ userID, userName }] } })
  await tester.tap('btnFind')
  await tester.until(() => names()[0] === userName)
  await tester.tap('labNick')
  await tester.until(() => ModuleMgr.moduleIsOpen(UIDefine.PersonalInfo))
  ModuleMgr.disposeModule(UIDefine.PersonalInfo)
  await tester.tap('btnBack')
  await tester.wait(500)
  expect(await find()).toEqual(before)
  expect(await other.lobby(`${FRIEND}addFollow`, { fuserID: town.me.userID })).toMatchObject({ code: 1 })

  await tester.tap('btnBlack')
  await tester.tap('btnDel')
  // The answer is lost; the list comes anew after the reconnect.
  town.game.faults.add({ at: `${FRIEND}delBlack`, drop: true })
  await town.agree('确定要取消屏蔽[b]坏')
  await tester.reads('黑名单是空的')
  expect(await other.lobby(`${FRIEND}addFollow`, { fuserID: town.me.userID })).toMatchObject({ code: 0 })
})

test('a privacy switch follows the reply', async () => {
  const { tester } = town
  const isForbidden = () => forbids(town.client.player, FRIENDINDEX.FORBIDRECOMMEND)
  ModuleMgr.openModule(UIDefine.Friend)
  await tester.tap('btnSecret')
  town.refuse('WispwoldArea.playerHandler.setFriendIndex')
  await tester.tap('btnRecomEnable')
  await town.agree('服务器繁忙')
  await tester.tap('btnRecomEnable')
  await tester.until(isForbidden)
  await tester.reads('你不会再被推荐')
  // While its own answer is missing, news of another setting doesn't turn it back.
  const shown = ModuleMgr.getOpenedModule(UIDefine.Friend)!.mainWin!.getChildRecursive<FuiButton>('btnPublicInfo')
  town.game.faults.add({ at: 'WispwoldArea.playerHandler.setFriendIndex', delay: 5000, reply: { code: 1, errMsg: '服务器繁忙' } })
  await tester.tap('btnPublicInfo')
  MVCMgr.facade.sendNotification('USER_DATA_friendIndex')
  expect(shown.selected).toBe(false)
  await town.agree('服务器繁忙')
  expect(shown.selected).toBe(true)
  // A tap beside the panel puts it away.
  town.client.ports.input.tap(100, 650)
  await tester.until(() => !tester.sees('btnRecomEnable'))
})

test('who follows nobody is offered the famous players', async () => {
  const { tester, game, client } = town
  for (const resident of game.residents) unfollow(client.player, resident, game)
  ModuleMgr.openModule(UIDefine.Friend)
  await tester.tap('btnRecomm')
  await tester.reads('五行者段位榜第')
  await tester.wait(500)
  const offered = town.textsOf('labName')
  await tester.tap('btnChange')
  await tester.until(() => !town.textsOf('labName').includes(offered[0]))
  ModuleMgr.closeModule(UIDefine.Recommend)
  await tester.until(() => !tester.sees('btnChange'))
  await tester.tap('btnRecomm')
  await tester.until(() => town.textsOf('labName').includes(offered[0]))
  await tester.tap('btnFollowAll')
  await tester.tap('btnFollowAll')
  await tester.reads('成功关注10个好友')
  await tester.tap('btnChange')
  await tester.tap('btnChange')
  await tester.reads('点击太频繁了')
  expect(town.me.followNum).toBe(10)
})
