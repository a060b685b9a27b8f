/*
 * Turns the altar's events into one shared popup, which is created at the first event and reused
 * while the HUD still holds it. Each handler sets the page type and an opening effect, then show
 * plays the effect and hands the event to the popup.
 */
import { createBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { GongStationType } from '#battle/define/GongStationType'
import type { AltarEvent } from '#battle/define/HudWidgets'
import type { UiGongStation } from '#battle/hud/modes/altar/UiGongStation'
import type { GameUIPanle } from '#battle/hud/panel/GameUIPanle'
import type { Tagged } from '#platform/ui/text/Tagged'
import { tagged } from '#platform/ui/text/Tagged'
import { ItemConfig } from '#tables/readers/ItemConfig'

/** Opens the altar's popup on the page of each event. */
export class AltarEvents {
  constructor(private readonly root: GameUIPanle) {}

  openGongStation(event: AltarEvent): void {
    this.show(event, 'appear')
  }

  gongStationAddBuff(event: AltarEvent): void {
    // The spread comes first so that the type set here replaces the event's own.
    this.show({ ...event, isAddBuff: true, type: GongStationType.BuffEvent }, 'lightUpGreen')
  }

  gongStationDecBuff(event: AltarEvent): void {
    this.show({ ...event, isAddBuff: false, type: GongStationType.BuffEvent }, 'lightUpRed')
  }

  gongStationOldMan(event: AltarEvent): void {
    this.show({ ...event, type: GongStationType.GhostOldManEvent }, 'lightUpRed')
  }

  gongStationGhostBoy(event: AltarEvent): void {
    this.show({ ...event, type: GongStationType.GhostBoyEvent }, 'lightUpRed')
  }

  gongStationOldManAnswer(event: AltarEvent): void {
    const answer = answerOf(event.data ?? {})
    // Without a hero or an item there is no answer, and no popup is opened. An answer comes
    // without an opening effect.
    if (answer) this.show({ ...event, type: answer.type, data: { ...event.data, content: answer.content } })
  }

  private show(event: AltarEvent, opening?: 'appear' | 'lightUpGreen' | 'lightUpRed'): void {
    const popup = this.showGongStation()
    if (opening) popup?.[opening]()
    // The popup can be missing if the HUD didn't take the new widget; the event is then dropped.
    popup?.initView(event)
  }

  private showGongStation(): UiGongStation | undefined {
    const { widgets, layout } = this.root
    const popup = widgets.get('HUD_GONG_STATION_UI') ?? widgets.addDuringBattle('HUD_GONG_STATION_UI', createBattleUi('GongStation'))
    if (popup) layout.popUp(popup)
    return popup
  }
}

/** What the old man says about a hero, or else about an item. */
function answerOf({ heroUid, itemId }: NonNullable<AltarEvent['data']>): { type: GongStationType; content: string | Tagged } | undefined {
  const { AnswerLocation, AnswerFiveTips } = GongStationType
  if (heroUid !== undefined) {
    // Entity keys are strings, so the id is converted before comparing. The player's own hero gets
    // the hint about the area, a teammate only the line below.
    if (CombatApi.controlEntity?.key === String(heroUid))
      return { type: AnswerLocation, content: tagged`[color=#C9AF80]地图的这个区域,有你的五行钥匙。[/color]` }
    // The last three digits count from 0 and the shown number from 1: an id of 12003 gives 4.
    return { type: AnswerFiveTips, content: `${(Number(heroUid) % 1000) + 1}号队友的五行是` }
  }
  if (itemId === undefined) return undefined
  // An item without a config row still gets the sentence, with its name left blank.
  const name = ItemConfig.inst.getTypeData(itemId)?.name ?? ''
  return { type: AnswerLocation, content: tagged`[color=#FF836B]地图的这个区域，可以找到[/color][color=#C9AF80]${name}[/color]` }
}
