/** Lines from the minimap's edge that tell a new ghost player where to go. */
import { BATTLE_UI, bindToBattleUi, createBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { checkIsMyControlHero } from '#battle/context/player'
import type { BattleFiveMapComp } from '#battle/hud/minimap/marks/BattleFiveMapComp'
import { GameModeID, GradeSubType, RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { GlobalValue } from '#common/GlobalValue'
import type { TimerId } from '#platform/engine/time'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { Vec2 } from '#platform/util/geometry'
import { Star2Config } from '#tables/readers/Star2Config'

/** Distance from the minimap's left edge to the end of the line, where the words begin. */
const LINE_END = 280
/** Distance from the minimap's upper edge down to which the line leads, because the clock stands above. Lower marks have a straight line. */
const BELOW_CLOCK = 142
const KILL_TIP_TIME_MS = 8000

/** Whether the player is a ghost of the lowest grade. False in the ghost tutorial, which has tips of its own. */
export function isBronzeGhost(): boolean {
  const { battleProxy, controlEntity } = CombatApi
  if (battleProxy.battleType === TypeDefine.BATTLE_TYPE_GUIDEGHOST || !checkIsMyControlHero(controlEntity?.key)) return false
  if (battleProxy.getMyRoleInfo()?.roleType !== RoleType.GHOST) return false
  return Star2Config.inst.getDataByStar(GlobalValue.userInfo.getModeData(GameModeID.free).ghostStar ?? 0)?.bigID === GradeSubType.QingTong
}

/** Points at the nearest coffer that is being opened. */
export class HallwayOpeningTips extends FuiComponent {
  private _target: BattleFiveMapComp | undefined

  static create(): HallwayOpeningTips | null {
    return createBattleUi('HallwayOpeningTips')
  }

  pointAtNearest(cofferMarkers: readonly BattleFiveMapComp[], view: FuiComponent): void {
    const nearest = GlobalValue.isInSettlement ? undefined : nearestOpening(cofferMarkers)
    if (nearest === this.target) return
    this.target = nearest
    if (nearest) view.addChild(this)
  }

  /** The marker where the tip stands. Without one, the tip leaves the screen. */
  get target(): BattleFiveMapComp | undefined {
    return this._target
  }

  set target(marker: BattleFiveMapComp | undefined) {
    this._target = marker
    if (marker) {
      this.setPosition(marker.x, marker.y)
      this.width = LINE_END - marker.x
      leadPastClock(this, marker.y)
    } else this.removeFromParent()
  }

  removeTips(): void {
    this.target = undefined
  }
}

/** Points at a downed human who can be eliminated now. It disappears by itself. */
export class KillAvailableTips extends FuiComponent {
  private lifeTimer: TimerId = 0

  override onConstruct(): void {
    super.onConstruct()
    this.lifeTimer = CombatApi.scope.once(() => this.dispose(), KILL_TIP_TIME_MS)
  }

  setTxt(element: string): void {
    this.getChild('txtElement').text = element
    this.getChild('txtElement1').text = element
  }

  follow({ x, y }: Vec2): void {
    this.setPosition(x, y)
    this.getChild('bg').width = LINE_END - x
    leadPastClock(this, y)
  }

  override dispose(): void {
    CombatApi.scope.cancel(this.lifeTimer)
    super.dispose()
  }
}

/** Where something stands beside the minimap's upper part, the package has a child that leads the line down past it. */
function leadPastClock(tip: FuiComponent, y: number): void {
  const drop = tip.findChild('drop')
  if (drop) drop.height = Math.max(0, BELOW_CLOCK - y)
}

function nearestOpening(cofferMarkers: readonly BattleFiveMapComp[]): BattleFiveMapComp | undefined {
  let nearest: BattleFiveMapComp | undefined
  let least = Infinity
  for (let i = 0; i < cofferMarkers.length; i++) {
    const marker = cofferMarkers[i]
    if (!marker.isShowOpeningForGhost) continue
    const squaredDistance = CombatMath.getDistance(CombatApi.controlEntity?.positionComp, marker.entity?.positionComp)
    if (squaredDistance >= least) continue
    nearest = marker
    least = squaredDistance
  }
  return nearest
}

bindToBattleUi(HallwayOpeningTips, BATTLE_UI, 'HallwayOpeningTips')
bindToBattleUi(KillAvailableTips, BATTLE_UI, 'KillAvailableTips')
