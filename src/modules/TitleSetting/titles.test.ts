/*
 * Tests the title screens on two levels. TitleGrowth is checked alone, by its numbers; the rest
 * plays whole flows in a simulated town, where a tester taps buttons and waits for texts to
 * appear, with server refusals put in on purpose. openTitles leads from the avatar to the title
 * screen, and rowOf reads what the list says about one title.
 */
import { expect, it } from 'vitest'
import { readWords } from '#app/tour/readScreen'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { TitleGrowth } from '#modules/TitleSetting/TitleGrowth'
import { give } from '#server/belongings'
import { TitleConfig } from '#tables/readers/TitleConfig'
import { Town } from '#widgets/features/social/testing'

const town = new Town()

async function openTitles(): Promise<void> {
  await town.tester.tap('avatarBox')
  await town.tester.tap('btnTitleSetting')
  // The window adds its items one after another, so this waits until the list has got as far as
  // this title.
  await town.tester.reads('小镇说书人')
}

/** What the title's cell in the list says. */
const rowOf = (title: string) =>
  readWords()
    .get('TitleSetting/TitleSettingWindow')!
    .find((line) => line.includes(` · ${title}`))

it('the animation passes each gained level, and stops at the top level', () => {
  const growth = new TitleGrowth(1, 50, 300, 3, () => 100)
  // 50 experience fills the second half of the first bar and 100 the whole next one, which makes
  // 1.5 bars and 0.5 * (1.5 + 0.5) = 1 second.
  expect(growth.duration).toBe(1)
  // Progress is squared, so half the time brings a quarter of the gain: 50 + 300 * 0.25 = 125.
  // Level 1 takes 100 of it, and 25 remain at level 2.
  expect([growth.advance(0.5), growth.lv, growth.exp]).toEqual([true, 2, 25])
  // The 9 seconds are cut to the half second that is left, and the surplus experience can't lift
  // the level above 3.
  expect([growth.advance(9), growth.lv, growth.isOver]).toEqual([true, 3, true])
})

it('upgrades a title with the material in the bag, also after a refusal', async () => {
  const { tester } = town
  const titles = GlobalValue.userInfo.titles!
  // Gives the player a second title by copying the record of the first, so that two rows of the
  // list can react to one material.
  titles[2] = { ...titles[1], id: 2 }
  // Other tables have titles that share a material.
  const other = TitleConfig.inst.getTypeData(2)!
  const { materialId } = other
  other.materialId = 6011
  await openTitles()
  expect(rowOf('夜巡使')).toContain('(dot)')
  expect([town.textsOf('txtLvSymbol'), tester.words()]).toEqual([['111', '111', '111'], expect.stringContaining('剩余3天')])
  // The delay leaves time to tap btnBack while the view is locked. The upgrade after it can only
  // succeed if the refusal has released the lock.
  town.game.faults.add({ at: 'WispwoldArea.titleHandler.upLevelTitle', delay: 2500, reply: { code: 1, errMsg: '服务器繁忙' } })
  await tester.tap('btnUpgrade')
  await town.agree('升级称号')
  // Until the answer comes, the player can't leave.
  await tester.tap('btnBack')
  await tester.reads('服务器繁忙')
  await tester.tap('btnUpgrade')
  await town.agree('升级称号')
  await tester.reads('如何升级')
  // Gives the growth animation time to end, because the selected item gets its final entry only
  // then.
  await tester.wait(1500)
  expect([town.textsOf('txtLvSymbol'), town.me.useTitle, town.me.titles[1].exp]).toEqual([['1111', '1111', '111'], { id: 1, lv: 4 }, 3])
  // What they share is used up now.
  expect(rowOf('夜巡使')).not.toContain('(dot)')
  // Undoes both changes to shared data, which the following tests would otherwise find.
  delete titles[2]
  other.materialId = materialId
})

it('takes a title off, shows how to get a missing one, and lists expired ones', async () => {
  const { tester } = town
  await openTitles()
  await tester.tap('btnUnset')
  await tester.reads('取消佩戴称号')
  await tester.until(() => tester.sees('btnSet'))
  expect(rowOf('点灯人')).not.toContain('(seal.用)')
  await town.tapAt('小镇说书人')
  await tester.tap('btnHow2Get')
  await town.agree('加入玩家群')
  await tester.reads('QQ群号已复制')
  await tester.tap('tabHistory')
  await tester.reads('日获得')
  // Leaves time for the page transitions, since btnBack can't be touched until they are over.
  await tester.wait(300)
  await tester.tap('btnBack')
  await tester.until(() => !ModuleMgr.moduleIsOpen(UIDefine.TitleSetting))
  await tester.reads('点击佩戴称号')
})

it('shows new titles one by one, and releases the popup queue', async () => {
  const { tester } = town
  give(town.client.player, { titleList: [{ id: 2 }, { id: 6 }] }, town.game)
  await tester.until(() => tester.textOf('lblTitleName/title') === '夜巡使')
  await tester.wait(1000)
  await town.tapAt('小镇说书人')
  await tester.until(() => tester.textOf('lblTitleName/title') === '小镇说书人')
  // A refusal must leave the popup open, so that the same button works at the second tap.
  town.refuse('WispwoldArea.titleHandler.setTitle')
  await tester.tap('btnEquip')
  await tester.reads('服务器繁忙')
  await tester.tap('btnEquip')
  await tester.reads('成功佩戴称号')
  expect(town.me.useTitle.id).toBe(6)

  // Given while the popup of the former title is still open, so the new one has to wait for
  // btnClose.
  give(town.client.player, { titleList: [{ id: 5 }] }, town.game)
  await tester.tap('btnClose')
  await tester.until(() => tester.textOf('lblTitleName/title') === '榜上有名')
  expect(tester.sees('lstTitle')).toBe(false)
  await tester.tap('btnGoto')
  await tester.until(() => tester.sees('btnTitleSetting') && tester.sees('tipCom'))
  await tester.tap('btnTitleSetting')
  await town.tapAt('夜巡使')
  await tester.tap('btnSet')
  // Wearing one title has to take the mark off the other, without the list being rebuilt.
  await tester.until(() => rowOf('夜巡使')!.includes('(seal.用)'))
  expect(rowOf('小镇说书人')).not.toContain('(seal.用)')
})
