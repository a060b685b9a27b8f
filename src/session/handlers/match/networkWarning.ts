import { AlertBtnType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { DESKTOP_NETWORK } from '#common/networkNumber'
import { askSure } from '#framework/ui/alerts'
import { NetworkType } from '#platform/engine/App'

const warnings: Readonly<Record<number, string>> = {
  [NetworkType.WWAN]: '当前网络不稳定，参赛可能会影响体验\n建议去网络稳定的地方游戏',
  [DESKTOP_NETWORK]: '当前网络状况不佳，参赛可能会影响体验\n请检查网络是否正常',
}
const WIFI_WARNING = '当前WIFI不稳定，参赛可能会影响体验\n建议使用移动网络'

/** Warns that no battle host answers quickly. The player can continue. */
export function warnOfBadNetwork(onContinue: () => void): void {
  askSure(warnings[GlobalValue.getNetworkType4Collection()] ?? WIFI_WARNING, onContinue)
    .setBtnText(AlertBtnType.SURE, '参赛')
    .setBtnText(AlertBtnType.CANCEL, '关闭')
}
