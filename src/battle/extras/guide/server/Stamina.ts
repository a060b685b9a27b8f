import type { Stage } from '#battle/extras/guide/server/Stage'

const START_COST = 50
/** ms after a start in which the next one is free. */
const FREE_RESTART = 1000
/** ms of one step, and what it takes while running or gives back while not. */
const STEP = 100
const DRAIN = 5
const RECOVERY = 2.5

/** Running, and the breath that it costs. */
export class Stamina {
  private m_pIsRun = false
  /** May differ from the hero's own value while pushes wait for their frame. */
  private m_pPower: number | undefined
  private m_pPowerTime = 0

  constructor(private readonly stage: Stage) {}

  /** false: refused. */
  startRun(): boolean {
    const { world, state } = this.stage
    const { power } = world.hero.attributeComp
    if (this.m_pIsRun || power < START_COST) return false
    const isFree = state.startRunTime > 0 && world.now - state.startRunTime <= FREE_RESTART
    this.m_pPower = isFree ? power : power - START_COST
    this.m_pIsRun = true
    this.m_pPowerTime = 0
    state.startRunTime = world.now
    this.stage.setAttribs({ runState: 1, power: this.m_pPower })
    return true
  }

  stopRun(attribs?: { power: number }): void {
    this.m_pIsRun = false
    this.m_pPowerTime = 0
    this.stage.setAttribs({ runState: 0, ...attribs })
  }

  updatePower(elapsedMs: number): void {
    const { power, maxPower } = this.stage.world.hero.attributeComp
    if (power === maxPower) return
    this.m_pPowerTime += elapsedMs
    while (this.m_pPowerTime >= STEP) {
      this.m_pPowerTime -= STEP
      const before = this.m_pPower ?? power
      const isSpent = this.m_pIsRun && power <= DRAIN
      this.m_pPower = isSpent ? 0 : Math.min(maxPower, Math.max(0, before + (this.m_pIsRun ? -DRAIN : RECOVERY)))
      if (isSpent) this.stopRun({ power: 0 })
      else if (this.m_pPower !== before) this.stage.setAttribs({ power: this.m_pPower })
    }
  }
}
