import { FrameType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { BaseWindow } from '#framework/module/BaseWindow'
import type { WindowFrame } from '#framework/module/WindowFrame'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { Tagged } from '#platform/ui/text/Tagged'
import type { FrameTypeData } from '#tables/readers/FrameConfig'
import { FrameConfig } from '#tables/readers/FrameConfig'
import { FrameMgr } from '#widgets/frames/FrameMgr'
import { selectPage } from '#widgets/selectPage'

/** Tells the player that a decoration has run out. */
export class FrameTimeoutWindow extends BaseWindow {
  private sample: FuiComponent | null = null

  constructor(
    private readonly frameId: number,
    private readonly closed: () => void,
  ) {
    super(UIDefine.commui, 'frameTimeoutWindow')
    this.adaptScreen = true
  }

  protected override initView(): void {
    const row = FrameConfig.inst.getTypeData(this.frameId)
    const frame = this.getChildRecursive<WindowFrame>('winFrame')
    frame.title = '提示'
    frame.showClose = true
    frame.onCloseClick = () => this.dispose()
    if (!row) return
    selectPage(this.contentPane, 'type', row.type)
    this.getChildRecursive('txtName').text = row.name
    this.getChildRecursive<FuiTextField>('txtFrom').setVar('from', Tagged.of(row.getSource)).flushVars()
    this.showSample(row)
  }

  private showSample(row: FrameTypeData): void {
    this.sample = this.getChildRecursive<FuiLoader>('ldrIcon').component
    const words = this.sample?.findChild('txtColor')
    const isColor = row.type === FrameType.Barrage || row.type === FrameType.ChatColor
    if (row.type === FrameType.Head || row.type === FrameType.Chat) FrameMgr.instance.setFrameUi(this.sample, row.id)
    if (!words) return
    words.visible = isColor
    if (isColor) words.color = row.ccColor
    if (row.type === FrameType.Barrage) words.text = `弹幕:${row.colorName}`
  }

  protected override initEvent(): void {
    this.getChildRecursive('btnOK').onClick(() => this.dispose())
    this.on(FuiEvents.TOUCH_BEGIN, (event: FuiEvent) => event.stopPropagation())
  }

  protected override removeEvent(): void {
    FrameMgr.instance.removeFrameUi(this.sample)
  }

  override dispose(): void {
    if (this.isDisposed) return
    super.dispose()
    this.closed()
  }
}
