/** A number that several objects share: all of them see a change. */
export class ValueOBJ {
  value = 0
}
