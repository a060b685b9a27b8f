/*
 * Runs the altar popup: an event opens it if needed, selects a page, and the component loaded for
 * that page decides how the event's data is read. Whether the popup counts as open is told by
 * stopWatching alone, which opening, closing and lighting a candle all check. A talking figure and
 * its voice belong to one opening and are dropped on the next opening or on closing. Closing hides
 * the popup by a transition and takes it off its parent without disposing it, so a later event can
 * open it again.
 */
import type { StopListening } from '#battle/context/BattleScope'
import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { hudBus } from '#battle/context/player'
import { CombatDefine } from '#battle/define/CombatDefine'
import { GongStationType } from '#battle/define/GongStationType'
import type { AltarEvent } from '#battle/define/HudWidgets'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import type { Answer } from '#battle/hud/modes/altar/answers'
import { AnswerFiveTips, AnswerLocation } from '#battle/hud/modes/altar/answers'
import { MultOptionDialog, TimedDialog } from '#battle/hud/modes/altar/dialogues'
import { playVoice, showFigure } from '#battle/hud/modes/altar/pieces'
import type { StatusRef } from '#battle/hud/modes/altar/UiBuffEvent'
import { UiBuffEvent } from '#battle/hud/modes/altar/UiBuffEvent'
import { UiSacrificeEvent } from '#battle/hud/modes/altar/UiSacrificeEvent'
import type { AltarRefusal } from '#battle/hud/modes/altar/UnableSacrifice'
import { UnableSacrifice } from '#battle/hud/modes/altar/UnableSacrifice'
import { GongStationLight } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import { Tagged } from '#platform/ui/text/Tagged'
import type { AudioItem } from '#services/sound/AudioItem'
import { SceneGongStationItemConfig } from '#tables/readers/SceneGongStationItemConfig'
import type { AniDbSkin } from '#widgets/skins/AniDbSkin'

const SOUNDS = { curse: 1021, blessing: 1022, oldMan: 1023, answer: 1024, ghostBoy: 1025 }
const VOICE_FADE_SECONDS = 0.5

/** The popup of an altar, with a page for each of its events. Every event opens it, because the player may have walked away and closed it since his offering. */
export class UiGongStation extends BaseBattleUI {
  /** Set only while the popup is open: stops listening for touches beside it. */
  private stopWatching: StopListening | null = null
  /**
   * The figure of the present encounter. While it is set, further encounter events neither build a
   * figure nor start the greeting again.
   */
  private dbSkin: AniDbSkin | null = null
  /**
   * Kept only so that an answer can fade the greeting out.
   */
  private oldManDialogSound: AudioItem | null = null

  override onConstruct(): void {
    super.onConstruct()
    CombatApi.scope.listen(hudBus(), CombatDefine.EVT_CLOSE_GONG_STATION, this.closeSelf, this)
  }

  /**
   * Clears candles and figure even when the popup is already open, but then leaves the listener
   * and the transitions alone. A second listener would overwrite the function that stops the
   * first.
   */
  appear(): void {
    this.putOutCandles()
    this.removeFigure()
    if (this.stopWatching) return
    this.stopWatching = CombatApi.scope.onTouchBeside([this.node], 'begin', () => this.closeSelf())
    // The popup may be reopened while it is still fading out, and the end of that transition would
    // take it off its parent.
    this.getTransition('transHide').stop()
    this.getTransition('transShow').play()
  }

  closeSelf(): void {
    // Makes a second close harmless, for example when the close event follows a touch beside the
    // popup.
    if (!this.stopWatching) return
    this.stopWatching()
    this.stopWatching = null
    this.removeFigure()
    this.getTransition('transShow').stop()
    this.getTransition('transHide').play(() => this.removeFromParent())
    // The page is emptied at once, not at the end of the transition, so its component no longer
    // gets updates while the popup fades.
    this.showPage(GongStationType.None)
  }

  lightUpGreen(): void {
    this.lightUp('transGreen')
  }

  lightUpRed(): void {
    // The red state of an altar is drawn with the yellow light.
    this.lightUp('transYellow')
  }

  initView(event: AltarEvent): void {
    if (!this.stopWatching) this.appear()
    this.showPage(event.type ?? GongStationType.None)
    // Read only after the page was selected, because the change disposes the former component.
    const { page } = this
    // The type of data depends on the event, so it is taken as unknown and cast by the class of
    // the loaded page. A page of another class gets no data.
    const { data } = event as { data?: unknown }
    if (page instanceof UnableSacrifice) this.showRefusal(page, data as AltarRefusal)
    else if (page instanceof UiSacrificeEvent) page.showBagItem(data as CoreEntity)
    else if (page instanceof UiBuffEvent) this.showResult(page, (data as StatusRef[] | undefined) ?? [], !!event.isAddBuff)
    else if (page instanceof TimedDialog) this.showEncounter(page, event)
    else if (page instanceof AnswerFiveTips || page instanceof AnswerLocation) {
      page.setData(data as Answer)
      // Half a second of fading keeps the greeting from talking over the answer. If the popup was
      // closed in between, the sound has been forgotten and plays on.
      this.oldManDialogSound?.setVolumeLerp(0, VOICE_FADE_SECONDS)
      playVoice(SOUNDS.answer)
    }
  }

  override OnEcsUpdate(elapsed: number): void {
    const { page } = this
    if (page instanceof TimedDialog || page instanceof UnableSacrifice) page.onEscUpdate(elapsed)
  }

  override dispose(): void {
    this.stopWatching?.()
    this.removeFigure()
    super.dispose()
  }

  /** The controller of the pages is the popup's first one. */
  private showPage(type: GongStationType): void {
    const pages = this.getControllerAt(0)
    // The enum value serves directly as page index, so the order of the controller's pages must
    // match GongStationType.
    if (pages) pages.selectedIndex = type
  }

  /** The component of the present page. A change of the page disposes it. */
  private get page(): FuiComponent | null {
    return this.getChild<FuiLoader>('contentLoader').component
  }

  private showRefusal(page: UnableSacrifice, refusal: AltarRefusal): void {
    page.setReason(refusal)
    const light = refusal.entity?.sceneElementComp?.light
    // Any other light, or a refusal without an entity, leaves the candles as they are.
    if (light === GongStationLight.green) this.lightUpGreen()
    else if (light === GongStationLight.red) this.lightUpRed()
  }

  private showResult(page: UiBuffEvent, statuses: StatusRef[], isBlessing: boolean): void {
    if (isBlessing) page.setAddBuffData(statuses)
    else page.setDecBuffData(statuses)
    playVoice(isBlessing ? SOUNDS.blessing : SOUNDS.curse)
  }

  private showEncounter(page: TimedDialog, { gongStationEntity, itemIds, remainTime }: AltarEvent): void {
    const isOldMan = page instanceof MultOptionDialog
    page.gongStationEntity = gongStationEntity ?? null
    // A repeated event for the same encounter skips this and only refreshes the altar, the titles
    // and the time.
    if (!this.dbSkin) {
      this.dbSkin = showFigure(this, isOldMan ? TypeDefine.WANG_PO_URL : TypeDefine.GHOST_BOY_URL)
      const voice = playVoice(isOldMan ? SOUNDS.oldMan : SOUNDS.ghostBoy)
      if (isOldMan) this.oldManDialogSound = voice
    }
    if (isOldMan && itemIds) page.setTitle(itemIds.map((id) => Tagged.of(SceneGongStationItemConfig.inst.getTypeData(id)?.desc)))
    // A missing or zero time leaves the page's own countdown untouched.
    if (remainTime) page.setRemainTime(remainTime)
  }

  private lightUp(candle: string): void {
    if (!this.stopWatching) this.appear()
    // Needed when the popup was already open: the other candle may be lit, and only one may show.
    this.putOutCandles()
    this.getTransition(candle).play()
  }

  private putOutCandles(): void {
    this.getTransition('transGreen').stop()
    this.getTransition('transYellow').stop()
    // The lights are hidden explicitly, whatever state the stopped transitions leave them in.
    this.getChild('greenLight').visible = this.getChild('yellowLight').visible = false
  }

  /** The old man's voice still plays to its end. */
  private removeFigure(): void {
    this.dbSkin?.free()
    // With the figure null, the next encounter builds a new one and speaks its greeting again.
    this.dbSkin = this.oldManDialogSound = null
  }
}

bindToBattleUi(UiGongStation, BATTLE_UI, 'GongStation')
