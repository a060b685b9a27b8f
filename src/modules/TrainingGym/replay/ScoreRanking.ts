import type { Hero } from '#modules/TrainingGym/gameLogic/Hero'
import type { TrainingControler } from '#modules/TrainingGym/gameLogic/TrainingControler'
import type { UiHumanScoreRank } from '#modules/TrainingGym/replay/UiHumanScoreRank'
import type { FuiComponent } from '#platform/ui/FuiComponent'

const HUMAN_SEATS = [1, 2, 3, 4, 5]

/** The five humans by score. Equal scores keep the order that they had. */
export class ScoreRanking {
  /** By seat, from 0. */
  private readonly _items: UiHumanScoreRank[]
  private readonly _ranked: UiHumanScoreRank[]
  /** The heights of the five ranks. */
  private readonly _slots: number[]

  constructor(
    panel: FuiComponent,
    private readonly _gym: TrainingControler,
  ) {
    this._items = HUMAN_SEATS.map((seat) => panel.getChild(`scoreRank${seat - 1}`))
    this._ranked = [...this._items]
    this._slots = this._items.map(({ y }) => y)
    this._rank()
  }

  init(): void {
    for (const hero of this._gym.heroList.filter(({ isHuman }) => isHuman)) {
      this._items[hero.index - 1]?.setHero(hero, this._gym.isMine(hero.heroUid))
      this.show(hero)
    }
    for (const item of this._items) item.y = item.targetY
  }

  show(hero: Hero): void {
    this._items[hero.index - 1]?.show(hero, this._gym.isMine(hero.heroUid))
    this._rank()
  }

  update(): void {
    for (const item of this._items) item.updateToTarget()
  }

  private _rank(): void {
    this._ranked.sort((a, b) => b.rankScore - a.rankScore)
    for (const [rank, item] of this._ranked.entries()) item.moveTo(this._slots[rank], rank === 0)
  }
}
