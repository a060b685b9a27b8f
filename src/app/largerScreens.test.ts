/*
 * Opens the modules one by one on a tablet screen and measures where the page in each loader ends.
 * Misses are collected, so one run names them all.
 */
import { expect, it } from 'vitest'
import { enterLobby } from '#app/testing'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { FuiUtil } from '#framework/ui/FuiUtil'
import type { FuiLoader } from '#platform/ui/FuiLoader'

/** Pages that a loader shows: the package has to let the loader grow, and the code the page in it. */
const PAGES = { Customize: 'contentLoader', FAQ: 'ldrRight', PersonalSet: 'uiLoader', VIP: 'ldrPreview' } as const

it('pages in loaders reach down to the foot of a tablet', async () => {
  const { tester, errors, close } = await enterLobby({ screen: { width: 1024, height: 768 } })
  const short: string[] = []
  for (const [id, loader] of Object.entries(PAGES)) {
    ModuleMgr.openModule(id)
    // Looked up anew on each call, because the window and the loader's page appear only some time
    // after openModule.
    const page = () => FuiUtil.findChildRecursive<FuiLoader>(ModuleMgr.getOpenedModule(id)!.mainWin!, loader)?.component
    await tester.until(() => !!ModuleMgr.getOpenedModule(id)?.mainWin && !!page())
    const { y } = page()!.localToGlobal(0, page()!.height)
    // The limits are in the UI's own units, not screen pixels, which end at 768 here.
    if (y < 900 || y > 960) short.push(`${id} ends at ${y}`)
    ModuleMgr.disposeModule(id)
  }
  expect(short).toEqual([])
  expect(errors).toEqual([])
  await close()
})
