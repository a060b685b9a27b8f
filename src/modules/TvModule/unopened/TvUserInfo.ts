import { UserInfo } from '#models/vo/UserInfo'

/** A player in the TV's lists. They are kept as plain `UserInfo` at present. */
export class TvUserInfo extends UserInfo {}
