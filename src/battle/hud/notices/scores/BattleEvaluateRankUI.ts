/*
 * Keeps a score table of six rows up to date. The rows are fetched once on construction; each tick
 * then copies the battle's roles into a private array, sorts it by total score and gives each row
 * one entry along with the viewed role. During settlement, or while no role is viewed, nothing is
 * passed on, so the rows stay as they were.
 */
import { bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import type { BattleEvaluateRankItem } from '#battle/hud/notices/scores/BattleEvaluateRankItem'
import type { BattleRoleInfo } from '#battle/model/BattleRoleInfo'
import { BattlePlugPkgName } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'

const PLACES = 6

/**
 * Descending: for scores of 30 and 50 it returns 20, which puts the 50 first. Equal scores keep
 * their order from the role list, because sort is stable.
 */
const byScore = (a: BattleRoleInfo, b: BattleRoleInfo) => b.evaluateTotalScore - a.evaluateTotalScore

/** All players of a hunt, sorted by points. */
export class BattleEvaluateRankUI extends BaseBattleUI {
  private readonly rows: BattleEvaluateRankItem[] = []
  private readonly ranking: BattleRoleInfo[] = []

  override onConstruct(): void {
    super.onConstruct()
    for (let i = 0; i < PLACES; i++) {
      const row = this.getChild<BattleEvaluateRankItem>(`item${i}`)
      row.setNameUI(this.getChild(`nameTxt${i}`), this.getChild(`scoreTxt${i}`))
      row.setData(undefined, null)
      this.rows.push(row)
    }
  }

  override OnEcsUpdate(): void {
    const { viewEntity: viewer, battleProxy } = CombatApi
    if (GlobalValue.isInSettlement || !viewer) return
    const { ranking, rows } = this
    const { roles } = battleProxy
    // The roles are copied because sort works in place and would otherwise reorder the proxy's own
    // list. Setting the length first drops entries of roles that are gone.
    ranking.length = roles.length
    for (let i = 0; i < roles.length; i++) ranking[i] = roles[i]
    ranking.sort(byScore)
    // With four roles the last two rows get undefined, as on construction; with more than six the
    // lowest scores have no row.
    for (let i = 0; i < rows.length; i++) rows[i].setData(ranking[i], viewer)
  }
}

bindToBattleUi(BattleEvaluateRankUI, BattlePlugPkgName.HuntingUI, 'BattleEvaluateRankUI')
