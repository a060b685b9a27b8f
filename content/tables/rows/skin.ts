/*
 * Builds the skin rows in two stages: short constructors set name, quality and speed bonus, then
 * `figure` or `disguise` adds the body, sounds and resources. The camp found by `isGhost` decides
 * which speed is raised and which body is used. Owned skins also get item ids; the hider and the
 * disguises don't.
 */
import { StatusProp } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { lookOf } from '#content/skinLooks'
import type { TableRow } from '#tables/tableColumns'
import { Sound } from '../battle/sounds'
import { sample } from '../sample'
import { ghostLines, humanLines } from './music'

type Skin = Partial<TableRow<'skin'>> & { id: number }

const isGhost = (id: number) => lookOf(id).camp === 'ghost'
/**
 * Ghosts have no running speed, so theirs raises `MoveSpeed`: 30802 gets 5 there, while 10302 gets
 * 3 on `RunSpeed`.
 */
const faster = (id: number, by: number): Pick<Skin, 'skinProps'> => ({ skinProps: [[isGhost(id) ? StatusProp.MoveSpeed : StatusProp.RunSpeed, by]] })

const first = (id: number, name: string): Skin => ({ id, name, quality: 3 })
/**
 * Sold under its own id, so it needs a row with that id in `shop.ts`. Skins made by `first` have
 * no `shopId`.
 */
const rare = (id: number, name: string): Skin => ({ id, name, quality: 4, shopId: id, ...faster(id, 3) })
const splendid = (id: number, name: string): Skin => ({ id, name, quality: 5, shopId: id, ...faster(id, 5) })

const owned = [
  first(10101, '金铃'),
  splendid(10102, '上元红妆'),
  first(10201, '青禾'),
  first(10301, '听澜'),
  rare(10302, '月白'),
  first(10401, '小焰'),
  first(10501, '阿岳'),
  rare(10502, '秋山'),
  splendid(10504, '碧岩'),
  first(10601, '霜华'),
  first(10801, '松涛'),
  rare(10803, '松间雪'),
  first(10901, '祁翔'),
  first(11001, '红绡'),
  first(11101, '石兰'),
  rare(11102, '春桃'),
  first(11201, '银钩'),
  first(11501, '云汐'),
  first(30101, '残灯'),
  rare(30102, '青磷'),
  first(30201, '冷烛'),
  first(30801, '夜巡'),
  splendid(30802, '赤更'),
]

/** What a hider may turn into. */
const disguises = [first(11911, '木箱'), first(11912, '陶罐'), first(11913, '灌木'), first(11914, '街灯')]

/** A skin's id is that of its role and two more digits. */
const drawn = (skin: Skin): Skin => ({
  ...skin,
  roleID: Math.floor(skin.id / 100),
  bunldName: 'db',
  dbRes: `skin${skin.id}`,
  shaderName: '2dShadowDark',
  imgRes: String(skin.id),
})

const SHADOW = 58
const DRIFT = 59
/**
 * Ghosts set none of these walking sounds, so their music links are undefined.
 */
const humanBody = {
  width: 60,
  height: 114,
  collision: 10,
  needFoot: 1,
  sound_dialogue: humanLines,
  sound_walk: SoundEnum.ZhengChangzou,
  sound_run: SoundEnum.PaoBuzou,
  sound_crawl: Sound.crawl,
  sound_walkOnGrass: Sound.grass,
  sound_fall: Sound.fall,
  // ms for getting up from the knees.
  moreActionEffectData: { rescureActionEffectData: { endActionTime: 300 }, openCofferActionEffectData: { endActionTime: 300 } },
}
const ghostBody = { width: 60, height: 124, collision: 14, needFoot: 0, normalEffectId: DRIFT, sound_dialogue: ghostLines, bgRes: 'ghost' }

/**
 * The body is spread after `drawn`, and humans get their own id as `bgRes` while ghosts share one.
 */
function figure(skin: Skin): Skin {
  return {
    ...drawn(skin),
    ...(isGhost(skin.id) ? ghostBody : { ...humanBody, bgRes: String(skin.id) }),
    bigBgRes: 'BgTown',
    dynamic: 1,
    actionId: 1,
    shadowEffectId: SHADOW,
  }
}

/** A disguise leaves no footprints, and is lit like the things around it. */
const disguise = (skin: Skin): Skin => ({ ...drawn(skin), width: 60, height: 114, collision: 10, needFoot: 0, actionId: 2, shaderName: '2dShadow' })

/** The items of a skin: 20000 + the skin's id stands for the skin, 30000 + its id is the portrait. */
const withItems = (skin: Skin): Skin => ({ ...skin, itemId: 20_000 + skin.id, avatarItemId: 30_000 + skin.id })

/**
 * Items come after `figure` and leave its fields alone: skin 10102 gets items 30102 and 40102. The
 * disguises 11911 to 11914 fall to role 119, like the hider's own skin 11901, because the last two
 * digits are cut off.
 */
export default sample('skin', [...owned.map(figure).map(withItems), figure(first(11901, '躲藏者')), ...disguises.map(disguise)], {
  humanAction: (skin) => [skin.actionId],
  effect: (skin) => [skin.shadowEffectId, skin.normalEffectId],
  music: (skin) => [skin.sound_walk, skin.sound_run, skin.sound_crawl, skin.sound_walkOnGrass, skin.sound_fall],
  role: (skin) => [skin.roleID],
  shop: (skin) => [skin.shopId],
  item: (skin) => [skin.itemId, skin.avatarItemId],
})
