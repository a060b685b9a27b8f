/*
 * Turns a role and a skin into a list of properties, one row for each. showPropValues computes the
 * values once and hands them to the rows through the list's renderer, and render fills the labels
 * and the tile of a row.
 */
import { UIDefine } from '#common/define/UIDefine'
import { SidePanel } from '#modules/RoleBook/child/SidePanel'
import type { PropValue } from '#modules/RoleBook/propValues'
import { formatProp, propValuesOf } from '#modules/RoleBook/propValues'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { Tagged } from '#platform/ui/text/Tagged'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import type { RoleSkinTypeData } from '#tables/readers/RoleSkinConfig'
import { showAttributeTile } from '#widgets/features/roles/showAttributeTile'

function render(row: FuiComponent, prop: PropValue): void {
  const { text, color } = formatProp(prop)
  // The three labels share one colour, and txtMax is blanked so that no text of its own remains.
  for (const [name, words] of Object.entries({ txtDesc: Tagged.of(prop.desc), txtValue: text, txtMax: '' })) {
    const label = row.getChild(name)
    label.text = words
    label.color = color
  }
  showAttributeTile(row, UIDefine.RoleBook, prop)
}

export class RolePropsPanel extends SidePanel {
  private propDescList!: FuiList

  showPropValues(role: RoleTypeData, skin: RoleSkinTypeData): void {
    const props = propValuesOf(role, skin)
    // The renderer is replaced on each call because it closes over this call's props; it has to be
    // in place before numItems asks for rows.
    this.propDescList.itemRenderer = (index, row) => render(row, props[index])
    this.propDescList.numItems = props.length
  }
}
