import type { PushRows } from '#battle/extras/guide/server/PushRows'

const START_COST = 50
/** Within this time after a start, the next start costs nothing. */
const FREE_RESTART_MS = 1000
/** In each step, running costs some stamina, and not running restores some. */
const STEP_MS = 100
const COST_PER_STEP = 5
const RECOVERY_PER_STEP = 2.5

/** The hero's running and his stamina. */
export class Stamina {
  private m_pIsRun = false
  /** May differ from the hero's own value while pushes wait for their frame. */
  private m_pPower: number | undefined
  private m_pPowerTime = 0

  constructor(private readonly rows: PushRows) {}

  /** Returns false if there isn't enough stamina. */
  startRun(): boolean {
    const { world, state } = this.rows
    const { power } = world.hero.attributeComp
    if (this.m_pIsRun || power < START_COST) return false
    const isFree = state.startRunTime > 0 && world.passedTime - state.startRunTime <= FREE_RESTART_MS
    this.m_pPower = isFree ? power : power - START_COST
    this.m_pIsRun = true
    this.m_pPowerTime = 0
    state.startRunTime = world.passedTime
    this.rows.setAttribs({ runState: 1, power: this.m_pPower })
    return true
  }

  stopRun(attribs?: { power: number }): void {
    this.m_pIsRun = false
    this.m_pPowerTime = 0
    this.rows.setAttribs({ runState: 0, ...attribs })
  }

  updatePower(elapsedMs: number): void {
    const { power, maxPower } = this.rows.world.hero.attributeComp
    if (power === maxPower) return
    this.m_pPowerTime += elapsedMs
    while (this.m_pPowerTime >= STEP_MS) {
      this.m_pPowerTime -= STEP_MS
      const before = this.m_pPower ?? power
      const isSpent = this.m_pIsRun && power <= COST_PER_STEP
      this.m_pPower = isSpent ? 0 : Math.min(maxPower, Math.max(0, before + (this.m_pIsRun ? -COST_PER_STEP : RECOVERY_PER_STEP)))
      if (isSpent) this.stopRun({ power: 0 })
      else if (this.m_pPower !== before) this.rows.setAttribs({ power: this.m_pPower })
    }
  }
}
