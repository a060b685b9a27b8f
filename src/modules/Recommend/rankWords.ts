import type { RankingTypeData } from '#tables/readers/RankingConfig'

type RankList = Pick<RankingTypeData, 'sort_recomm' | 'note'>

/** The player's two most important places. Of rankings with the same `sort_recomm` only the best place counts. A place in a role's ranking doesn't come first. */
export function rankWords(ranks: Record<string, number>, listOf: (id: string) => RankList | null): string {
  const best = new Map<number, { id: string; place: number; note: string }>()
  for (const [id, place] of Object.entries(ranks)) {
    const list = listOf(id)
    if (list && place <= (best.get(list.sort_recomm)?.place ?? place)) best.set(list.sort_recomm, { id, place, note: list.note })
  }
  const shown = [...best]
    .sort(([a], [b]) => a - b)
    .slice(0, 2)
    .map(([, entry]) => entry)
  if (shown[0]?.id.startsWith('role')) shown.reverse()
  return shown.map(({ note, place }) => `${note}第${place}名`).join(',')
}
