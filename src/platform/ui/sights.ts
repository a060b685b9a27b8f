/** The screen as a player sees it, for tests with and without a page. */
import type { SceneNode } from '#platform/engine/SceneNode'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiTextField } from '#platform/ui/FuiTextField'

export interface Sight {
  /** Names from the root down; an object without a name is called after its package item. */
  path: string[]
  text: string
  /** A tick, a switch or a tab that is on. */
  isOn: boolean
  /** Its middle lies beyond the edge of a list, where nobody sees or taps it. */
  isCutOff: boolean
  /** Middle of the object, as a fraction of the screen from the top left. */
  x: number
  y: number
}

/** All visible objects, from back to front. Journeys run this function inside the page, so it must not use anything from outside. */
export function sightsUnder(top: SceneNode): Sight[] {
  const sights: Sight[] = []
  const walk = (node: SceneNode, above: string[], lists: FuiComponent[]) => {
    if (!node.active || node.opacity === 0) return
    const object = node.owner as FuiObject | null
    let path = above
    let around = lists
    if (object?.node === node && object.root) {
      path = [...above, object.name || object.packageItem?.name || '']
      const { x, y } = object.localToGlobal(object.width / 2, object.height / 2)
      const text = String((object as FuiTextField).filledText ?? object.text ?? '')
      const isCutOff = lists.some((list) => {
        const place = list.globalToLocal(x, y)
        return place.x < 0 || place.y < 0 || place.x > list.width || place.y > list.height
      })
      sights.push({ path, text, isOn: !!(object as FuiButton).selected, isCutOff, x: x / object.root.width, y: y / object.root.height })
      if ((object as FuiComponent).scrollPane) around = [...lists, object as FuiComponent]
    }
    for (const child of node.children) walk(child, path, around)
  }
  walk(top, [], [])
  return sights
}

/** Finds an object by its name "btnSure", or by "AlertManager/btnSure" if it has to be inside another one. The front-most one counts. */
export function findSight(sights: Sight[], names: string): Sight | undefined {
  const wanted = names.split('/')
  const fits = ({ path }: Sight) => {
    let next = 0
    for (const name of path.slice(0, -1)) if (next < wanted.length - 1 && name === wanted[next]) next++
    return next === wanted.length - 1 && path.at(-1) === wanted.at(-1)
  }
  return sights.filter(fits).at(-1)
}

export function wordsOf(sights: Sight[]): string {
  return [...new Set(sights.map(({ text }) => text).filter(Boolean))].join('\n')
}
