import { RoleType } from '#common/define/Enums'
import { FrontIndexDefine } from '#common/define/FrontIndexDefine'
import { GlobalDefine } from '#framework/GlobalDefine'
import { MVCMgr } from '#framework/MVCMgr'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { BattleLoadBaseItem } from '#services/battleLoad/BattleLoadBaseItem'
import type { Tips } from '#services/battleLoad/MatchLoadWindow'
import { MatchLoadWindow, tipsMissing } from '#services/battleLoad/MatchLoadWindow'
import type { LoadUser } from '#services/battleLoad/records'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { MatchLoadTipsConfig, TipType } from '#tables/readers/MatchLoadTipsConfig'
import { MatchLineUpPrompt } from '#widgets/dialogs/MatchLineUpPrompt'
import { selectPage } from '#widgets/selectPage'

const HAND_OFFSET_Y = 40

/** The loading screen for beginners. It shows the rules of their side, page by page, instead of the seats. */
export class BattleLoadSpecialMainWindow extends MatchLoadWindow {
  private imgList!: FuiComponent
  private imgGhostList!: FuiComponent
  private linePos!: FuiComponent
  private handMoveAni: FuiObject | null = null
  private ghostRoleVo: LoadUser | undefined = undefined

  protected override initView(): void {
    super.initView()
    for (const list of [this.imgList, this.imgGhostList]) {
      // All cards are one item, so a tap on the last one would bring back the first.
      if (list instanceof FuiList) list.scrollItemToViewOnClick = false
      // A scroll event also comes when the window is resized, but then nothing has moved.
      list.on(FuiEvents.SCROLL, () => {
        if (!(list.scrollPane?.atLeft && list.scrollPane.atTop)) this.hideHand()
      })
    }
  }

  /** The one that the player sees. */
  private get cards(): FuiComponent {
    return MVCMgr.roomProxy.camp === RoleType.GHOST ? this.imgGhostList : this.imgList
  }

  protected override createLineUpPrompt(): MatchLineUpPrompt {
    return MatchLineUpPrompt.create(this.linePos, null, 53)
  }

  protected override canCancel(): boolean {
    return super.canCancel() && !MVCMgr.roomProxy.matchExitBtnFlag
  }

  override onStartUp(): void {
    super.onStartUp()
    selectPage(this.contentPane, 'roleTypeC', MVCMgr.roomProxy.camp ?? 0)
    for (const { scrollPane } of [this.imgList, this.imgGhostList]) {
      scrollPane?.scrollToLeft()
      scrollPane?.scrollToTop()
    }
    const { atRight, atBottom } = this.cards.scrollPane ?? {}
    const areAllSeen = atRight && atBottom
    if (!areAllSeen && !GlobalDefine.getFrontFlag(FrontIndexDefine.firstOpenSpecialLoad)) this.showHandAni()
  }

  protected override onClose(): void {
    super.onClose()
    this.hideHand()
    this.ghostRoleVo = undefined
  }

  protected override seatUsers(users: readonly LoadUser[]): BattleLoadBaseItem[] {
    this.ghostRoleVo = users.filter(({ camp }) => camp === RoleType.GHOST).at(-1)
    return []
  }

  protected override chooseTips(): Tips {
    const { camp } = MVCMgr.roomProxy
    const table = MatchLoadTipsConfig.inst
    if (camp !== RoleType.HUMAN && camp !== RoleType.GHOST) return { rows: [], fallback: tipsMissing(0) }
    const humanType = this.load?.hasStarted ? TipType.ABOUT_GHOST : TipType.HUMAN
    const type = camp === RoleType.GHOST ? TipType.GHOST : humanType
    const ghost = type === TipType.ABOUT_GHOST ? this.ghostRoleVo : undefined
    return { rows: ghost ? table.getTipsByRoleID(type, ghost.roleID) : table.getTipsDescList(type), fallback: tipsMissing(type) }
  }

  /** Shown once for each account, where the cards go on beyond the screen: a hand that pushes them aside. */
  private showHandAni(): void {
    PlayerHandler.instance.setFrontIndex(FrontIndexDefine.firstOpenSpecialLoad, 1)
    this.handMoveAni ??= this.createObject('HandMoveAni')
    const hand = this.handMoveAni
    if (!hand) return
    const { x, y, width, height } = this.cards
    this.addChild(hand)
    hand.touchable = false
    hand.visible = true
    hand.setPosition(x + (width - hand.width) / 2, y + height / 2 - HAND_OFFSET_Y)
  }

  private hideHand(): void {
    if (this.handMoveAni) this.handMoveAni.visible = false
  }
}
