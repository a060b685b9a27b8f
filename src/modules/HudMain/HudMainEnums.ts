/** Also the pages of a hint's controller "type". */
export enum HudHintType {
  FANS,
  GIFT,
  LIKE,
}
