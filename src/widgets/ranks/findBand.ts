import type { BaseStarConfig } from '#tables/BaseStarConfig'
import { Star1Config } from '#tables/readers/Star1Config'
import { Star2Config } from '#tables/readers/Star2Config'

/** Looks a star up among the levels of the free mode, which begin with the same stars as the ranked grades. They end where the top grade goes on. */
export function findBand<Found>(find: (ladder: BaseStarConfig) => Found | null): Found | null {
  return find(Star2Config.inst) ?? find(Star1Config.inst)
}
