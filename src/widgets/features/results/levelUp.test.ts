/*
 * Creates a level popup with `playOnce` set, checks its title, parent and position, and waits
 * until it has disposed itself and left its parent empty.
 */
import { expect, it } from 'vitest'
import { startClient } from '#app/testing'
import { UIDefine } from '#common/define/UIDefine'
import { SettlementLvUpCom } from '#widgets/features/results/LevelUpPopups'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'
import { holder } from '#widgets/testing'

const { tester } = await startClient()

it('a popup of a new level that nobody ends goes by itself', async () => {
  // Loads the package.
  const sample = ImageLoaderCom.create(holder())
  sample.loadFuiObj(UIDefine.Settlement, UIDefine.Settlement, 'SettlementLvUpCom')
  // `SettlementLvUpCom.create` builds the popup at once, so the package has to be there before.
  await tester.until(() => !!sample.curFuiObj)

  const screen = holder()
  const popup = SettlementLvUpCom.create(10101, 5, screen, 40, 30, true)
  expect([popup.title, popup.parent, popup.x]).toEqual(['Lv.5', screen, 40])
  await tester.until(() => popup.isDisposed, 3000)
  expect(screen.numChildren).toBe(0)
})
