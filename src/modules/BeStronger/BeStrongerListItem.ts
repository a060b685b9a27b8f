/*
 * Sets the part names and the cell value for the shared task row.
 */
import { TaskRow } from '#widgets/features/TaskRow'

export class BeStrongerListItem extends TaskRow {
  static readonly packageNames = { btnGet: 'btnCom', state: 'stateC' }
  protected override readonly cell: [number] = [0.8]
}
