import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { isFogActive, isInSafeRoom } from '#battle/hud/pieces/fog'
import { passedTime } from '#common/BattleTime'

/** In the battleground a downed hero is out after a while, and twice as soon in the poison fog. */
export class FallCountdown {
  private m_pOldPassTime = 0
  private secondsLeft = 0

  /** A snapshot has brought a new time: without this, a rescue that is under way would keep the old number on the screen. */
  reset(): void {
    this.m_pOldPassTime = this.secondsLeft = 0
  }

  /** Called in every tick. Returns the seconds left, which don't change during a rescue; 0 when nothing is counted down. */
  update(hero: RoleEntity): number {
    const { attributeComp: life } = hero
    if (life.isDie || life.hp > 0 || !life.battlegroundDieTime) {
      this.reset()
      return 0
    }
    const now = passedTime()
    const step = now - (this.m_pOldPassTime || now)
    this.m_pOldPassTime = now
    if (life.isRescueing && this.secondsLeft > 0) return this.secondsLeft
    if (isFogActive() && !isInSafeRoom(hero)) life.duWuClientTime += step
    this.secondsLeft = Math.max(0, (life.battlegroundDieTime - life.duWuClientTime - now - life.duWuTime) / 1000) || 0
    return this.secondsLeft
  }
}
