/** Opens the centers and their tabs as a player does. */
import type { OnlineClient } from '#app/testing'
import { ActivityModuleType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { FuiList } from '#platform/ui/FuiList'
import { findSight, sightsUnder } from '#platform/ui/sights'
import { ActivityConfig } from '#tables/readers/ActivityConfig'

type Client = Pick<OnlineClient, 'tester'>

const ICONS: Record<number, string> = {
  [ActivityModuleType.ACTIVITY_CENTER]: UIDefine.ActivityCenter,
  [ActivityModuleType.DISCOUNT_CENTER]: UIDefine.ActivityCenter2,
  [ActivityModuleType.NEWYEAR_CENTER]: UIDefine.NewYear,
}

const center = () => ModuleMgr.getOpenedModule(UIDefine.ActivityCenter)
const tabs = () => center()?.mainWin?.findChildRecursive<FuiList>('lstActivity')
/** The place of the page takes no touches until one is there. */
const hasItsPage = () => !!center()?.mainWin?.findChildRecursive('activityContainer')?.touchable && !center()?.mainWin?.getTransition('showContent').playing
/** Waits for fading alerts too, because they would take the next tap. */
const isAtRest = () => hasItsPage() && !!center()?.mainWin?.isTop

/** From the lobby, or from another center. */
export async function openCenter(client: Client, kind = ActivityModuleType.ACTIVITY_CENTER): Promise<void> {
  if (center() && (center()?.startUpParams?.moduleType ?? ActivityModuleType.ACTIVITY_CENTER) !== kind) await closeCenter(client)
  if (!center()) await client.tester.tap(`${ICONS[kind]}IconMediator`)
  await client.tester.until(isAtRest)
}

export async function closeCenter({ tester }: Client): Promise<void> {
  await tester.until(isAtRest)
  await tester.tap('winFrame/btnBack')
  await tester.until(() => !center() && !tester.sees('lstActivity'))
}

/** By an activity's id, or by the module of a top tab. It ends when the page stands. */
export async function openTab(client: Client, page: number | string): Promise<void> {
  const row = typeof page === 'number' ? ActivityConfig.inst.getTypeData(page) : null
  await openCenter(client, row?.moduleType)
  const name = row ? `tab${page}` : String(page)
  if (row) tabs()?.scrollToView(tabs()?.children.findIndex((tab) => tab.name === name) ?? 0)
  await client.tester.tap(`${row ? 'lstActivity' : 'lstTop'}/${name}`)
  await client.tester.until(() => hasItsPage() && ModuleMgr.moduleIsOpen(row?.moduleName ?? name))
}

export function showsFinger(): boolean {
  const window = center()?.mainWin
  return !!window && !!findSight(sightsUnder(window.node), 'FingerTip')
}

/** The activities whose tabs have a red dot. */
export function tabsWithDots(): number[] {
  return tabs()?.children.flatMap((tab) => (Reflect.get(tab, 'showTip') ? Number(tab.name.slice('tab'.length)) : [])) ?? []
}
