/*
 * Keeps the rank rows of a panel in order of score. A changed score goes through show(), which
 * refreshes the hero's row and sorts again, so that each row gets a new target position; update()
 * then moves the rows towards their targets.
 */
import type { Hero } from '#modules/TrainingGym/gameLogic/Hero'
import type { TrainingControler } from '#modules/TrainingGym/gameLogic/TrainingControler'
import type { UiHumanScoreRank } from '#modules/TrainingGym/replay/UiHumanScoreRank'
import type { FuiComponent } from '#platform/ui/FuiComponent'

const HUMAN_SEATS = [1, 2, 3, 4, 5]

/** The five humans, sorted by score. Humans with equal scores keep their order. */
export class ScoreRanking {
  /** By seat, from 0. */
  private readonly items: UiHumanScoreRank[]
  /**
   * The same rows by rank. It is a separate array, so sorting it leaves items in seat order.
   */
  private readonly ranked: UiHumanScoreRank[]
  /** The vertical positions of the five ranks. */
  private readonly rankY: number[]

  constructor(
    panel: FuiComponent,
    private readonly gym: TrainingControler,
  ) {
    this.items = HUMAN_SEATS.map((seat) => panel.getChild(`scoreRank${seat - 1}`))
    this.ranked = [...this.items]
    this.rankY = this.items.map(({ y }) => y)
    this.sortByScore()
  }

  init(): void {
    for (const hero of this.gym.heroList.filter(({ isHuman }) => isHuman)) {
      this.items[hero.index - 1]?.setHero(hero, this.gym.isMine(hero.heroUid))
      this.show(hero)
    }
    // At the start the rows jump to their places instead of moving there step by step.
    for (const item of this.items) item.y = item.targetY
  }

  show(hero: Hero): void {
    this.items[hero.index - 1]?.show(hero, this.gym.isMine(hero.heroUid))
    this.sortByScore()
  }

  update(): void {
    for (const item of this.items) item.updateToTarget()
  }

  private sortByScore(): void {
    this.ranked.sort((a, b) => b.rankScore - a.rankScore)
    for (const [index, item] of this.ranked.entries()) item.moveTo(this.rankY[index], index === 0)
  }
}
