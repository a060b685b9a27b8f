import { CombatApi } from '#battle/context/CombatApi'
import { passedTime } from '#common/BattleTime'
import type { Match } from '#server/battle/Match'
import type { Point } from '#server/battle/points'
import { distance } from '#server/battle/points'
import type { Hero } from '#server/battle/state'
import { FRAME_MS } from '#server/battle/tuning'

/** Allowed distance between a hero's positions in the client and on the server. It is larger for walking heroes, because the client predicts them. */
const MAX_DISTANCE = { standing: 10, walking: 100 }
/** Allowed duration of a larger distance. It is longer than the longest simulated delay, during which the client can only predict. */
const MAX_FRAMES_APART = 100
/** Positions are only compared while the client is at most this many frames behind the server or ahead of it. */
const MAX_DELAY_FRAMES = 10

/** Finds heroes whose position in the client stays different from the server's. */
export class PositionCheck {
  private readonly seen = new WeakMap<Hero, { pos: Point; framesApart: number }>()

  /** Must be called once for each frame of the match. */
  differences(match: Match): string[] {
    const isWatched = CombatApi.battleProxy?.battleID === match.plan.battleID && Math.abs(match.frameId - passedTime() / FRAME_MS) < MAX_DELAY_FRAMES
    // Not compared without messages from the server, because the client can't know then whether the server has moved a hero.
    const isInStep = isWatched && CombatApi.sync.forecastCnt < MAX_DELAY_FRAMES
    return match.heroes.all.flatMap((hero) => {
      const before = this.seen.get(hero)
      const shown = isInStep ? CombatApi.creator.getEntity(hero.uid)?.positionComp : undefined
      const isApart = !!shown && distance(shown, hero.pos) > (before?.pos === hero.pos ? MAX_DISTANCE.standing : MAX_DISTANCE.walking)
      const framesApart = isApart ? (before?.framesApart ?? 0) + 1 : 0
      this.seen.set(hero, { pos: hero.pos, framesApart })
      return shown && framesApart === MAX_FRAMES_APART ? [`hero ${hero.uid} is at ${toText(hero.pos)}, and in the client at ${toText(shown)}`] : []
    })
  }
}

function toText({ x, y }: Point): string {
  return `${Math.round(x)}, ${Math.round(y)}`
}
