/** Names of the values that a cast script provides for its button. */
export class BaseCastOutData {
  static readonly itemIcon = 'itemIcon'
}
