/** Devices and builds on which the game doesn't start, or only with a warning. */

import { CallBackVo } from '#common/CallBackVo'
import { Channel } from '#common/ChannelFun'
import { Config } from '#common/Config'
import { AlertBtnType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { MathUtil } from '#common/MathUtil'
import { settings } from '#common/settings'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { showAlert } from '#framework/ui/alerts'
import { AgreementAlertWindow } from '#modules/Agreement/AgreementAlertWindow'
import { app } from '#platform/engine/App'
import { Tagged } from '#platform/ui/text/Tagged'

const MIN_GOOD_IOS = 13

/** true on phone browsers, where the game doesn't start. The player is told so. */
export function blocksPhoneBrowser(): boolean {
  if (!GlobalValue.isPhoneWeb) return false
  AgreementAlertWindow.createAlert(`暂不支持手机浏览器体验\n请用电脑登录${settings.webPortal} 搜索：萤谷小镇`, null, AlertBtnType.NONE)
  return true
}

/** false if the installed app is too old. The player is told so. */
export function checkMinVer(): boolean {
  if (isRecentEnough()) return true
  const url = Config.androidApkUrl
  const alert = AgreementAlertWindow.createAlert(
    Tagged.of(Config.androidMinAppDesc),
    new CallBackVo(() => (url ? app.openUrl(url) : app.exit())),
    AlertBtnType.SURE,
  )
  if (url) alert.setBtnText(AlertBtnType.SURE, '点击下载')
  return false
}

function isRecentEnough(): boolean {
  if (Config.isAndroid) return OpenTarnApi.getAppVersion().code >= Config.minAndroidAppCode
  return !Config.isIOS || MathUtil.compareVersion(OpenTarnApi.getAppVersion().name, Config.minIosAppVersion) !== 0
}

export function warnAboutOldIos(): void {
  if (app.isNative || app.os !== 'ios') return
  // "… CPU iPhone OS 12_4 like Mac OS X …"
  const major = Number(/OS (\d+)[\d_]* like/.exec(app.ports.page?.userAgent ?? '')?.[1] ?? MIN_GOOD_IOS)
  if (major >= MIN_GOOD_IOS) return
  showAlert('当前设备配置较低\n运行游戏可能存在一些体验问题(闪退/表现异常)\n建议使用其他设备以获得更好体验')
    .setWidth(680)
    .setBtnText(AlertBtnType.SURE, '继续游戏')
}

/** Whether the player chooses between the servers of the two phone systems. */
export function checkShowPlatformUI(): boolean {
  return Config.serverPlatformTypeOpened && app.isNative && (Config.channel === Channel.VUVEZEZA || app.os === 'ios')
}
