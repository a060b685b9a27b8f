/*
 * Answers a title's help buttons with an alert whose form depends on a type number; a type outside
 * the enum, undefined included, only logs a warning.
 */
import { AlertBtnType } from '#common/define/Enums'
import { Log } from '#common/Log'
import { askSure, showAlert } from '#framework/ui/alerts'
import { copyAndTell } from '#framework/ui/copyAndTell'
import { Tagged } from '#platform/ui/text/Tagged'
import { QQGroupConfig } from '#tables/readers/QQGroupConfig'

const ALERT_WIDTH = 640

enum Explanation {
  Text = 1,
  /**
   * Counts on from Text and so has the value 2. Both numbers have to match the types in the
   * title's data.
   */
  WithGroup,
}

/** Shows how the player can get a title or upgrade it. */
export function explain(type: number | undefined, text: string): void {
  const group = type === Explanation.WithGroup ? (QQGroupConfig.inst.qqGroup ?? '') : ''
  const copyGroup = () => {
    copyAndTell(group, 'QQ群号已复制')
  }
  if (type === Explanation.Text) showAlert(Tagged.of(text)).setWidth(ALERT_WIDTH)
  else if (type === Explanation.WithGroup)
    askSure(Tagged.of(text.replaceAll('{qqGroup}', group)), copyGroup)
      .setBtnText(AlertBtnType.SURE, '复制QQ群号')
      .setWidth(ALERT_WIDTH)
  else Log.w('TitleSetting', '未能处理的说明类型', type)
}
