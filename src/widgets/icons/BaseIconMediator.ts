import type { CallBackVo } from '#common/CallBackVo'
import type { RedDotType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { Log } from '#common/Log'
import { addPackage, withPackage } from '#framework/load/bundles'
import { MVCMgr } from '#framework/MVCMgr'
import type { Bundle } from '#platform/engine/assets/Bundle'
import { Mediator } from '#platform/notify/Mediator'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { IconTypeData } from '#tables/IconTypeData'
import { ActivityIconComp, ICON_BUNDLE } from '#widgets/icons/ActivityIconComp'
import type { RedDotCom } from '#widgets/marks/RedDotCom'

const TAG = '主界面图标'

/** Controls one icon of the lobby: creates it, updates its red dot, and handles its taps. */
export class BaseIconMediator extends Mediator {
  /** The icon's look and place. */
  typeData: IconTypeData | undefined
  protected m_pIconComp: ActivityIconComp | null = null
  /** An item of the common package. */
  protected m_pResName = 'IconCom'
  protected m_pDisposed = false
  private m_pVisible = true

  /** null before the icon's component is loaded, and after the disposal. */
  get icon(): ActivityIconComp | null {
    return this.m_pIconComp
  }

  // --- creation

  /** `ready` isn't called if `checkCreateSkin` refuses the icon or its package can't be loaded. */
  setSkin(ready: CallBackVo): void {
    if (this.checkCreateSkin()) this.doLoadSkin(ready)
  }

  checkCreateSkin(): boolean {
    return true
  }

  doLoadSkin(ready: CallBackVo): void {
    const row = this.typeData
    if (row?.iconPkgName) {
      this.loadOtherIconCom(row.iconPkgName, row.iconResName, ready)
      return
    }
    this.createComp()
    if (!row || !this.m_pIconComp) return
    this.m_pIconComp.setData(row.iconUrl)
    ready.apply()
  }

  createComp(): void {
    this.createIcon(UIDefine.commui, this.m_pResName)
  }

  /** Creates the icon from its own package, which is in a folder with the same name. */
  loadOtherIconCom(pkgName: string, resName: string, ready: CallBackVo): void {
    const failed = (error: Error) => Log.w(TAG, error.message)
    const loaded = (bundle: Bundle) => {
      const error = addPackage(bundle, pkgName, pkgName, resName)
      if (error) return failed(error)
      this.createIcon(pkgName, resName)
      ready.apply()
    }
    withPackage(ICON_BUNDLE, pkgName, pkgName, loaded, failed)
  }

  private createIcon(pkgName: string, resName: string): void {
    const comp = FuiPackage.create(pkgName, resName, ActivityIconComp)
    this.m_pIconComp = comp
    if (!comp) return
    comp.touchable = true
    comp.visible = this.m_pVisible
    comp.onClick(this.onIconClick, this)
  }

  init(_data?: unknown): void {
    this.initView()
  }

  initView(): void {}

  onIconClick(): void {}

  // --- position

  get hudIndex(): number {
    return this.typeData?.hudIndex ?? 0
  }

  get subIndex(): number {
    return this.typeData?.subIndex ?? 0
  }

  /** See `IconAreaType`. */
  get areaType(): number {
    return this.typeData?.showAreaType ?? 0
  }

  get visible(): boolean {
    return this.m_pVisible
  }

  /** The other icons move up into the gap. */
  set visible(visible: boolean) {
    if (this.m_pIconComp) this.m_pIconComp.visible = visible
    if (visible === this.m_pVisible) return
    this.m_pVisible = visible
    MVCMgr.facade.sendNotification(MainNotes.ICON_PANEL_POS_CHANGE)
  }

  // --- red dot

  get checkRedDot(): boolean {
    if (!this.m_pIconComp?.redDot) Log.w(TAG, '设置红点类型失败，找不到红点组件')
    return !!this.m_pIconComp?.redDot
  }

  redDotId(redDotId: number): void {
    if (this.checkRedDot) this.dot.redDotId = redDotId
  }

  redDotNum(num: number): void {
    if (this.checkRedDot) this.dot.num = num
  }

  redDotText(text: string): void {
    if (this.checkRedDot) this.dot.text = text
  }

  redDotType(type: RedDotType): void {
    if (this.checkRedDot) this.dot.type = type
  }

  private get dot(): RedDotCom {
    return this.m_pIconComp?.redDot as RedDotCom
  }

  // --- removal

  /** Asks the manager that has created the icon to remove it. */
  removeIcon(): void {}

  dispose(): void {
    this.m_pIconComp?.offClick(this.onIconClick, this)
    this.m_pIconComp?.dispose()
    this.m_pIconComp = null
    this.m_pDisposed = true
  }
}
