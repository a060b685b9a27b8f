/*
 * Turns each trial into a task row, grouped by whether it has a `star`, with the last digit of its
 * id as `index`.
 */
import { trials } from '#content/trials/trials'
import { sample } from '../sample'

const [GRADED, OF_CAMP] = [1, 2]

export default sample(
  'ATTask',
  trials.map(({ id, star, camp, task, tip, bonus }) => ({ id, tab: star ? GRADED : OF_CAMP, star, camp, index: id % 10, task, tip, bonus })),
  { item: (row) => row.bonus.itemList?.map(({ id }: { id: number }) => id) ?? [] },
)
