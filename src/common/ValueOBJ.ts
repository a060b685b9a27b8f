/** A number that several hold and one changes. */
export class ValueOBJ {
  value = 0
}
