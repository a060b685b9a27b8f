/** Names of the values that a cast script hands to its button. */
export class BaseCastOutData {
  static readonly itemIcon = 'itemIcon'
}
