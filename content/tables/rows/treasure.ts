/*
 * Lists the prizes of the treasure draw with their weights, all under the same long period.
 */
import { ItemId } from '#common/define/Enums'
import { LONG_AGO, RUNNING, written } from '../calendar'
import { frame, goods, lotusSteps, role, skin, stones } from '../prizes'
import { sample } from '../sample'

const always = { startTime: written.slashed(LONG_AGO), endTime: written.slashed(RUNNING.end) }

/**
 * The seven weights set here add up to 990; the stones set none here. Place, period and id are
 * added last, so reordering the prizes also changes their ids.
 */
export default sample(
  'treasure',
  [
    { ...stones(115), isStone: true, broColor: 4 },
    { ...lotusSteps, weight: 10, broColor: 4 },
    { ...role(110, '红绡'), weight: 10, broColor: 3 },
    { ...skin(10302, '月白'), weight: 20, broColor: 3 },
    { ...frame(102, '灯会头像框'), weight: 30, broColor: 2 },
    { ...goods('青玉×60', 3, 'smoney', { smoney: 60 }), weight: 200 },
    { ...goods('中级经验书', 3, 'bookMiddle', { itemList: [{ id: ItemId.EXP_CARD2, amount: 1 }] }), weight: 300 },
    { ...goods('铜钱×500', 2, 'money', { money: 500 }), weight: 420 },
  ].map((row, i) => ({ ...row, ...always, id: i + 1, index: i + 1 })),
)
