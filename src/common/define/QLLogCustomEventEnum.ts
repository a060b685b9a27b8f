/** Steps of a new player that the partner channel counts. Channels without the hook `vqStatLogCustomEvent` hear nothing of them. */
export enum QLLogCustomEventEnum {
  mic_permissions = 'mic_permissions',
  privacy_policy = 'privacy_policy',
  login_account = 'login_account',
  connect_server = 'connect_server',
  finish_connect_server = 'finish_connect_server',
  enter_click = 'enter_click',
  load_resources = 'load_resources',
  finish_load_resources = 'finish_load_resources',
  teaching_click = 'teaching_click',
  finish_teaching = 'finish_teaching',
  first_game = 'first_game',
  finish_first_game = 'finish_first_game',
}
