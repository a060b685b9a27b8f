import { Toasts } from '#framework/ui/Toasts'
import { CMD } from '#net/CMD'

/** For testers: has the server put as many of an item into the bag as they have typed. */
export function addTypedAmount(id: number, typed: string): void {
  const amount = Number(typed)
  if (Number.isInteger(amount) && amount >= 1) CMD.instance.GMFunc({ methods: 'addItem', id, amount })
  else Toasts.show('请输入一个有效整数')
}
