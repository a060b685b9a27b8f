/** A contest on the two lists of the ranked match. When it is over, the rewards come by letter. */
import { ActivityId } from '#common/define/Enums'
import { bandOf, standings } from '#server/handlers/rankingHandler'
import type { ActivityRules } from '#server/PlayerActivity'
import { sendMail } from '#server/social/mail'
import { rowOf } from '#server/tables'
import { TableFormula } from '#tables/TableFormula'

interface Contest {
  /** The end of the last contest that was paid, as its list writes it. */
  paid: string
}

const SIDES = [
  { list: '16', name: '五行者', key: 'human' },
  { list: '17', name: '审判者', key: 'ghost' },
]

/** The reward of a place in that list; 0 outside all bands. */
function emoneyFor(key: string, place: number, script: unknown): number {
  const [bands, bases, steps] = ['rankArr', 'base', 'coef'].map((column) => rowOf('activity_33', `${key}_${column}`)?.list ?? [])
  const band = bandOf(bands, place)
  return (band >= 0 && TableFormula.compile(script)?.call(bands[band][0] + 1, bands[band][1] + 1, bases[band], steps[band], place)) || 0
}

export default {
  id: ActivityId.StarContest,
  createRecord: () => ({ paid: '' }),
  refresh(activity) {
    const { player, game, args, record } = activity
    const end = rowOf('ranking', SIDES[0].list)?.date ?? ''
    if (!activity.hasEnded || record.paid === end) return
    activity.update({ paid: end })
    for (const { list, name, key } of SIDES) {
      const place = standings(player, rowOf('ranking', list) ?? {}, game).info.ranking
      const emoney = emoneyFor(key, place, args.bonusScript)
      const content = `冲星大赛的灯熄了，榜单也写好了。<br>你在${name}榜上排第${place}名，这份朱玉是你一颗星一颗星挣来的。`
      if (emoney > 0) sendMail(player, { title: `冲星大赛·${name}榜`, content, bonusInfo: { emoney } }, game)
    }
  },
} satisfies ActivityRules<Contest>
