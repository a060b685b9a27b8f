import type { CustomizeType } from '#common/define/Enums'
import { RedDotType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { ObjUtil } from '#common/ObjUtil'
import { MVCMgr } from '#framework/MVCMgr'
import { MyComponent } from '#framework/module/MyComponent'
import type { OwnedCustomizeInfo } from '#models/vo/userRecords'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { CustomizeConfig } from '#tables/readers/CustomizeConfig'
import { RedDotCom } from '#widgets/marks/RedDotCom'
import { selectPage } from '#widgets/selectPage'

/** Whether a kind has an entry that this screen hasn't shown yet, or one that the lobby has marked as obtainable. */
export function tabHasRed(kind: CustomizeType): boolean {
  const { customizeDotMap, haveCustomize: seen } = MVCMgr.inputCacheProxy
  const isUnseen = ([id, record]: [string, OwnedCustomizeInfo]) =>
    record.new && !seen[kind]?.[Number(id)]?.new && !CustomizeConfig.getCustomizeTypeData(kind, id)?.default
  return Object.values(customizeDotMap).includes(kind) || Object.entries(GlobalValue.userInfo.haveCustomize?.[kind] ?? {}).some(isUnseen)
}

export class CustomizeTabItem extends MyComponent(FuiButton) {
  declare kind: CustomizeType
  private redBotBox!: FuiComponent
  private upLoader!: FuiLoader
  private downLoader!: FuiLoader
  /** For packages whose pictures don't have the words. */
  private txtKind?: FuiTextField
  private dot?: RedDotCom = undefined

  setBtnData(kind: CustomizeType, isFirst: boolean, isLast: boolean): void {
    const { tableName = '', name = '' } = CustomizeConfig.inst.getTypeData(kind) ?? {}
    const picture = `ui://${UIDefine.Customize}/${tableName}`
    this.kind = kind
    this.name = `${tableName}Tab`
    if (this.txtKind) this.txtKind.text = name
    this.upLoader.url = `${picture}1`
    this.downLoader.url = `${picture}2`
    selectPage(this, 'lineUpC', isFirst)
    selectPage(this, 'lineDownC', isLast)
  }

  setRed(on: boolean): void {
    this.dot ??= RedDotCom.create(this.redBotBox)
    this.dot.type = on ? RedDotType.EXCLAM : RedDotType.NONE
  }

  /** Removes the red dot, because the tab's page is shown. */
  clearTabRed(): void {
    const { customizeDotMap: marks, haveCustomize: seen } = MVCMgr.inputCacheProxy
    for (const [id, kind] of Object.entries(marks)) if (kind === this.kind) marks[Number(id)] = 0
    seen[this.kind] = ObjUtil.deepCopy(GlobalValue.userInfo.haveCustomize?.[this.kind] ?? {})
    this.setRed(false)
  }
}
