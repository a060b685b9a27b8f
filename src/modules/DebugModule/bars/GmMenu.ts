/*
 * Gives a game manager a floating button that unfolds a panel of actions, such as clearing the
 * chat or listing the users of a room. The button's raw touches are followed from press to
 * release: a long way drags the whole menu, a short one unfolds the panel. Any touch that reaches
 * the root folds it again, so the button and the panel keep theirs to themselves.
 */
import { GmTap } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { askSure } from '#framework/ui/alerts'
import { Toasts } from '#framework/ui/Toasts'
import type { UserRecord } from '#models/UserProxy'
import { isAccepted } from '#net/reply'
import type { RawTouch } from '#platform/engine/input'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { GMHandler } from '#session/handlers/GMHandler'
import { selectPage } from '#widgets/selectPage'

/** If the finger moves less, it is a tap. */
const MAX_TAP_DISTANCE = 15

/**
 * Keyed by the name of the child in the panel; `onConstruct` skips a name that the panel doesn't
 * have.
 */
const ACTIONS: Record<string, () => void> = {
  btnClearChat: () => askSure('是否清除聊天记录？', () => GMHandler.instance.cleanBattleRoomChat()),
  btnSearch: () => ModuleMgr.openModule(UIDefine.GmModule, false, { type: GmTap.searchUserTap }),
  btnComplain: () => ModuleMgr.openModule(UIDefine.GmModule, false, { type: GmTap.complainTap }),
  btnSwitch: () => (GlobalValue.isInBattle ? GMHandler.instance.cmdEnterBattleRoom() : Toasts.show('战斗内，才可以使用切换房间')),
  btnRoomUserList: () =>
    GMHandler.instance.cmdGetBattleUsers((reply) => {
      // A refused reply opens nothing, whereas an accepted one without data opens the window with
      // an empty list.
      if (!isAccepted(reply)) return
      const userInfoList = ((reply.data ?? []) as UserRecord[]).map((record) => MVCMgr.userProxy.describe(record))
      ModuleMgr.openModule(UIDefine.GmModule, false, { type: GmTap.roomListTap, userInfoList })
    }),
}

/** Floats over every screen of a game manager. It listens to raw touches, because a battle switches off those of the UI. */
export class GmMenu extends MyFuiComponent {
  private btnGM!: FuiButton
  private menuPanel!: FuiComponent
  /**
   * Where the finger and the menu were at the press. Moves are measured from here and not from the
   * previous event, so errors don't add up.
   */
  private press = { touch: { x: 0, y: 0 }, x: 0, y: 0 }

  static create(): void {
    const menu = FuiPackage.create(UIDefine.commui, 'GmMenu', GmMenu)
    if (!menu) return
    menu.name = 'gmMenu'
    // On a screen 1280 wide, a menu of 200 is put at 1280 - 240 - 60 = 980.
    menu.setPosition(GlobalValue.getScreenSize().width - (menu.width + 40) - 60, 410)
    FuiRoot.inst.addChild(menu)
  }

  override onConstruct(): void {
    super.onConstruct()
    for (const [name, act] of Object.entries(ACTIONS)) this.menuPanel.findChild(name)?.on('touch-start', act)
    // Not on the whole menu, whose box is also where nothing of it can be seen.
    for (const part of [this.btnGM, this.menuPanel]) part.on('touch-start', (event: RawTouch) => event.stopPropagation())
    this.btnGM.on('touch-start', this.pressed, this)
    this.btnGM.on('touch-move', this.moved, this)
    this.btnGM.on('touch-end', this.released, this)
    // The root outlives the menu, so `dispose` has to take this listener off with the same
    // function and context.
    FuiRoot.inst.node.on('touch-start', this.fold, this)
  }

  private pressed(event: RawTouch): void {
    this.press = { touch: { x: event.x, y: event.y }, x: this.x, y: this.y }
  }

  /**
   * The vertical way is turned round, because raw touches count y against the direction of the
   * menu's own y: from 100 to 140 gives -40.
   */
  private distanceOf({ x, y }: RawTouch): [dx: number, dy: number] {
    return [x - this.press.touch.x, this.press.touch.y - y]
  }

  private moved(event: RawTouch): void {
    const [dx, dy] = this.distanceOf(event)
    // Each axis has its own threshold, so a level drag doesn't shake the menu vertically. Past it
    // the full way counts: 20 moves the menu by 20, not by 5.
    if (Math.abs(dx) > MAX_TAP_DISTANCE) this.x = this.press.x + dx
    if (Math.abs(dy) > MAX_TAP_DISTANCE) this.y = this.press.y + dy
  }

  private released(event: RawTouch): void {
    // Compares the end with the start alone, and 15 itself is still a tap.
    if (this.distanceOf(event).every((way) => Math.abs(way) <= MAX_TAP_DISTANCE)) selectPage(this, 'c1', 1)
  }

  private fold(): void {
    selectPage(this, 'c1', 0)
  }

  override dispose(): void {
    FuiRoot.inst.node.off('touch-start', this.fold, this)
    super.dispose()
  }
}
