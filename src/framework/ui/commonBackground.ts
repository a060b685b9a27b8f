import { DebugValue } from '#common/DebugValue'
import { CommBgType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { createExObject } from '#framework/ui/packageObjects'
import { FuiComponent } from '#platform/ui/FuiComponent'

/** Beginnings of children's names. The first that fits decides. */
const placeholders: readonly [begin: string, kind: CommBgType][] = [
  ['$bg-page', CommBgType.PAGE],
  ['$bg', CommBgType.DEFAULT],
]

/** Added behind all children of `parent`, in its size. */
export function addBackground(parent: FuiComponent | null | undefined, kind: CommBgType): FuiComponent {
  const background = createExObject<FuiComponent>(UIDefine.commui, kind)
  const debugText = background.findChild('txtDebug')
  if (debugText) debugText.visible = DebugValue.isDebugOnUI
  if (parent) layUnder(parent, background)
  return background
}

/** Adds the object at the bottom of `parent` and keeps it in its size. */
export function layUnder(parent: FuiComponent, object: FuiComponent): void {
  parent.addChildAt(object, 0)
  object.setSize(parent.width, parent.height)
  object.addRelation(parent, 'size')
}

export function fillBackgrounds(component: FuiComponent): void {
  for (const child of component.children) {
    if (!(child instanceof FuiComponent)) continue
    const found = placeholders.find(([begin]) => child.name.startsWith(begin))
    if (found) addBackground(child, found[1])
    else fillBackgrounds(child)
  }
}
