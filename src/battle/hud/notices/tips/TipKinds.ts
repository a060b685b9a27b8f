/*
 * Turns battle events into tips for a queue, each with an id and a function that delivers the
 * filled widget when its turn comes. Tips made by `reused` share one hosted panel per item name,
 * while the others create a widget for a single showing and say so, which makes the queue dispose
 * of it instead of only detaching it. Eliminated and downed players take a separate route in team
 * battles, where the item depends on the killer's camp.
 */
import type { BoxComp } from '#battle/comps/BoxComp'
import { BATTLE_UI, createBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import type { LikePush } from '#battle/define/pushes'
import type { Id } from '#battle/define/snapshot'
import type { Hosted, HostedPanels } from '#battle/hud/notices/hub/HostedPanels'
import { setTexts } from '#battle/hud/notices/pieces/views'
import { fillCofferOpened, flyToMinimap, soundCofferFull } from '#battle/hud/notices/tips/cofferTips'
import type { Hit } from '#battle/hud/notices/tips/fightTips'
import { countEliminated, fillDowned, fillEliminated, killerOf, outKillWhoBattleGround } from '#battle/hud/notices/tips/fightTips'
import { fillLike } from '#battle/hud/notices/tips/likeTip'
import { seatOf } from '#battle/hud/notices/tips/players'
import type { Tip } from '#battle/hud/notices/tips/TipQueue'
import { TipId } from '#battle/hud/notices/tips/TipQueue'
import { BattlePlugPkgName } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import { selectPage } from '#widgets/selectPage'

type Fill = (view: FuiComponent) => void

const HUMANS = 5
const TEAM_BATTLES = [TypeDefine.BATTLE_TYPE_BATTLE_GROUND, TypeDefine.BATTLE_TYPE_BATTLE_HUNTING]

/** Makes the tip of each event. A tip reads the battle when it reaches the screen, not when it is queued. */
export class TipKinds {
  /**
   * Keyed by item name, so two waiting tips of one kind share a panel, which is filled anew for
   * each. A fill therefore has to overwrite what the one before it has set.
   */
  private readonly reusedPanels = new Map<string, Hosted>()

  constructor(private readonly panels: HostedPanels) {}

  ghostUsedItem({ name }: ItemTypeData): Tip {
    return this.reused(TipId.GhostUsedItem, 'ghostUseCom', (view) => setTexts(view, { 'mcComp/nameTxt': name }))
  }

  eliminated(hit: Hit): Tip {
    return betweenCamps(TipId.Eliminated, hit) ?? this.reused(TipId.Eliminated, 'outWhoCom', (view) => fillEliminated(view, hit))
  }

  downed(hit: Hit): Tip {
    return betweenCamps(TipId.Downed, hit) ?? this.reused(TipId.Downed, 'killWhoComp', (view) => fillDowned(view, hit))
  }

  rescued(rescuer: Id, rescued: Id): Tip {
    return this.reused(TipId.Rescued, 'whoRescuedUI', (view) => setTexts(view, { indexTxt0: seatOf(rescuer), indexTxt1: seatOf(rescued) }))
  }

  cofferFull(color: number): Tip {
    const tip = singleUse(TipId.CofferFull, `openMc${color}`, soundCofferFull, BattlePlugPkgName.CofeBoxOpen)
    // The queue calls `onHide` before it disposes of the widget, so `flyToMinimap` can still
    // measure where the announcement is.
    return { ...tip, onHide: (view) => flyToMinimap(this.panels.host, color, view) }
  }

  cofferOpened(opener: Id, coffer: BoxComp): Tip {
    return this.reused(TipId.CofferOpened, 'WhoOpenUI', (view) => fillCofferOpened(view, opener, coffer))
  }

  /** null when nobody is left who could open faster, or when the battle has no elements. */
  speedUp(eliminated: Id): Tip | null {
    // Counted at once and not inside the fill, because the result decides whether there is a tip
    // at all.
    const count = countEliminated(eliminated)
    if (count === 0 || count >= HUMANS) return null
    // Counts from 1 to 4 select the pages 0 to 3.
    return this.reused(TipId.SpeedUp, 'HumanOpenSpeedUp', (view) => selectPage(view.getChild('valueCom'), 'value', count - 1))
  }

  like(like: LikePush): Tip {
    return singleUse(TipId.Like, 'BattleHintComp', (view) => fillLike(view, like))
  }

  thirdOpening(): Tip {
    return this.reused(TipId.ThirdOpening, 'openThreeUI')
  }

  manyDowned(): Tip {
    return this.reused(TipId.ManyDowned, 'GhostKillTask')
  }

  minutesLeft(minutes: number): Tip {
    return singleUse(TipId.MinutesLeft, 'RemainTimePromptComp', (view) => setTexts(view, { txt: minutes }))
  }

  private reused(id: TipId, item: string, fill?: Fill): Tip {
    // The panel is registered as soon as the first tip of its kind is made, but `get` is only
    // asked for the view when the tip is due.
    const hosted = this.reusedPanels.get(item) ?? this.panels.add(item)
    this.reusedPanels.set(item, hosted)
    return { id, func: () => filled(hosted.get(), fill) }
  }
}

function singleUse(id: TipId, item: string, fill: Fill, pkg = BATTLE_UI): Tip {
  // The widget is created inside `func`, so a tip that is dropped while it waits leaves nothing to
  // dispose of.
  return { id, isSingleUse: true, func: () => filled(createBattleUi<FuiComponent>(item, pkg), fill) }
}

function filled(view: FuiComponent | null, fill?: Fill): FuiComponent | null {
  // A missing view is passed on as null without being filled, and the queue then skips the tip.
  if (view) fill?.(view)
  return view
}

/** Teams have the same seat numbers, so between them a tip shows names; null in other battles. */
function betweenCamps(id: TipId, hit: Hit): Tip | null {
  if (!TEAM_BATTLES.includes(CombatApi.battleProxy.battleType)) return null
  // One fill serves both events; the id tells it whether the target is out or only downed.
  return { id, isSingleUse: true, func: () => filled(createBattleUi(coloursOf(hit)), (view) => outKillWhoBattleGround(view, hit, id === TipId.Eliminated)) }
}

/** The item in the colours of the killer's side, as the viewer sees it. */
function coloursOf(hit: Hit): string {
  const killer = killerOf(hit)
  // Fog has no killer, so it gets the same item as a kill by the viewer's own side.
  return killer && killer.camp !== CombatApi.viewEntity?.camp ? 'difCampOutWhoCom' : 'myCampKillWhoComp'
}
