import type { RankingTypeData } from '#tables/readers/RankingConfig'

type RankList = Pick<RankingTypeData, 'sort_recomm' | 'note'>

/** The two most important places. Of lists with the same order only the best place counts, and the first is never from a role's list. */
export function rankWords(ranks: Record<string, number>, listOf: (id: string) => RankList | null): string {
  const best = new Map<number, { id: string; place: number; note: string }>()
  for (const [id, place] of Object.entries(ranks)) {
    const list = listOf(id)
    if (list && place <= (best.get(list.sort_recomm)?.place ?? place)) best.set(list.sort_recomm, { id, place, note: list.note })
  }
  const told = [...best]
    .sort(([a], [b]) => a - b)
    .slice(0, 2)
    .map(([, entry]) => entry)
  if (told[0]?.id.startsWith('role')) told.reverse()
  return told.map(({ note, place }) => `${note}第${place}名`).join(',')
}
