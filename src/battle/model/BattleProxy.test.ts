/*
 * Tests the BattleProxy together with the models behind it: players, bags, elements, deduction and
 * chat. Each test builds a fresh proxy from a list of user entries, sends it updates as the server
 * would, and reads the results back through its public methods. Sign-in, spectator data, the
 * battle clock and the tables are shared, so they are set up again before each test.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import type { UserEntry } from '#battle/define/snapshot'
import { BattleProxy } from '#battle/model/BattleProxy'
import { FiveState } from '#battle/model/ElementDeduction'
import { BattleTime } from '#common/BattleTime'
import { BattleChatChannel, RoleType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { fill, signIn } from '#tables/testing'

const human = (userID: string | number, fiveElemId: number, more: Partial<UserEntry> = {}): UserEntry => ({
  userID,
  camp: 1,
  roleType: RoleType.HUMAN,
  fiveElemId,
  ...more,
})
/**
 * heroUid 6 links the ghost to the hero entry that the first test adds.
 */
const ghost: UserEntry = { userID: 'G', camp: 2, roleType: RoleType.GHOST, heroUid: 6 }

function battleOf(...users: (UserEntry | null)[]): BattleProxy {
  // The constructor also puts the new proxy into CombatApi, replacing that of the previous test.
  const battle = new BattleProxy()
  battle.initUsersData(users)
  return battle
}

beforeEach(() => {
  signIn({ userID: 'A' })
  GlobalValue.clearAudienceData()
  // Tests below set the start time and the frame on this shared clock, which would otherwise carry
  // over.
  BattleTime.inst.dispose()
  // Row 803 is left out on purpose: the chain 801, 802, 803 breaks there.
  fill('item', [{ id: 800 }, { id: 801, level: 3, useCnt: 3, upID: 802 }, { id: 802, upID: 803 }])
  fill('role', [{ id: 301, name: '守夜人' }])
  fill('battleMisc', [{ id: 'chatCd', v_number: 340 }])
})

describe('players', () => {
  it('are seated within their camp in the order of the newest list, and listed with numeric ids first', () => {
    // The null entry takes no seat. In camp 1, A gets seat 1, 20 gets 2 and 3 gets 3, while the
    // ghost is counted in his own camp.
    const battle = battleOf(human('A', 1), ghost, null, human(20, 2), human(3, 3))
    battle.initHeroData([{ uid: 6, roleId: 301 } as never])
    const names = () => ['A', 20, 'G'].map((id) => battle.getRoleIndexName(id))
    expect([...names(), battle.getRoleIndexName('G', true), battle.getRoleIndexName('nobody')]).toEqual(['1号', '2号', '审判者', '守夜人', undefined])
    // Object keys that are whole numbers come first and rise; A and G follow in the order of
    // insertion.
    expect(battle.roles.map((role) => role.userID)).toEqual(['3', '20', 'A', 'G'])
    // Now 20 gets seat 1 and A seat 2. The undefined list after it is only logged and changes
    // nothing.
    battle.initUsersData([human(20, 2), human('A', 1)])
    battle.initUsersData(undefined)
    expect(names()).toEqual(['2号', '1号', '审判者'])
  })

  it('keep what an update leaves out, and compare ids as text', () => {
    const battle = battleOf(human(7, 2, { killNum: 3, isAiTakeOver: 1, knowColorList: [11] }))
    // The id is a string here and was a number above; both must find the same player.
    battle.userDataUpdate({ userID: '7', isAiTakeOver: 0, heroUid: 4 })
    expect(battle.getRoleInfo(7)).toMatchObject({ killNum: 3, fiveElemId: 2, isAiTakeOver: false, heroUid: '4' })
    expect([battle.getCofferView(7, '11'), [...battle.getCofferViewByBoxKey(11)]]).toEqual([true, ['7']])
  })

  it('a spectator is the player whom he watches, if that one is there', () => {
    const battle = battleOf(human('A', 1), ghost)
    const meWatching = (id: string) => {
      GlobalValue.setAudienceData(id)
      return battle.getMyRoleInfo()?.userID
    }
    // Nobody has the id "gone", so the signed-in player A is returned.
    expect([meWatching('G'), meWatching('gone')]).toEqual(['G', 'A'])
  })
})

describe('bags', () => {
  const item = (uid: number, more = {}) => ({ uid, cid: 801, amount: 1, ...more })

  it('merge a snapshot: what stays keeps its record and slot, what has gone is used up', () => {
    BattleTime.inst.setBattleStartTime(5000)
    // The null in front of the key is an empty slot, so the key lies at index 1.
    const battle = battleOf(human('A', 1, { keyList: [null, { uid: 1, cid: 800, color: 2 }], itemList: [item(2), item(3), null, null] }))
    const me = battle.getMyRoleInfo()!
    const [kept, gone] = [me.getItemByUid(2), me.getItemByUid('3')]
    expect([me.hasKeyColor(2), me.getItemByIndex('key', 1)?.name, me.checkBagFull('key')]).toEqual([true, '木', false])

    // Item 2 comes last in the new list but stays in slot 0. Its useCD of 7000 less the battle's
    // start of 5000 gives 2000, while 0 stays 0. Without a keyList, the key bag ends up empty.
    battle.initUsersData([human('A', 1, { itemList: [item(4), item(5), item(6), item(2, { useCD: 7000, useTime: 0 })] })])
    expect(me.getItemByUid(2)).toBe(kept)
    expect([kept, gone]).toMatchObject([{ index: 0, useCD: 2000, useTime: 0 }, { useCnt: 0 }])
    expect([me.getBagNum('key'), me.checkBagFull('item')]).toEqual([0, true])
  })

  it('swap slots, also with an empty one', () => {
    const battle = battleOf(human('A', 1, { itemList: [item(2), item(3)] }))
    // Items 2 and 3 change places, so 3 is in slot 0; the second move then takes it to the empty
    // slot 3.
    battle.moveItem('A', 'item', 0, 1)
    battle.moveItem('A', 'item', 0, 3)
    expect([2, 3].map((uid) => battle.getMyRoleInfo()?.getItemByUid(uid)?.index)).toEqual([1, 3])
  })

  it.for([
    [3, 801],
    [2, 802],
    [1, 802],
  ])('an item with %i uses left shows row %i; a broken chain ends at its last row', ([useCnt, row]) => {
    const battle = battleOf(human('A', 1))
    // Row 801 starts with 3 uses at level 3. With 2 left, one step leads to 802; with 1 left, the
    // second step finds no 803 and stays at 802.
    expect(battle.addItem('A', { bag: 'item', index: 0, item: item(2, { useCnt }) })?.curTypeData?.id).toBe(row)
  })
})

describe('elements', () => {
  it.for([
    { elements: [1, 2, 3, 4, 5], out: [1], next: 2 },
    { elements: [1, 2, 3, 4, 5], out: [1, 2, 3, 4, 5], next: 0 },
    { elements: [5, 4, 2], out: [], next: 2 },
  ])('of $elements with $out out, the ghost may eliminate $next', ({ elements, out, next }) => {
    const battle = battleOf(ghost, ...elements.map((element) => human(element, element)))
    // Each human has his element as his user id, so the numbers in out serve as both.
    for (const id of out) battle.setUserOver(id)
    expect(battle.getCurKillFiveElem()).toBe(next)
  })

  it('go round from 5 to 1, and are known only when told or deduced', () => {
    const battle = battleOf(human('A', 5, { knowFiveElemIdUserList: [8] }), human(8, 1), human(9, 2), ghost)
    // A has element 5, and 5 % 5 + 1 is 1, the element of player 8. A ghost has no next player.
    expect([battle.getNextFiveRole('A')?.userID, battle.getNextFiveRole('G')]).toEqual(['8', undefined])
    expect([8, 9].map((id) => battle.getFiveElementId(id))).toEqual([1, undefined])
    // A was told only about player 8; his own guess makes the element of 9 readable too.
    battle.getMyRoleInfo()?.setGuessFiveElemId(9)
    expect(battle.getFiveElementId('9')).toBe(2)
  })

  it('the deduction ends with the first certainty, and keeps the two newest lines', () => {
    const battle = battleOf()
    battle.deduction.meFiveInfo(3, FiveState.NOT_MINE)
    battle.deduction.meFiveInfo(2, FiveState.MINE)
    // Comes after element 2 is certain, so the fourth place in meList stays 0.
    battle.deduction.meFiveInfo(4, FiveState.NOT_MINE)
    for (const line of 'abc') battle.deduction.addHlepDesc(line)
    expect(battle.getHelpData()).toMatchObject({ meList: [0, 2, 1, 0, 0], descList: ['b', 'c'] })
  })
})

describe('chat', () => {
  it('names the sender as far as the player may know him', () => {
    const { chat } = battleOf(human('A', 1, { knowFiveElemIdUserList: ['B'] }), human('B', 2), human('C', 3), human('D', 4, { isOver: 1 }))
    // B's element is known to A and C's isn't. D is down, so his shows although A was never told.
    // X is no player, and only for him is userName used.
    for (const userID of 'BCDX') chat.addChatRecord({ channel: BattleChatChannel.Entire, userID, userName: '路人', content: '好' })
    expect(chat.chatRecord.map(({ name, content }) => `${name}|${content}`)).toEqual(['2号木：|好', '3号：|好', '[旁观]|4号火：好', '[观众]|路人：好'])
  })

  it('drops lines of a blocked channel, and cools down in battle time', () => {
    const { chat } = battleOf()
    const say = () => chat.addAudienceChatRecord({ userID: 'X', content: '好' })
    expect(chat.switchChatChannelBlocked(BattleChatChannel.Audience)).toBe(true)
    say()
    expect(chat.switchChatChannelBlocked(BattleChatChannel.Audience)).toBe(false)
    say()
    // Only the second message was recorded. No chat time has been set yet, so there is no
    // cool-down.
    expect([chat.chatRecord.length, chat.isInChatCD]).toEqual([1, false])
    chat.lastChatTimeMs = 0
    // Object.assign returns the clock, which is truthy, so the cool-down is read after the frame
    // has changed. Frame 9 is still short of the 340 in the table; frame 10 has reached it.
    const coolsAt = (frameID: number) => Object.assign(BattleTime.inst, { frameID }) && chat.isInChatCD
    expect([coolsAt(9), coolsAt(10)]).toEqual([true, false])
  })
})
