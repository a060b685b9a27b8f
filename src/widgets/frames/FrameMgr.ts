import { BundleDefine } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { withFolder } from '#framework/load/bundles'
import { moduleHooks } from '#framework/module/moduleHooks'
import type { NobleInfo } from '#models/vo/NobleInfo'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { FrameTypeData } from '#tables/readers/FrameConfig'
import { FrameConfig } from '#tables/readers/FrameConfig'
import type { BadgeOptions } from '#widgets/frames/FrameBox'
import { FrameBox } from '#widgets/frames/FrameBox'

type Container = FuiComponent | null | undefined

const POOL_SIZE = 21
const FAILURES = { bundle: 'frameUi bundle包加载失败', folder: 'frameUi loadDir加载失败' }

/** Puts avatar frames and chat bubbles into containers. The package of a frame is loaded while it is shown somewhere. */
export class FrameMgr {
  private static _instance: FrameMgr | null = null

  /** By frame id: the boxes that show it. */
  private readonly counts = new Map<number, number>()
  private readonly tracked = new Set<FrameBox>()
  private readonly pool: FrameBox[] = []
  /** The latest request of each container, which may wait for a package, with the avatar's address. */
  private readonly requests = new WeakMap<FuiComponent, { url: string }>()
  /** By icon: how many loads are running. */
  private readonly loading = new Map<string, number>()

  static get instance(): FrameMgr {
    FrameMgr._instance ??= new FrameMgr()
    return FrameMgr._instance
  }

  // --- showing

  /** Replaces what the container shows. Remove it with `removeFrameUi`. Somebody else's avatar goes at once, even if the new frame has to be loaded first. */
  setFrameUi(container: Container, frameId: number | string, avatar: string | null = '', noble?: NobleInfo | null, options?: BadgeOptions | null): void {
    if (!container) return
    const row = FrameConfig.inst.getDataById(frameId)
    const url = avatar ?? ''
    const canReplace = !!row && this.getFrameCount(row.id) > 0
    if (!canReplace && this.requests.get(container)?.url !== url) this.removeFrameUi(container)
    if (!row) {
      console.error('frame表中无该相框id数据: ', frameId)
      return
    }
    const shown = this.getFrameUi(container)
    const request = { url }
    this.requests.set(container, request)
    const add = () => {
      if (this.requests.get(container) === request) this.addFrame(container, row, url, noble, options)
      // Not used, because another frame was requested for the container meanwhile.
      if (this.getFrameCount(row.id) === 0) this.removeFramePkg(row.icon)
    }
    if (shown?.fData?.id === row.id && shown.m_pUrl === url && isSameNoble(shown.noble, noble)) shown.setContainerSize(row, container.width, container.height)
    else if (canReplace) add()
    else this.loadFramePkg(row.icon, add)
  }

  setMyFrameUi(container: Container): void {
    const { headFrameID, avatar, noble } = GlobalValue.userInfo
    this.setFrameUi(container, headFrameID, avatar, noble)
  }

  getFrameUi(container: Container): FrameBox | null {
    return boxesOf(container)[0] ?? null
  }

  private addFrame(container: FuiComponent, row: FrameTypeData, url: string, noble?: NobleInfo | null, options?: BadgeOptions | null): void {
    if (container.isDisposed) {
      Log.e('FrameMgr', '相框容器node不可用: ', row)
      return
    }
    // Counted first, so that the package stays loaded when a box of the same frame is replaced.
    this.addFrameCount(row.id)
    this.sweep()
    this.removeBoxes(container)
    const box = this.takeBox()
    this.tracked.add(box)
    box.initData(row, url, container.width, container.height, noble, options)
    container.addChild(box)
  }

  private takeBox(): FrameBox {
    const box = this.pool.shift() ?? new FrameBox()
    if (!box.isDisposed) return box
    Log.e('FrameMgr', '相框组件node不可用: ', box)
    return this.takeBox()
  }

  // --- removing

  /** Also cancels a frame that is still loading. */
  removeFrameUi(container: Container): void {
    if (container) this.requests.delete(container)
    this.removeBoxes(container)
  }

  private removeBoxes(container: Container): void {
    for (const box of boxesOf(container)) this.removeFrameBox(box)
  }

  removeFrameBox(box: FrameBox, noPool = false): void {
    if (!this.tracked.delete(box)) return
    const row = box.fData
    box.retrieve()
    if (noPool || box.isDisposed || this.pool.length >= POOL_SIZE) box.dispose()
    else this.pool.push(box)
    if (row && this.subFrameCount(row.id) === 0) this.removeFramePkg(row.icon)
  }

  /** Frees boxes that were disposed together with their containers. */
  private sweep(): void {
    for (const box of this.tracked) {
      if (box.parent && !box.isDisposed) continue
      Log.w('FrameMgr', '存在无引用frameBox组件: ', box.fData)
      this.removeFrameBox(box, true)
    }
  }

  // --- packages

  /** The callback isn't called if the package can't be loaded. */
  loadFramePkg(icon: string, done: () => void): void {
    const count = (change: number) => this.loading.set(icon, (this.loading.get(icon) ?? 0) + change)
    count(1)
    withFolder(
      BundleDefine.FRAME_UI,
      icon,
      (bundle) => {
        count(-1)
        FuiPackage.add(bundle, `${icon}/${icon}`)
        done()
      },
      (error, step) => {
        count(-1)
        console.log(FAILURES[step], error)
      },
    )
  }

  /** The package stays while another frame with the same art is shown, or a running load needs its assets. */
  removeFramePkg(icon: string): void {
    const isShown = [...this.counts].some(([id, count]) => count > 0 && FrameConfig.inst.getDataById(id)?.icon === icon)
    if (!isShown && !this.loading.get(icon) && FuiPackage.has(icon)) FuiPackage.remove(icon)
  }

  getFrameCount(frameId: number): number {
    return this.counts.get(frameId) ?? 0
  }

  addFrameCount(frameId: number): void {
    this.counts.set(frameId, this.getFrameCount(frameId) + 1)
  }

  subFrameCount(frameId: number): number {
    const count = Math.max(0, this.getFrameCount(frameId) - 1)
    this.counts.set(frameId, count)
    return count
  }
}

function boxesOf(container: Container): FrameBox[] {
  return container?.children.filter((child) => child instanceof FrameBox) ?? []
}

function isSameNoble(a: NobleInfo | null, b?: NobleInfo | null): boolean {
  return !a === !b && a?.level === b?.level && a?.setUp === b?.setUp
}

moduleHooks.showAvatar = (holder, { headFrameID, avatar, noble }) =>
  FrameMgr.instance.setFrameUi(holder as FuiComponent, headFrameID, avatar, noble as NobleInfo | undefined)
