import { Channel, ChannelFun } from '#common/ChannelFun'
import { Config } from '#common/Config'
import { QLLogCustomEventEnum } from '#common/define/QLLogCustomEventEnum'
import { UIDefine } from '#common/define/UIDefine'
import { BaseWindow } from '#framework/module/BaseWindow'
import { BindFuiNameToMember } from '#framework/module/bindings'
import { trackDialog } from '#framework/ui/alerts'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import { timers, wallNow } from '#platform/engine/time'
import { WebView } from '#platform/engine/widgets/WebView'
import { web } from '#platform/net/web'
import type { FuiObject } from '#platform/ui/FuiObject'
import { CommConfig } from '#tables/readers/CommConfig'
import { agreementPage } from '#widgets/web/agreementPage'
import { webAddress } from '#widgets/web/webAddress'

const PRIVACY_POLICY = '隐私政策'

/** The legal texts that the buttons below the login and in the settings open. */
export const TERMS_BUTTONS = {
  btnProtocol: () => openTerms('用户协议', 'userAgreement'),
  btnPrivacy: () => openTerms(PRIVACY_POLICY, 'privacy'),
  btnPrivacy2: () => openTerms(PRIVACY_POLICY, Config.getChannel() === Channel.REVODE ? 'childrenPrivacyQL' : 'childrenPrivacy'),
}

/** `row` of the common table holds the address. */
function openTerms(title: string, row: string): void {
  void AgreeWindow.create(title, CommConfig.inst.getTypeData(row)?.list)
}

/** Shows a legal text in a web view, above everything else. Each window is used once. */
export class AgreeWindow extends BaseWindow {
  override adaptScreen = true
  /** No backdrop, because the content has its own. */
  override showModal = false
  private readonly labWebTitle!: FuiObject
  private readonly webCom!: FuiObject
  private readonly btnCloseWeb!: FuiObject
  private webView: WebView | undefined = undefined

  /** `url` has a query already. */
  static async create(title: string, url: string): Promise<AgreeWindow> {
    const agree = new AgreeWindow(UIDefine.commui, 'AgreementWindow')
    agree.createContent(null, false)
    MyLayerMgr.instance.gameMessageLayer.addChild(agree)
    trackDialog(agree)
    // The web view covers the area of its node, which has to be laid out first.
    timers.once(() => agree.addWebView(title, `${url}&v=${wallNow()}`), 1)
    return agree
  }

  protected override initView(): void {
    BindFuiNameToMember(this, this)
    this.btnCloseWeb.onClick(this.close, this)
  }

  private addWebView(title: string, url: string): void {
    if (this.isDisposed) return
    this.webView = this.webCom.node.addComponent(WebView)
    this.open(title, url)
  }

  async open(title: string, url: string): Promise<void> {
    this.labWebTitle.text = title
    if (!this.webView) return
    try {
      const [text] = JSON.parse(await web.getText(webAddress(url))).result
      if (!this.isDisposed) this.webView.setBody(agreementPage(CommConfig.inst.getTypeData('agreementHtml')?.list ?? '', text))
    } catch (error) {
      console.warn('AgreeWindow', error)
    }
  }

  private close(): void {
    if (this.labWebTitle.text === PRIVACY_POLICY) ChannelFun.vqStatLogCustomEvent?.(QLLogCustomEventEnum.privacy_policy)
    this.hide()
  }

  /** The web view covers the game until its node is destroyed. */
  override onHide(): void {
    this.dispose()
  }
}
