/** Money, grades, titles and skills of a player who is logged in. */
import { afterAll, afterEach, beforeAll, describe, expect, it, vi } from 'vitest'
import { enterLobby } from '#app/testing'
import { CallBackVo } from '#common/CallBackVo'
import { DISPLAY_TYPE, GradeType, MoneyType, RoleType, StorePage } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { find, tap } from '#framework/ui/testing'
import { EquipModel } from '#models/EquipModel'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { FunctionSwitchConfig } from '#tables/readers/FunctionSwitchConfig'
import { SkillConfig } from '#tables/readers/SkillConfig'
import { MoneyCom } from '#widgets/money/MoneyCom'
import { PriceCom } from '#widgets/money/PriceCom'
import type { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'
import { AchIcon } from '#widgets/ranks/AchIcon'
import { CommHelper } from '#widgets/ranks/CommHelper'
import { TitleIcon } from '#widgets/ranks/TitleIcon'
import type { SkillIconItem } from '#widgets/skills/SkillIconItem'
import { holder, pageOf, widget } from '#widgets/testing'

/**
 * One logged-in client serves the whole suite, so what a test changes in the player's data or in
 * singletons is still there for the next one.
 */
let client: Awaited<ReturnType<typeof enterLobby>>
beforeAll(async () => {
  client = await enterLobby()
})
// The spies sit on shared singletons and would otherwise still answer in later tests.
afterEach(() => vi.restoreAllMocks())
afterAll(() => client.close())

describe('the currency bar', () => {
  it('shortens large amounts, and opens the shop unless its window has set a callback', async () => {
    const open = vi.spyOn(ModuleMgr, 'openModule').mockImplementation(() => {})
    const own = vi.fn()
    // The first two amounts lie on either side of the limit: 999999 is written out, 1000000
    // becomes 100万. The third shows that the rest is cut off, not rounded: 12345678 / 10000 =
    // 1234.5678 gives 1234万.
    Object.assign(GlobalValue.userInfo, { money: 999_999, smoney: 1_000_000, emoney: 12_345_678 })
    const bar = MoneyCom.create(holder(600, 64, 100, 300))
    expect(['money', 'smoney', 'emoney'].map((kind) => find(bar, kind).text)).toEqual(['999999', '100万', '1234万'])
    // Only money gets a callback, so the tap on emoney must still lead to the shop.
    bar.setChargeBtnCb(MoneyType.money, new CallBackVo(own))
    tap(client.ports, find(bar, 'money'))
    tap(client.ports, find(bar, 'emoney'))
    bar.init([MoneyType.stone, MoneyType.star])
    // A quicker tap would be meant for what was there before.
    await client.tester.wait(600)
    tap(client.ports, find(bar, 'star'))
    // The callback ran for the tap on money alone. After init() with other kinds the money button
    // is gone, and stone shows 0.
    expect([own.mock.calls.length, bar.findChild('money'), find(bar, 'stone').text]).toEqual([1, null, '0'])
    // Other modules may be opened through the same spy, so only calls for the shop are compared,
    // in the order of the taps: emoney, then star.
    expect(open.mock.calls.filter(([id]) => id === 'Store')).toEqual([
      ['Store', false, { gotoPage: StorePage.EMoney }],
      ['Store', false, { gotoPage: StorePage.Treasure, subPage: 2 }],
    ])
    bar.dispose()
  })

  it('has no button for buying emoney while purchases for real money are switched off', () => {
    vi.spyOn(FunctionSwitchConfig.inst, 'enableShopRMB', 'get').mockReturnValue(false)
    const bar = MoneyCom.create(holder())
    const money = find(bar, 'money')
    bar.setChargeBtnVisible(null, false)
    bar.init()
    // init() without kinds must keep the same money button and leave it enabled, despite the false
    // passed just before; the switch disables emoney alone.
    expect([find(bar, 'money'), money.enabled, find(bar, 'emoney').enabled]).toEqual([money, true, false])
    bar.dispose()
  })
})

it('a price of 0 is shown as free, without a currency; coupons are shown beside the price', async () => {
  const price = FuiPackage.create('commui', 'PriceCom', PriceCom)!
  const currency = find<FuiComponent>(price, 'currencyIcon').getChildAt<FuiComponent>(0)!
  // Both amounts go through the same component, 0 first, so that 15 also proves that the free page
  // is left and the currency comes back.
  const looks = [0, 15].map((amount) => {
    price.price = amount
    return [pageOf(price, 'free'), currency.visible]
  })
  expect(looks).toEqual([
    [1, false],
    [0, true],
  ])
  price.setMoneyType('emoney')
  price.setMoneyType('')
  price.setQuanCount(131, 2)
  expect([currency.getController('ctrlType')?.selectedPage, price.getQuan(), find(price, 'txtQuan').text]).toEqual(['emoney', 1, '2'])
  const coupon = find<FuiComponent>(price, 'quanIcon').getChildAt<ImageLoaderCom>(0)!
  // The picture arrives asynchronously, and its scale can be measured only once the texture is
  // there.
  await client.tester.until(() => coupon.curTexture !== null)
  // Height times scale is the height as drawn, which must fill the component; the comparison
  // leaves room for floating-point error.
  expect(coupon.sprite.node.height * coupon.sprite.node.scaleY).toBeCloseTo(coupon.height)
})

describe('badges', () => {
  // Within the top grade the stars simply count on: 137 - 90 = 47 and 195 - 90 = 105, under the
  // same name on the dan ladder.
  it.each([
    [8, DISPLAY_TYPE.dan, { name: '青铜二段', stars: '3', grade: 1, state: 0, align: 1 }],
    [37, DISPLAY_TYPE.dan, { name: '黄金二段', stars: '2', grade: 3, state: 0, align: 1 }],
    [137, DISPLAY_TYPE.dan, { name: '长明王者', stars: '47', grade: 7, state: 1, align: 0 }],
    [195, DISPLAY_TYPE.dan, { name: '长明王者', stars: '105', grade: 7, state: 1, align: 0 }],
    [137, DISPLAY_TYPE.free, { name: '宗师', stars: '47', grade: 7, state: 1, align: 1 }],
  ])('show %i stars of ladder %i, and do not change for an invalid number of stars', (stars, ladder, expected) => {
    const info = CommHelper.setGradeInfo(holder())
    info.setData(GradeType.Judge, stars, 1, ladder)
    // The invalid call comes last and everything is read after it, so any trace that it left would
    // break the expected values.
    info.setData(GradeType.Judge, -5, 0, ladder)
    const texts = { name: find(info, 'nameTxt').text, stars: find(info, 'numTxt').text }
    expect({ ...texts, grade: pageOf(info.gradeStar, 'grade'), state: pageOf(info, 'state'), align: pageOf(info, 'align') }).toEqual(expected)
    // The ladder decides which of the two loaders holds the art.
    const art = find<FuiLoader>(info.gradeStar, ladder === DISPLAY_TYPE.free ? 'levelLoader' : 'gradeLoader').component
    expect(pageOf(art, 'type')).toBe(GradeType.Judge)
  })

  it.each([
    [1, 12, RoleType.HUMAN, 6001, '3333'],
    [1, 5, RoleType.GHOST, undefined, ''],
    [3, 5, RoleType.GHOST, 6003, ''],
    [0, 1, RoleType.HUMAN, undefined, ''],
  ])('show title %i at level %i for side %i', (id, level, side, item, marks) => {
    const icon = TitleIcon.create(holder(), false)
    // Another title is set first, so that an item or marks left over from it would show up in the
    // rows that expect none.
    icon.setData(2, 1)
    icon.setData(id, level, side)
    expect([icon.itemBox.itemTypeData?.id, icon.title]).toEqual([item, marks])
  })

  it('put the medal of an achievement into its effect, unless another medal was requested meanwhile', async () => {
    const [medal, changed] = [AchIcon.create(holder()), AchIcon.create(holder())]
    // The second request is made before the first medal can have loaded; the late effect of the
    // first must then be dropped, which is why compIcon is null below.
    changed.setLv(1, 3)
    changed.setData(2, null)
    medal.setData(1, { ach: { 1: { num: 200, times: [] } } })
    await client.tester.until(() => !!medal.imgIcon.curTexture && !!changed.imgIcon.curTexture)
    expect([medal.imgIcon.parent, changed.compIcon]).toEqual([find(medal.compIcon, 'box'), null])
    changed.setLv(1, 3)
    // Checked without waiting: the old picture must go at once, not stay until the new one has
    // loaded.
    expect(changed.imgIcon.curTexture).toBe(null)
    medal.setLv(1, 1)
    // This medal has no effect, so the picture moves back from the effect's box to the icon
    // itself. It has to leave before the effect is disposed, or it would be disposed along with
    // its parent.
    expect([medal.imgIcon.parent, medal.imgIcon.isDisposed, medal.compIcon]).toEqual([medal, false, null])
  })
})

it('a skill shows its description, with the effects of equipment, while it is pressed', async () => {
  const { ports, tester } = client
  // A spy without an implementation still calls the real method, so its result is the panel on
  // screen.
  const create = vi.spyOn(GameTextTipsMgr.getInstance(), 'createSkillInfoPanel')
  vi.spyOn(EquipModel.inst, 'getAllDivDescMapByRole').mockReturnValue({ 11: { value: -2 } } as never)
  const icon = widget<SkillIconItem>('SkillIconItem', 1150, 20)
  icon.setData(1011, 101)
  const finger = ports.input.press(1190, 60)
  // A finger is never quite still: a shift of 2 in each direction must not end the press.
  ports.input.move(finger, 1192, 62)
  await tester.wait(50)
  const panel = create.mock.results[0].value
  // CD is in milliseconds and the panel shows seconds; the equipment's -2 is taken off after the
  // division, so 10000 would be shown as 8S.
  const seconds = SkillConfig.inst.getTypeData(1011)!.CD / 1000
  expect([tester.textOf('txtCdValue'), tester.textOf('txtType')]).toEqual([`${seconds - 2}S`, '主动技能'])
  // The icon stands far to the right, so the panel is held back to end at 1260, 20 short of 1280,
  // and at the top edge.
  expect(panel).toMatchObject({ x: 1280 - panel.width - 20, y: 0, isShowing: true })
  ports.input.release(finger)
  expect(panel.isShowing).toBe(false)

  // Called directly, without a press, for a skill whose panel must hide the cooldown that the
  // previous one showed.
  GameTextTipsMgr.getInstance().createSkillInfoPanel(1012, 101)
  expect([tester.textOf('txtSkillName'), tester.sees('txtCD')]).toEqual(['巧手', false])
})
