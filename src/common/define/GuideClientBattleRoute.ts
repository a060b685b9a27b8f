/**
 * Beginnings of row keys of the table that answers for the server in tutorial battles. The id of a skill, an
 * item or a hero follows; between them stands one underscore, which some of the texts bring with them.
 */
export const GuideClientBattleRoute = {
  /** Statuses added when the skill's preparation starts. */
  BATTLE_PREPARE_CAST_ADD_STATUS: 'BATTLE_PREPARE_CAST_ADD_STATUS_',
  /** Statuses added when the skill is cast. */
  BATTLE_CAST_ADD_STATUS: 'BATTLE_CAST_ADD_STATUS',
  /** Statuses cleared when the cast ends. */
  BATTLE_CAST_CLEAR_STATUS: 'BATTLE_CAST_CLEAR_STATUS',
  /** Statuses cleared when the skill's backswing ends. */
  BATTLE_BACKSING_END_CLEAR_STATUS: 'BATTLE_BACKSING_END_CLEAR_STATUS_',
  /** Attribute update sent when a cast starts or a rescue finishes, by skill or rescued hero. */
  BATTLE_ATTRIBS_UPDATE_START: 'BATTLE_ATTRIBS_UPDATE_START',
  /** Attribute update sent 500 ms after the skill's attack. */
  BATTLE_ATTRIBS_UPDATE_HP: 'BATTLE_ATTRIBS_UPDATE_HP',
  /** Attribute update with the viewed hero's soul count lowered by 1. */
  BATTLE_ATTRIBS_UPDATE_SOUL: 'BATTLE_ATTRIBS_UPDATE_SOUL_',
  /** Attribute update sent when the cast takes effect. */
  BATTLE_ATTRIBS_UPDATE_CAST: 'BATTLE_ATTRIBS_UPDATE_CAST_',
  /** Only its presence counts: the skill's pending next stage is marked `break`, so that an attack breaks it off. */
  BATTLE_CAST_ATTACK_BREAK: 'BATTLE_CAST_ATTACK_BREAK_',
  /** Hit result of an attacking cast. */
  BATTLE_SKILL_HIT_TRAGET_RESULT: 'BATTLE_SKILL_HIT_TRAGET_RESULT_',
  /** Attribute update sent when the cast time is over. */
  BATTLE_ATTRIBS_UPDATE_END: 'BATTLE_ATTRIBS_UPDATE_END',
  /** Flash record placed along the cast direction. */
  BATTLE_FLASH_POS_RADIAN: 'BATTLE_FLASH_POS_RADIAN_',
  /** `time`: the cast's duration in ms. */
  BATTLE_CAST_ENDTIME: 'BATTLE_CAST_ENDTIME',
  /** Cast record sent for a judge (elimination) request, followed by the target's game over. */
  BATTLE_JUDG_CAST: 'BATTLE_JUDG_CAST_',
  /** `list`: skill ids whose skill updates are sent after the cast. */
  BATTLE_UPDATE_SKILL_LIST: 'BATTLE_UPDATE_SKILL_LIST',
  /** Skill update sent when the skill is broken off or moves on to its next stage. */
  BATTLE_UPDATE_SKILL_STATUS: 'BATTLE_UPDATE_SKILL_STATUS',
  /** Of an item: statuses added when the item is used. */
  BATTLE_USEITEM_ADD_STATUS: 'BATTLE_USEITEM_ADD_STATUS',
  /** Of an item: statuses cleared when the item's use ends or is cancelled. */
  BATTLE_USEITEM_CLEAR_STATUS: 'BATTLE_USEITEM_CLEAR_STATUS',
  /** Of an item: hero item update sent when the item's use is cancelled. */
  BATTLE_HERO_UPDATE_CANCLE_ITEM: 'BATTLE_HERO_UPDATE_CANCLE_ITEM',
  /** Of an item: hero item update sent when the item is used. */
  BATTLE_HERO_UPDATE_USE_ITEM: 'BATTLE_HERO_UPDATE_USE_ITEM',
  /** Of an item: status added when the item's energy storage finishes. */
  BATTLE_FINISHENERGY_ADD_STATUS: 'BATTLE_FINISHENERGY_ADD_STATUS',
  /** Status applied to the viewed hero. */
  BATTLE_ADD_STATUS_MY: 'BATTLE_ADD_STATUS_MY_',
  /** Status applied to every living role of camp 1. */
  BATTLE_ADD_STATUS_OTHER: 'BATTLE_ADD_STATUS_OTHER_',
} as const
