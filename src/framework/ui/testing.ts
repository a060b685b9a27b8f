/** The layers of the screen and the real common package, without the rest of the client. */
import { StartupResPrepareMgr } from '#framework/load/StartupResPrepareMgr'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import { app } from '#platform/engine/App'
import { registerScene } from '#platform/engine/scenes'
import type { HeadlessOptions, HeadlessPorts } from '#platform/headless/index'
import { headlessPorts } from '#platform/headless/index'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { FuiRoot } from '#platform/ui/FuiRoot'

/** To be called once for each test file, after the classes of the package's items have been imported. */
export async function startUi(options: Partial<HeadlessOptions> = {}): Promise<HeadlessPorts> {
  const ports = headlessPorts(options)
  registerScene('ui', () => {})
  app.boot(ports, 'ui')
  ports.clock.frame()
  const root = FuiRoot.create()
  FuiUtil.overrideUiRuntime()
  root.addOnResize()
  MyLayerMgr.instance.initLayer()
  FuiPackage.addBuiltIn('commui/commui', StartupResPrepareMgr.initFui)
  await ports.clock.until(() => FuiPackage.has('commui'))
  return ports
}

/** "uiCom/sureBtn" */
export function find<T extends FuiObject = FuiObject>(within: FuiObject | null, path: string): T {
  const found = path.split('/').reduce<FuiObject | null>((at, name) => (at as FuiComponent | null)?.findChild(name) ?? null, within)
  if (!found) throw new Error(`no child "${path}"`)
  return found as T
}

/** A tap on its middle, as the player does it. */
export function tap(ports: HeadlessPorts, object: FuiObject): void {
  const { x, y } = object.localToGlobal(object.width / 2, object.height / 2)
  ports.input.tap(x, y)
}
