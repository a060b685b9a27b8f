/*
 * Runs the settings page: it picks the account buttons that suit the platform and the channel, and
 * passes the settings themselves on to the item in its list. The account buttons act directly
 * through the channel or the host, except that withdrawing consent asks first. The item gets its
 * current values through initData.
 */
import { ChannelFun } from '#common/ChannelFun'
import { Config } from '#common/Config'
import { GlobalValue } from '#common/GlobalValue'
import { settings } from '#common/settings'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { askSure } from '#framework/ui/alerts'
import type { PersonalSettingItem } from '#modules/PersonalSet/settings/PersonalSettingItem'
import { storage } from '#platform/engine/storage'
import { timers } from '#platform/engine/time'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import type { FuiList } from '#platform/ui/FuiList'
import { selectPage } from '#widgets/selectPage'
import { TERMS_BUTTONS } from '#widgets/web/AgreeWindow'

/** Pages of "showC". */
enum Account {
  WithLogout,
  Plain,
  WithUserCenter,
}

const WITHDRAWAL = '确定撤回同意隐私政策？\n如果撤回对隐私政策的同意，我们将停止收集您的数据\n并在设备上登出您的游戏账号。'
/** Wider than other questions, because its second line is longer than most. */
const WITHDRAWAL_WIDTH = 720
const WIDER_BY = 30
const LOGOUT_TIMEOUT_MS = 5000

/**
 * A channel without this function counts as one that can't log out.
 */
const canLogout = () => !!ChannelFun.canLogout?.()

/** The channel restarts the game when its SDK has answered, which it may never do. */
function withdrawConsent(): void {
  // Removed before the logout, because the restart that follows may come at any time.
  storage.removeItem('proxyCheck')
  // Stands in for the channel's restart when none has come within 5 seconds.
  timers.once(() => GlobalValue.refreshGame(), LOGOUT_TIMEOUT_MS)
  ChannelFun.logout?.()
}

/** The game's settings, and below them the buttons for the account. */
export class PersonalSettingCom extends MyFuiComponent {
  private settingList!: FuiList

  override onConstruct(): void {
    super.onConstruct()
    for (const [name, action] of Object.entries(TERMS_BUTTONS)) this.getChild(name).onClick(action)
    const usual = canLogout() ? Account.WithLogout : Account.Plain
    // On iOS the page with the user centre wins, whether or not the channel can log out.
    selectPage(this, 'showC', Config.isIOS ? Account.WithUserCenter : usual)
  }

  private get settings(): PersonalSettingItem {
    // The list must already hold its item when one of the methods below runs.
    return this.settingList.children[0] as PersonalSettingItem
  }

  initData(): void {
    this.settings.initData()
  }

  @Click('btnRenew')
  onRenew(): void {
    this.settings.restoreDefaults()
  }

  @Click('btnExit')
  onLogout(): void {
    if (canLogout()) ChannelFun.logout()
  }

  @Click('btnUserCenter')
  onUserCenter(): void {
    OpenTarnApi.openUserCenter()
  }

  @Click('btnCredit')
  onRegistry(): void {
    OpenTarnApi.openURL(settings.siteRegistry)
  }

  @Click('btnNoAgree')
  onWithdrawConsent(): void {
    const question = askSure(WITHDRAWAL, withdrawConsent)
    // A content 600 wide leaves the window at 720, one 700 wide gives 730.
    question.setWidth(Math.max(WITHDRAWAL_WIDTH, question.getChildRecursive('uiCom').width + WIDER_BY))
  }

  @Click()
  onPress(event: FuiEvent): void {
    this.settings.onSettingStage(event)
  }
}
