/** A contest on the two lists of the ranked match. It lasts as long as a season; the rewards come by letter with the first login of the next one. */
import { ActivityId } from '#common/define/Enums'
import type { ActivityRules } from '#server/PlayerActivity'
import { takeFinalPlaces } from '#server/rankedSeason'
import { sendMail } from '#server/social/mail'
import { bandOf } from '#server/standings'
import { rowOf } from '#server/tables'
import { TableFormula } from '#tables/TableFormula'

const SIDES = [
  { list: '16', name: '五行者', key: 'human' },
  { list: '17', name: '审判者', key: 'ghost' },
]

/** The reward of a place in that list; 0 outside all bands. */
function emoneyFor(key: string, place = 0, script: unknown): number {
  const [bands, bases, steps] = ['rankArr', 'base', 'coef'].map((column) => rowOf('activity_33', `${key}_${column}`)?.list ?? [])
  const band = bandOf(bands, place)
  return (band >= 0 && TableFormula.compile(script)?.call(bands[band][0] + 1, bands[band][1] + 1, bases[band], steps[band], place)) || 0
}

export default {
  id: ActivityId.StarContest,
  refresh(activity) {
    const { player, game, args } = activity
    const { places, endTime } = takeFinalPlaces(player, game) ?? {}
    if (!places || !activity.wasOpenAt(endTime)) return
    for (const { list, name, key } of SIDES) {
      const emoney = emoneyFor(key, places[list], args.bonusScript)
      const content = `冲星大赛的灯熄了，榜单也写好了。<br>你在${name}榜上排第${places[list]}名，这份朱玉是你一颗星一颗星挣来的。<br>新的赛季，大家都从一半的星星重新出发。`
      if (emoney > 0) sendMail(player, { title: `冲星大赛·${name}榜`, content, bonusInfo: { emoney } }, game)
    }
  },
} satisfies ActivityRules
