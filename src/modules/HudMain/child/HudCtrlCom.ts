/*
 * Drives a row of lobby buttons that open other windows, and keeps the marks on the help and mail
 * buttons up to date. The check methods work out the marks from the player's data, the tables and
 * values stored on the device. `onFaq` then relies on the page that `checkNewFaq` left on the help
 * button: it decides which page of the help opens, and reading the strategies resets it.
 */
import { FAQPage, GameModeID, InvitePageType, LogId, PersonalTabType, RedDotId } from '#common/define/Enums'
import { FrontIndexDefine } from '#common/define/FrontIndexDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { GlobalDefine } from '#framework/GlobalDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { Click, Controller } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { logAndOpen, openFriends } from '#modules/HudMain/openers'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiController } from '#platform/ui/FuiController'
import type { FuiGroup } from '#platform/ui/FuiGroup'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { CommConfig } from '#tables/readers/CommConfig'
import { TownWikiConfig } from '#tables/readers/TownWikiConfig'
import { hasWikiFlag, WikiFlag } from '#tables/wikiFlags'
import { RedDotCom } from '#widgets/marks/RedDotCom'

/** Free games as a human before strategies are announced. */
const GAMES_BEFORE_STRATEGIES = 2

/** Help, ranks, mail, thanks, feedback and settings. */
export class HudCtrlCom extends MyFuiComponent {
  /** Page 1: there are new strategies to read. */
  @Controller('type', 'btnFAQ') private faqType!: FuiController
  private btnGroup!: FuiGroup
  private btnFAQ!: FuiButton
  private btnMail!: FuiButton

  private faqDot!: RedDotCom
  private mailDot!: RedDotCom

  override onConstruct(): void {
    super.onConstruct()
    this.faqDot = RedDotCom.create(this.btnFAQ.getChild('redDotBox'))
    this.faqDot.redDotId = RedDotId.FAQ
    this.mailDot = RedDotCom.create(this.btnMail.getChild('redDotBox'))
    this.mailDot.redDotId = RedDotId.Mail
    this.onResize()
  }

  initView(): void {
    // Not awaited, so the mail dot below starts from what `userInfo` holds at this moment.
    PlayerHandler.instance.getAllEmail()
    this.checkNewFaq()
    this.checkNewMail()
  }

  /** Narrow screens (tablets) have a smaller gap between the buttons. */
  onResize(): void {
    const { width, height } = GlobalValue.getScreenSize()
    // Usable width over height, rounded up to two decimals. Without padding, 1280 x 800 gives
    // exactly 1.6 and the gap of 4, while 1281 x 800 gives 1.61 and the gap of 17.
    const ratio = Math.ceil(((width - 2 * GlobalValue.screenPaddingWidth) * 100) / height) / 100
    this.btnGroup.columnGap = ratio > 1.6 ? 17 : 4
  }

  checkNewMail(): void {
    this.mailDot.num = GlobalValue.userInfo.newEmail ? 1 : 0
  }

  checkNewFaq(): void {
    this.faqDot.num = hasUnseenReward() ? 1 : 0
    this.faqType.selectedIndex = hasNewStrategies()
  }

  // --- taps

  @Click('btnFAQ')
  onFaq(): void {
    // Goes out on a tap whichever page opens, but the next `checkNewFaq` lights it again if a
    // reward is still unseen.
    this.faqDot.num = 0
    if (this.faqType.selectedIndex === 0) {
      logAndOpen(LogId.Log_2006, UIDefine.FAQ)
      return
    }
    logAndOpen(LogId.Log_2006, UIDefine.FAQ, { type: FAQPage.Strategies })
    PlayerHandler.instance.setFrontIndex(FrontIndexDefine.newStrategyOpen, 1)
    // The new baseline for `hasNewStrategies`. With 12 unlocked now and a `strategyNewUnlock` of
    // 3, the next announcement comes at 15.
    LocalStorageMgr.instance.oldStrategyCount = TownWikiConfig.inst.getStrategyUnlockList().length
    this.faqType.selectedIndex = 0
  }

  @Click('btnRank')
  onRank(): void {
    logAndOpen(LogId.Log_2007, UIDefine.Rank)
  }

  @Click('btnMail')
  onMail(): void {
    logAndOpen(LogId.Log_2008, UIDefine.Mail)
  }

  @Click('btnThanks')
  onThanks(): void {
    logAndOpen(LogId.Log_2706, UIDefine.Thanks)
  }

  @Click('btnFeedback')
  onFeedback(): void {
    logAndOpen(LogId.Log_2009, UIDefine.Feedback)
  }

  @Click('btnSetting')
  onSetting(): void {
    ModuleMgr.openModule(UIDefine.PersonalSet, false, { type: PersonalTabType.Setting })
  }

  onFriend(): void {
    openFriends()
  }

  onInvite(): void {
    ModuleMgr.openModule(UIDefine.Invite, true, { type: InvitePageType.Recv })
  }
}

function hasUnseenReward(): boolean {
  // Until the book has been opened once, the dot shows even when there is no reward to collect.
  if (!hasWikiFlag(WikiFlag.BookOpened)) return true
  const seen = MVCMgr.inputCacheProxy.strategyCanGetList2 ?? []
  // The seen ids are compared as strings, because `includes` would never match a number with a
  // string. Without a saved list, each available reward counts as unseen.
  return TownWikiConfig.inst.getStrategyCanGetList().some(({ id }) => !seen.includes(String(id)))
}

/** Strategies are announced when enough are unlocked for the first time, and then whenever enough new ones have been added since the player last read them. */
function hasNewStrategies(): boolean {
  if (GlobalValue.userInfo.getModeData(GameModeID.free).humanNomalCnt < GAMES_BEFORE_STRATEGIES) return false
  const unlocked = TownWikiConfig.inst.getStrategyUnlockList().length
  const { strategyFirstUnlock, strategyNewUnlock } = CommConfig.inst
  // Until the strategies have been opened from an announcement, the total counts; after that, only
  // the growth since the stored count does.
  if (!GlobalDefine.getFrontFlag(FrontIndexDefine.newStrategyOpen)) return unlocked >= strategyFirstUnlock
  return unlocked - LocalStorageMgr.instance.oldStrategyCount >= strategyNewUnlock
}
