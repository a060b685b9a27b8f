import type { TableRow } from '#tables/tableColumns'

const STEPS = ['一', '二', '三']
const ENDLESS = 99_999

/** The rows of a star table: three steps of `stars` stars in every grade but the last, which has `starsOnTop`. */
export function ladder(grades: readonly string[], stars: number, starsOnTop = ENDLESS): Partial<TableRow<'star_1'>>[] {
  const top = grades.length - 1
  const bands = grades.flatMap((grade, i) =>
    i === top
      ? [{ bigID: i + 1, subID: 1, name: grade, bigName: grade }]
      : STEPS.map((step, j) => ({ bigID: i + 1, subID: j + 1, bigName: grade, name: `${grade}${step}段` })),
  )
  return bands.map((band, i) => ({
    ...band,
    id: i + 1,
    bigName: grades[band.bigID - 1],
    starScore: 100,
    rang: [i * stars, i * stars + (band.bigID > top ? starsOnTop : stars) - 1],
  }))
}
