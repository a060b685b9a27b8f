/*
 * Lists the player's boxes as tiles and lets him open one, go on to the battle, or silence the
 * prompt for the day. The caller hands in what continues the battle, and it is kept until the
 * button for it is tapped.
 */
import { markToday, unmarkToday } from '#common/serverDays'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import type { BoxInfo } from '#models/vo/userRecords'
import { BoxTile } from '#modules/Box/BoxTile'
import { openBoxScreen } from '#modules/Box/openBoxScreen'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiList } from '#platform/ui/FuiList'
import type { BoxBonus } from '#session/handlers/BoxHandler'
import { DialogWindow } from '#widgets/features/items/DialogWindow'

/** Tells a player whose slots are full that a battle would bring no box. */
export class BoxLimitWindow extends DialogWindow {
  private lstBox!: FuiList
  private btnNoPrompt!: FuiButton
  private continueBattle: (() => void) | undefined = undefined

  protected override initComponents(): void {
    this.registerComponent('topLimitBox', BoxTile)
  }

  override onStartUp(continueBattle?: () => void): void {
    this.continueBattle = continueBattle
    // Disposes the old tiles, so that a second start doesn't add to them.
    this.lstBox.removeChildren(0, -1, true)
    for (const box of MVCMgr.userProxy.getSortedBoxInfo()) {
      const tile = this.lstBox.addChild(this.createObject<BoxTile>('topLimitBox')!)
      tile.showBox(box)
      tile.on(BoxTile.SHOW_BOX, (tapped: BoxInfo) => openBoxScreen(this.moduleMediator, tapped))
    }
  }

  /**
   * An opened box leaves the list by its position; when no tile has that position, nothing
   * happens.
   */
  $BOX_BONUS({ pos }: BoxBonus): void {
    ;(this.lstBox.children as BoxTile[]).find((tile) => tile.pos === pos)?.dispose()
  }

  @Click('btnOpen')
  onOpen(): void {
    // Takes the first box in sorted order, and does nothing without boxes.
    const [first] = MVCMgr.userProxy.getSortedBoxInfo()
    if (first) openBoxScreen(this.moduleMediator, first)
  }

  @Click('btnContinue')
  onContinue(): void {
    this.continueBattle?.()
    this.closeWindow()
  }

  @Click('btnClose')
  onCloseClick(): void {
    this.closeWindow()
  }

  @Click('btnNoPrompt')
  onTick(): void {
    // Stored at once, so the tick counts however the window is closed, and unticking takes it
    // back.
    if (this.btnNoPrompt.selected) markToday('boxLimitNoPrompt')
    else unmarkToday('boxLimitNoPrompt')
  }
}
