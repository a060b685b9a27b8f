import { afterEach, expect, it } from 'vitest'
import type { TestBattle } from '#app/battles/testing'
import { enterBattle } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import { BattleBaseHeroIComp } from '#battle/hud/talk/portraits/BattleBaseHeroIComp'
import type { BattleHumanHeroComp } from '#battle/hud/talk/portraits/BattleHumanHeroComp'
import { MenuMode } from '#battle/hud/talk/portraits/MaskUI'
import { watchToasts } from '#battle/link/testing'
import { BattleLikeType, DamageType, RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { fuiConfig } from '#platform/ui/config'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { Seat } from '#server/battle/state'
import type { BattleOptions } from '#server/battle/testing'
import { StickerConfig } from '#tables/readers/StickerConfig'

// The countdown on a portrait is a text that packages may lack.
fuiConfig.skipsOptional = false

let battle: TestBattle
let mate: Seat

async function enter(options: BattleOptions = {}): Promise<void> {
  battle = await enterBattle({ quiet: true, ...options })
  mate = battle.match.campOf(battle.seat.camp).find((seat) => seat !== battle.seat) ?? battle.seat
}

afterEach(() => battle.leave())

const row = () => CombatApi.hud('HUD_HERO_ICON_UI')!
const portraits = () => row().children.filter((child) => child instanceof BattleBaseHeroIComp)
const portraitOf = ({ userID }: Seat) => portraits().find(({ roleInfo }) => roleInfo.userID === userID)!
const badgeOf = (seat: Seat) => portraitOf(seat).getChild<FuiComponent>('fiveComp')
const EMPTY = [0, undefined]
const marked = (element: number) => [1, CombatDefine.FIVE_NAME[element]]
const known = ({ element }: Seat) => [2, CombatDefine.FIVE_NAME[element]]
const out = ({ element }: Seat) => [3, CombatDefine.FIVE_NAME[element]]
const badgeReads = (seat: Seat) => {
  const page = badgeOf(seat).getChild<FuiLoader>('loader').component
  const words = page && FuiUtil.findChildRecursive(page, 'txt')
  return [badgeOf(seat).getController('five').selectedIndex, words?.text]
}
const menu = () => (row().getChild('maskUI').visible ? MenuMode[row().getChild<FuiComponent>('maskUI').getController('c1').selectedIndex] : 'closed')
const rescueMark = () => portraitOf(mate).getController('saveType').selectedIndex

async function tap(seat: Seat): Promise<void> {
  const { x, y } = portraitOf(seat).localToGlobal(45, 40)
  battle.client.ports.input.tap(x, y)
  await battle.wait(300)
}

async function hurt({ hero }: Seat, damage: number): Promise<void> {
  battle.match.life.damage(hero, damage, DamageType.DenseFog)
  await battle.frames(3)
}

it('five humans by seat and the ghost end at the right edge, and a portrait follows its player from unhurt to out', async () => {
  await enter()
  expect(portraits().map(({ roleInfo }) => `${RoleType[roleInfo.roleType][0]}${roleInfo.index}`)).toEqual(['H1', 'H2', 'H3', 'H4', 'H5', 'G1'])
  expect([row().x, row().width]).toEqual([1280 - 540 - 22, 540])

  const portrait = portraitOf(mate)
  const look = () => [
    ...['state', 'hpNum', 'ctrlStyleColor'].map((name) => portrait.getController(name).selectedIndex),
    portrait.getChild('hpProgress').visible,
  ]
  expect(look()).toEqual([0, 0, 0, false])
  await hurt(mate, 1)
  expect([look(), badgeReads(mate), portrait.getTransition('t2').playing]).toEqual([[1, 0, 0, true], EMPTY, true])
  await hurt(mate, 9999)
  expect([look(), badgeReads(mate)]).toEqual([[2, 1, 2, true], known(mate)])
  battle.match.life.eliminate(mate.hero)
  await battle.frames(3)
  expect([look(), badgeReads(mate)]).toEqual([[3, 3, 3, false], out(mate)])
})

it('the menu opens and closes by taps, and a marked element stays until the true one is known', async () => {
  await enter()
  const [ghost] = battle.match.campOf(RoleType.GHOST)
  const menus: string[] = []
  for (const seat of [mate, mate, mate, ghost, battle.seat, mate]) {
    await tap(seat)
    menus.push(menu())
  }
  expect(menus).toEqual(['All', 'closed', 'All', 'Player', 'Elements', 'All'])

  const guess = (mate.element % 5) + 1
  await battle.tester.tap(`maskUI/btn${guess}`)
  await battle.wait(300)
  expect([menu(), badgeReads(mate)]).toEqual(['closed', marked(guess)])

  await hurt(mate, 9999)
  await tap(mate)
  expect([menu(), badgeReads(mate)]).toEqual(['Player', known(mate)])
  battle.client.ports.input.tap(640, 400)
  await battle.wait(300)
  expect(menu()).toBe('closed')

  const toasts = watchToasts()
  await tap(mate)
  await battle.tester.tap('maskUI/btn0')
  await battle.wait(300)
  expect([menu(), toasts[0]]).toEqual(['closed', '对方是机器人'])
})

it('a tap answers an invitation to like once, and likes that come are counted two at a time', async () => {
  await enter()
  // As if each page of "like" had an item of its own.
  const bubble = portraitOf(mate).getChild<FuiLoader>('likeLoader')
  const { url } = bubble
  bubble.clear()
  await battle.frames(3)
  bubble.url = url
  battle.push('BATTLE_BRO_OPEN_BEHAVIOR_LIKE', { userID: mate.userID, likeType: BattleLikeType.THANKS })
  await battle.frames(3)
  await tap(mate)
  expect(menu()).toBe('closed')
  // The next invitation comes while his answer still shows.
  battle.push('BATTLE_BRO_OPEN_BEHAVIOR_LIKE', { userID: mate.userID, likeType: BattleLikeType.LIKE })
  await battle.wait(1500)
  expect(bubble.component?.getController('c1').selectedIndex).toBe(BattleLikeType.LIKE)
  await tap(mate)
  await battle.wait(4000)
  const { userID } = mate
  expect(battle.sent('behaviorLike')).toMatchObject([
    { userID, likeType: BattleLikeType.THANKS },
    { userID, likeType: BattleLikeType.LIKE },
  ])

  for (const likeCnt of [1, 2, 3]) battle.push('BATTLE_BRO_BEHAVIOR_LIKE', { userID: mate.userID, likeUserID: battle.userID, likeType: 1, likeCnt, index: 0 })
  await battle.frames(3)
  expect([battle.tester.count('txtCount'), battle.tester.textOf('txtCount')]).toEqual([2, 'x2'])
  await battle.wait(3800)
  expect([battle.tester.count('txtCount'), battle.tester.textOf('txtCount')]).toEqual([1, 'x3'])
})

it('a badge shows what the watched teammate knows, and only the own guess if he knows nothing', async () => {
  await enter()
  const [knowing, unknowing, ...others] = battle.match.campOf(battle.seat.camp).filter((seat) => seat !== battle.seat)
  for (const { userID } of others) battle.match.act(knowing.userID, 'knowFiveElem', { userID })
  const guess = (others[1].element % 5) + 1
  ;(portraitOf(others[1]) as BattleHumanHeroComp).setSelectFiveValue(CombatDefine.FIVE_NAME[guess])
  await hurt(battle.seat, 9999)
  const badges = []
  for (const { userID } of [knowing, unknowing]) {
    CombatApi.facade.sendNotification(CombatDefine.EVT_CHANGE_WATCH_ALIVE, CombatApi.battleProxy.getRoleInfo(userID))
    await battle.frames(3)
    badges.push(others.map(badgeReads))
  }
  expect(badges).toEqual([others.map(known), [EMPTY, marked(guess)]])
})

it('only the own start of speaking goes into the record, and a new sticker replaces the one that shows', async () => {
  await enter()
  for (const state of [1, 1, 0, 1]) {
    for (const hero of [battle.hero, battle.heroOf(mate.userID)]) hero.attributeComp.voiceState = state
    await battle.frames(2)
  }
  expect(battle.sent('clientCommHandle').map(({ oper }) => oper)).toEqual(['speak', 'speak'])

  Object.assign(StickerConfig.inst.getTypeData(1)!, { displayType: 1, effectId: CombatDefine.GANXIE_EFFECT[0] })
  for (let i = 0; i < 2; i++) battle.push('BATTLE_BRO_STICKER', { userID: mate.userID, stickerId: 1 })
  await battle.frames(3)
  expect(portraitOf(mate).getChild<FuiComponent>('stickerLayer').numChildren).toBe(1)
})

it("a rescuer's portrait says so in the place of his name, and for three seconds afterwards", async () => {
  await enter()
  await hurt(battle.seat, 9999)
  await battle.place(battle.seat.hero.pos, mate.userID)
  battle.match.act(mate.userID, 'rescue', { targetHeroUid: battle.seat.hero.uid, radian: 0 })
  await battle.frames(3)
  expect([rescueMark(), battle.tester.count('NameTextCom')]).toEqual([2, 5])
  await battle.until(() => battle.hero.attributeComp.hp > 0)
  await battle.wait(2500)
  expect(rescueMark()).toBe(1)
  await battle.wait(700)
  expect([rescueMark(), battle.tester.count('NameTextCom')]).toEqual([0, 6])
})

it('a downed player who watches somebody else during his rescue is not told that it is over', async () => {
  await enter()
  const other = battle.match.campOf(battle.seat.camp).find((seat) => seat !== battle.seat && seat !== mate)!
  await hurt(battle.seat, 9999)
  await battle.place(battle.seat.hero.pos, mate.userID)
  battle.match.act(mate.userID, 'rescue', { targetHeroUid: battle.seat.hero.uid, radian: 0 })
  await battle.frames(3)
  CombatApi.facade.sendNotification(CombatDefine.EVT_CHANGE_WATCH_ALIVE, CombatApi.battleProxy.getRoleInfo(other.userID))
  await battle.frames(3)
  expect([CombatApi.viewEntity?.ownerBattleUserId, rescueMark()]).toEqual([other.userID, 0])
})

it('in the battleground a downed hero counts down, twice as fast in the fog', async () => {
  await enter({ battleType: TypeDefine.BATTLE_TYPE_BATTLE_GROUND })
  expect(portraits().every(({ roleInfo }) => roleInfo.camp === battle.seat.camp)).toBe(true)
  const life = battle.hero.attributeComp
  Object.assign(life, { hp: 0, battlegroundDieTime: battle.match.time + 20_900 })
  const secondsAfter = async (ms: number) => {
    await battle.wait(ms)
    return portraitOf(battle.seat).getChild('dieTxt').text
  }
  expect(await secondsAfter(2300)).toBe('18')
  Object.assign(CombatApi.sceneProxy, { duWuStartTime: 0, duWuEndTime: 1e9, safeRooms: [] })
  expect(await secondsAfter(2000)).toBe('14')
  expect(await secondsAfter(7000)).toMatch(/^0\.\d$/)
})

it('the countdown of a teammate who is being rescued stands still, also for a player who joins again', async () => {
  await enter({ battleType: TypeDefine.BATTLE_TYPE_BATTLE_GROUND })
  const { match, seat } = battle
  const seconds = () => portraitOf(mate).getChild('dieTxt').text
  await battle.place({ x: seat.hero.pos.x + 20, y: seat.hero.pos.y }, mate.userID)
  match.life.setHp(mate.hero, 0)
  await battle.wait(1500)
  match.perform(seat, 'rescue', { targetHeroUid: mate.hero.uid })
  await battle.wait(500)
  const before = seconds()
  await battle.joinAnew()
  expect([seat.hero.task?.kind, seconds()]).toEqual(['rescue', before])
})

it('in a hunt everybody keeps the portrait that he has had, also for a player who joins again while his team hunts', async () => {
  // The team that hunts first.
  await enter({ battleType: TypeDefine.BATTLE_TYPE_BATTLE_HUNTING, camp: 2 })
  const faces = () => portraits().map((portrait) => [portrait.constructor.name, portrait.roleInfo.useRoleInfo])
  const before = faces()
  await battle.until(() => battle.seat.hero.roleType === RoleType.GHOST, 60_000)
  await battle.joinAnew()
  expect(faces()).toEqual(before)
})
