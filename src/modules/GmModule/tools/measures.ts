import { CallBackVo } from '#common/CallBackVo'
import type { GmType } from '#common/define/Enums'
import { AlertBtnType, PRIVILEGE } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { StringUtil } from '#common/StringUtil'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { Toasts } from '#framework/ui/Toasts'
import type { UIInputText } from '#framework/ui/UIInputText'
import type { GmParams } from '#modules/GmModule/GmWindow'
import type { FuiComboBox } from '#platform/ui/FuiComboBox'
import type { Tagged, TextValue } from '#platform/ui/text/Tagged'
import { GmTipsConfig } from '#tables/readers/GmTipsConfig'
import { oneLine } from '#widgets/features/profile/playerName'

const NAME_COLOR = '#FF7074'
/** A wide character counts as two. */
const MAX_REASON_LENGTH = 60

export interface Target {
  userID: string
  /** The name with its colour. */
  name: Tagged
  tipOffRid: string | number | null
}

export function targetOf({ userInfo, tipOffRid = null }: GmParams): Target {
  return { userID: String(userInfo?.userID), name: StringUtil.toUbbHEX(oneLine(userInfo?.userName), NAME_COLOR), tipOffRid }
}

/** Asks before the measure is taken. The player's card closes too, because its data are out of date then. */
export function confirmMeasure(question: TextValue, send: () => void): void {
  const answered = new CallBackVo((_bound: unknown, button: AlertBtnType) => {
    if (button !== AlertBtnType.SURE) return
    send()
    ModuleMgr.closeModule(UIDefine.GmModule)
    ModuleMgr.closeModule(UIDefine.PersonalInfo)
  })
  GameTextTipsMgr.getInstance().createAlert(question, AlertBtnType.SURE | AlertBtnType.CANCEL, answered, { asWindow: false })
}

/** Lists `items` for selection. The player may also type a text, which `cleanUp` changes to a valid one. */
export function fillCombo(combo: FuiComboBox, items: string[], cleanUp: (typed: string) => string): UIInputText {
  const input = combo.findChild<UIInputText>('title')!
  combo.items = items
  combo.selectedIndex = -1
  // Without a choice the package's own text would count as the reason.
  input.text = ''
  input.onTextChange = (typed) => {
    input.text = cleanUp(typed)
  }
  return input
}

export function fillReasons(combo: FuiComboBox, type: GmType): UIInputText {
  return fillCombo(combo, GmTipsConfig.inst.getListReasonByType(type), (typed) => StringUtil.subChineseStr(typed, MAX_REASON_LENGTH))
}

export function openManagedCard(userID: string | number, tipOffRid?: string | number): void {
  ModuleMgr.openModule(UIDefine.PersonalInfo, false, { userID, tipOffRid, privilege: PRIVILEGE.G_MANAGE })
}

export function hasText(input: UIInputText, message = '搜索内容不能为空'): boolean {
  if (!input.text.trim()) Toasts.show(message)
  return !!input.text.trim()
}
