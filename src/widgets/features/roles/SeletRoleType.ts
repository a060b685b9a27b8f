/** The tabs of the role book, as its openers and its events name them. */
export enum SeletRoleType {
  ROLE_ATTRIBUTE = 1,
  ROLE_SKIN,
  ROLE_STORY,
  ROLE_TALENT,
}
