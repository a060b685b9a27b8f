import { afterAll, afterEach, beforeAll, describe, expect, it, onTestFinished, vi } from 'vitest'
import type { OnlineClient } from '#app/testing'
import { enterLobby } from '#app/testing'
import { CallBackVo } from '#common/CallBackVo'
import { BundleDefine, CustomizeType, GameModeID, RoleType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { writeTable } from '#content/tables/writeTable'
import { LoadMgr } from '#framework/load/LoadMgr'
import { assets } from '#platform/engine/assets/assets'
import { JsonAsset } from '#platform/engine/assets/JsonAsset'
import { TiledMapAsset } from '#platform/engine/assets/TiledMapAsset'
import { audio } from '#platform/engine/audio'
import { timers } from '#platform/engine/time'
import { SkeletonAsset } from '#platform/skeleton/SkeletonAsset'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { Match } from '#server/battle/Match'
import { planOf } from '#server/battle/seating'
import { BattlePreloadMgr } from '#services/preload/BattlePreloadMgr'
import { PreloadLists } from '#services/preload/run/PreloadLists'
import { PreloadPlan } from '#services/preload/run/PreloadPlan'
import type { BattleSnapshot } from '#services/preload/run/snapshot'
import { SoundMgr } from '#services/sound/SoundMgr'
import { ConfigInit } from '#tables/ConfigInit'
import { ItemConfig } from '#tables/readers/ItemConfig'
import type { TableName, TableRow } from '#tables/tableColumns'
import { tableColumns } from '#tables/tableColumns'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'

let client: OnlineClient
const preloader = BattlePreloadMgr.getInstance()
const ghost = { userID: 'ghost', card: {}, camp: 2, roleId: 301, isBot: true }
const sample = new Match(planOf({ mode: 2, battleType: 3 }, [ghost], 1, 1)).snapshot() as BattleSnapshot

function load(battle = sample, listener = (_percent: number) => {}): number[] {
  const seen: number[] = []
  preloader.load(
    battle,
    new CallBackVo((percent) => {
      seen.push(percent)
      listener(percent)
    }),
  )
  return seen
}

async function loadToEnd(battle = sample): Promise<void> {
  const seen = load(battle)
  await client.tester.until(() => seen.includes(100))
  await client.tester.wait(11_000)
  expect(seen.indexOf(100)).toBe(seen.length - 1)
  expect(seen).toEqual([...seen].sort((a, b) => a - b))
}

function fill<Name extends TableName>(table: Name, rows: Partial<TableRow<Name>>[]): void {
  ConfigInit.inst.getParser(table)?.(writeTable(table, tableColumns[table], rows))
}

beforeAll(async () => {
  client = await enterLobby()
  vi.spyOn(console, 'error').mockImplementation(() => {})
})

afterEach(() => {
  preloader.destory()
  expect(client.errors).toEqual([])
})

afterAll(() => client.close())

describe('a run', () => {
  it('loads map, skins and effects, reports 100 once, and releases the map afterwards', async () => {
    const stopAll = vi.spyOn(SoundMgr.instance, 'stopAll')
    await loadToEnd()
    const bundle = assets.getBundle('map')!
    const map = bundle.get('town/map', TiledMapAsset)!
    const [base] = map.getObjectGroups()[0].objects
    expect([map.getTileSize().width * map.getMapSize().width, base.name, base.props.mapOffsetX, base.props.toString]).toEqual([
      base.width,
      'base',
      0,
      undefined,
    ])
    // The middle of the well, and the street 60 pixels from its edge.
    const grid = bundle.get('town/mapSDF', JsonAsset)?.json as number[][]
    expect([grid.length, grid[36][36], grid[36][33]]).toEqual([73, -59, 60])
    expect(FuiPackage.create<FuiComponent>('town', 'map')?.children.map(({ name }) => name)).toEqual([
      'base_zero',
      'back',
      'grass',
      'wall',
      'front_grass_hiding',
    ])
    expect(FuiPackage.has('townIcon', 'uiSkin')).toBe(true)
    expect(assets.getBundle('effect')?.get('coffer_earth_ske', SkeletonAsset)).not.toBeNull()
    expect(assets.getBundle('effect')?.get('halo_water_46_ske', SkeletonAsset)).not.toBeNull()
    expect(preloader.getPreAnalysisDataList()).toContainEqual({
      effectId: 0,
      bundle: 'db',
      path: 'skin30101',
      armatureName: 'Armature',
      classTypeName: 'RoleAniSkin',
    })
    expect([stopAll.mock.calls.length, LoadMgr.asyncLoadMode]).toEqual([1, false])

    preloader.destory()
    expect([map.isValid, FuiPackage.has('town'), LoadMgr.asyncLoadMode]).toEqual([false, false, true])
    expect(['map', 'statusIcon', 'shaders', 'db', 'effect'].filter(assets.getBundle)).toEqual(['shaders', 'db', 'effect'])
  })

  it('reports 100 once although files, the map and rows are missing', async () => {
    const broken = vi.spyOn(client.ports.assets, 'readImage').mockRejectedValue(new Error('gone'))
    onTestFinished(() => broken.mockRestore())
    await loadToEnd()
    expect(broken).toHaveBeenCalled()
    await loadToEnd({ mode: 77, battleType: 3, mapId: 99, heroList: [{ roleId: 9, skinId: 9 }], boxList: [{ cid: 99 }], sceneList: [{ id: 99 }] })
  })

  it('whose code cannot be loaded tells whoever has asked, and offers to restart the game', async () => {
    vi.doMock('#services/preload/run/PreloadRun', () => {
      throw new Error('no network')
    })
    onTestFinished(() => void vi.doUnmock('#services/preload/run/PreloadRun'))
    const failed = vi.fn()
    preloader.load(sample, new CallBackVo(), failed)
    await client.tester.reads('部分内容加载失败')
    expect(failed).toHaveBeenCalledOnce()
    await client.tester.tap('AlertManager/cancelBtn')
    expect(client.errors.splice(0)).toHaveLength(1)
  })

  it('keeps its callback against a second caller', async () => {
    const [first, second] = [load(), load()]
    await client.tester.until(() => first.includes(100))
    expect(second).toEqual([])
  })

  it('that is stopped leaves the pictures that the lobby shows', async () => {
    const item = ImageLoaderCom.create()
    item.loadBundle(BundleDefine.ITEM_ICON, ItemConfig.inst.getTypeData(801)!.icon)
    await client.tester.until(() => item.curTexture !== null)
    const seen = load(sample, () => preloader.stopload())
    await client.tester.until(() => seen.length > 0)
    expect(item.curTexture?.isValid).toBe(true)
    item.dispose()
  })

  it.each([-1, 1, 30])('that is stopped at %i reports nothing more, and does not disturb the next', async (at) => {
    // Asked at once: the index of a bundle that is on its way still arrives.
    const stop = vi.fn(() => {
      preloader.stopload()
      return assets.getBundle('map')
    })
    const stopped = load(sample, (percent) => {
      if (percent >= at) stop()
    })
    if (at < 0) stop()
    else await client.tester.until(() => stopped.some((percent) => percent >= at))
    const said = at < 0 ? [] : [...stopped]
    expect(stop).toHaveLastReturnedWith(null)
    await loadToEnd()
    expect([stopped, FuiPackage.has('town')]).toEqual([said, true])
  })
})

// From here on the tables are the tests' own.
describe('the plan', () => {
  const me = () => GlobalValue.userInfo.userID
  const skeleton = (url: string) => ({ bundleName: 'effect', url, armature: 'Armature' })

  function plan(battle: Partial<BattleSnapshot>): Record<'dirs' | 'resources' | 'variants', string[]> {
    const lists = new PreloadLists()
    new PreloadPlan({ mode: GameModeID.free, battleType: 3, mapId: 1, ...battle }, lists).build()
    const names = (entries: { bundle: string; path: string }[]) => entries.map(({ bundle, path }) => `${bundle}:${path}`)
    return { dirs: names(lists.dirs), resources: names(lists.resources), variants: names(lists.variants) }
  }

  it('follows rows to the rows that they name, through circles, and takes everything once', () => {
    fill('role', [
      { id: 1, skinList: [10101], skills: [5], misc: { callRoleList: [2] } },
      { id: 2, skinList: [10201], misc: { callRoleList: [1] } },
    ])
    fill('skill', [{ id: 5, effects: [6], startClientScripts: [{ name: 'a', param: { effect_list: [3, 404], soundId: 8 } }, { name: 'b' }] }])
    fill('skill_item_effect', [{ id: 6, clientEffectId: 3, applyEffects: [6], applyArg: { statuses: [7] } }])
    fill('status', [{ id: 7, icon: 'slow', startEffect: 5, applyArg: { effectStatusList: { TRANSFIGURATION: { skinIds: [10301] } } } }])
    fill('effect', [
      { id: 3, ...skeleton('a'), nextId: 4 },
      { id: 4, ...skeleton('folder/'), nextId: 3 },
      { id: 5, particleID: 9 },
    ])
    fill('particleEffect', [{ id: 9, bundleName: 'sparks', url: 'dust' }])
    fill('music', [{ id: '8', url: 'step' }])
    const { dirs, resources } = plan({ mapId: 99, heroList: [{ roleId: 1, skinId: 10102 }] })
    expect(dirs.filter((dir) => dir.startsWith('db'))).toEqual(['db:skin10102', 'db:skin10201', 'db:skin10301'])
    expect(resources.filter((one) => !/^(skinImg|itemIcon)/.test(one))).toEqual([
      'effect:a_ske',
      'effect:a_tex',
      'music:step',
      'sparks:dust',
      'statusIcon:slow',
    ])
  })

  const hints = ['NewPlayerSpecRuleUI', 'KnowFiveColor', 'BronzeTip', 'battleItemUse:Lamp', 'BattlegroundGuide', 'warning', 'alarm', 'rule', 'guidemapGhost']
  it.each<[string, Partial<BattleSnapshot>, RoleType, object, string[]]>([
    ['a new human', {}, RoleType.HUMAN, {}, ['NewPlayerSpecRuleUI', 'BronzeTip', 'battleItemUse:Lamp', 'warning', 'alarm', 'rule']],
    ['a new ghost', {}, RoleType.GHOST, { humanGameCnt: 1 }, ['NewPlayerSpecRuleUI', 'KnowFiveColor', 'BronzeTip', 'rule']],
    ['an old hand', {}, RoleType.GHOST, { humanNomalCnt: 3, humanGameCnt: 4, ghostGameCnt: 4, ghostStar: 31 }, []],
    ['a spectator', {}, RoleType.OTHER, {}, []],
    ["the ghost's tutorial", { battleType: 5 }, RoleType.GHOST, {}, ['BronzeTip', 'guidemapGhost']],
    ['a first battleground', { battleType: 8, mode: GameModeID.battleground }, RoleType.HUMAN, {}, ['NewPlayerSpecRuleUI', 'BattlegroundGuide', 'rule']],
  ])('has the hints for %s', (name, battle, roleType, numbers, expected) => {
    fill('map', [{ mapId: 1, dir: 'town', mapIcon: 'townIcon', packName: 'townIcon', battlePlug: ['KnowFiveColor'], misc: { itemUse1: [1] } }])
    fill('item', [{ id: 1, misc: { battleItemUsePkgName: 'Lamp' } }])
    fill('instance', [{ id: 1, mode: GameModeID.free, type: 3, battlePlug: ['KnowFiveColor'] }])
    fill('skillHint', [
      { id: 1, roleId: 301, url: 'warning', modes: [GameModeID.free] },
      { id: 2, roleId: 302, url: 'alarm', modes: [GameModeID.free] },
    ])
    fill('newPlayerSpecRule', [{ id: 1, url: { img: 'rule' }, conditionArgs: { cnt: 3 } }])
    GlobalValue.userInfo.modeData = {}
    GlobalValue.userInfo.updateModeData({ mode: GameModeID.free, updateData: numbers })
    GlobalValue.isAudience = name === 'a spectator'
    // Servers may send empty entries, and ids as numbers.
    const userList = [
      null,
      { userID: Number(me()), camp: 1, roleType },
      { userID: 'other', camp: 2, roleId: 301 },
      { userID: 'third', camp: 2, useRoleInfo: { roleId: 302 } },
    ]
    const { dirs, resources } = plan({ userList, ...battle })
    expect(hints.filter((hint) => [...dirs, ...resources].some((one) => one.endsWith(hint) || one.startsWith(hint)))).toEqual(expected)
  })

  it('takes the honor tip that a player has chosen, or that of his side', () => {
    fill('honorTip', [
      { id: 7, resId: 'Chosen' },
      { id: 8, resId: 'Ghost', roleType: RoleType.GHOST, default: 1 },
    ])
    const userList = [7, 1].map((tip) => ({ userID: `${tip}`, camp: 2, roleType: RoleType.GHOST, useCustomize: { [CustomizeType.honorTip]: tip } }))
    expect(plan({ userList }).dirs).toEqual(expect.arrayContaining(['honorTipUi:HonorTipChosen', 'honorTipUi:HonorTipGhost']))
  })

  /** "coffer_" + suffix are the sample's effects. */
  function customized(): BattleSnapshot {
    const suffixes = ['metal', 'wood', 'water', 'fire', 'earth']
    fill('effect', [{ id: 1, ...skeleton('coffer_'), preloadMapList: [0] }])
    fill(
      'effectSuffix',
      suffixes.map((suffix, i) => ({ id: i + 1, customizeType: CustomizeType.moveFx, customizeId: i + 1, suffix })),
    )
    const userList = [1, 2, 2, 3, 4, 5].map((id, i) => ({ userID: i === 0 ? me() : `u${i}`, camp: 1, useCustomize: { [CustomizeType.moveFx]: id } }))
    return { mode: 2, battleType: 3, userList, heroList: userList.map(({ userID }) => ({ userID, roleId: 1, skinId: 10101 })) }
  }

  it("loads the player's own variants first, and gives those of the others ten seconds", async () => {
    const battle = customized()
    const { resources, variants } = plan(battle)
    expect(resources).toContain('effect:coffer_metal_tex')
    expect(variants.filter((one) => one.endsWith('_ske'))).toEqual(['wood', 'water', 'fire', 'earth'].map((name) => `effect:coffer_${name}_ske`))

    const { loadMany } = assets
    let slowBatches = 0
    const slow = vi.spyOn(assets, 'loadMany').mockImplementation((requests, progress, done) => {
      const isVariants = /coffer_(?:wood|earth)/.test(JSON.stringify(requests))
      if (isVariants) slowBatches++
      timers.once(() => loadMany(requests, progress, done), isVariants ? 10_500 : 0)
    })
    onTestFinished(() => slow.mockRestore())
    await loadToEnd(battle)
    expect(slowBatches).toBe(1)
  })

  it('has phones play their sounds once in silence, a dozen at a time', async () => {
    const clips = assets.getBundle('music')!.list('').slice(0, 15)
    fill(
      'music',
      clips.map(({ path }, i) => ({ id: `${i + 1}`, url: path, prePlay: i === 0 ? 0 : 1, preLoadData: { comm: 1 } })),
    )
    client.ports.facts.isNative = true
    onTestFinished(() => {
      client.ports.facts.isNative = false
    })
    const times: number[] = []
    const play = vi.spyOn(audio, 'play').mockImplementation(() => times.push(client.ports.clock.now()))
    await loadToEnd()
    expect(play.mock.calls.map(([, loop, volume]) => [loop, volume])).toEqual(Array(14).fill([false, 0]))
    expect(times[12] - times[0]).toBeGreaterThanOrEqual(200)
  })
})
