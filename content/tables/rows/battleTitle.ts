/*
 * Defines the titles given after a battle, with two helpers for two kinds: being the best, judged
 * by `evaluateScore`, and a single feat, judged by a count. All rows get the same seal sound at
 * the end.
 */
import { BattleTitleId, TitleType } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { sample } from '../sample'

/** A title for the best player. The number with it is how often the player has won it. */
const best = (id: number, words: string) => ({
  id,
  order: 1,
  statisticsType: 'evaluateScore',
  clientTxt: `第{cnt}次${words}`,
  clientTxt2: '累计{cnt}次',
  desc: words.replace('成为', ''),
})
/**
 * `desc` is the deed up to its first marker: '开启玄关{cnt}次' becomes '开启玄关'. The marker itself stays
 * in the client's texts.
 */
const feat = (id: number, order: number, deed: string) => ({
  id,
  order,
  statisticsType: 'count',
  clientTxt: `本局${deed}，无人能及`,
  clientTxt2: deed,
  desc: deed.split('{')[0],
})

/**
 * `order: 2` has to follow the spread, as `best` sets 1.
 */
export default sample(
  'battleTitle',
  [
    best(TitleType.Mvp_Five, '成为全场最佳'),
    { ...best(TitleType.Svp_Five, '成为败方最佳'), order: 2 },
    feat(TitleType.Entryway, 3, '开启玄关{cnt}次'),
    feat(TitleType.Rescuer, 4, '救起队友{cnt}次'),
    best(TitleType.Mvp_Judge, '成为最佳审判者'),
    { ...best(TitleType.Svp_Judge, '独守长夜'), order: 2 },
    feat(TitleType.Attacker, 4, '击倒对手{cnt}次'),
    feat(TitleType.Knockdown, 3, '淘汰对手{cnt}人'),
    best(BattleTitleId.BATTLE_GROUND_HUMAN_MVP, '称雄战场'),
    best(BattleTitleId.BATTLE_HUNTING_MVP, '赢得幽分狩猎'),
  ].map((row) => ({ ...row, sfxId: SoundEnum.Score_Seal })),
)
