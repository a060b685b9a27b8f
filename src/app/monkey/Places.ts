import { CombatApi } from '#battle/context/CombatApi'
import { passedTime } from '#battle/context/player'
import type { Match } from '#server/battle/Match'
import type { Point } from '#server/battle/points'
import { distance } from '#server/battle/points'
import type { Hero } from '#server/battle/state'
import { FRAME_MS } from '#server/battle/tuning'

/** Units between two places that pass for one: of a hero who stands, and of one who walks, whom the client predicts. */
const CLOSE = { standing: 10, walking: 100 }
/** Frames for which the client may be wrong about a hero: longer than the slowest answer holds up the line, while the client can only predict. */
const FRAMES_APART_ALLOWED = 100
/** Frames by which the client may be behind the server or ahead of it, as it is when the line was slow. */
const LAG = 10

/** Finds heroes whom the client keeps where the server hasn't put them. */
export class Places {
  private readonly seen = new WeakMap<Hero, { pos: Point; framesApart: number }>()

  /** To be called once for each frame of the match. */
  differences(match: Match): string[] {
    const isWatched = CombatApi.battleProxy?.battleID === match.plan.battleID && Math.abs(match.frameId - passedTime() / FRAME_MS) < LAG
    // While the line is silent, the client's own clock goes on, but it can't know who has been put elsewhere.
    const isInStep = isWatched && CombatApi.sync.forecastCnt < LAG
    return match.heroes.all.flatMap((hero) => {
      const before = this.seen.get(hero)
      const shown = isInStep ? CombatApi.creator.getEntity(hero.uid)?.positionComp : undefined
      const isApart = !!shown && distance(shown, hero.pos) > (before?.pos === hero.pos ? CLOSE.standing : CLOSE.walking)
      const framesApart = isApart ? (before?.framesApart ?? 0) + 1 : 0
      this.seen.set(hero, { pos: hero.pos, framesApart })
      return shown && framesApart === FRAMES_APART_ALLOWED ? [`hero ${hero.uid} is at ${words(hero.pos)}, and in the client at ${words(shown)}`] : []
    })
  }
}

function words({ x, y }: Point): string {
  return `${Math.round(x)}, ${Math.round(y)}`
}
