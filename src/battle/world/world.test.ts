import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import type { TestBattle } from '#app/battles/testing'
import { enterBattle } from '#app/battles/testing'
import type { Contact } from '#battle/comps/Contacts'
import { CombatApi } from '#battle/context/CombatApi'
import { registerScripts } from '#battle/context/ScriptDefine'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EntityType } from '#battle/define/EntityType'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { ghostOf, othersOf } from '#battle/link/testing'
import { BaseScript } from '#battle/scripts/BaseScript'
import type { Creator } from '#battle/world/Creator'
import { effectRow, statusRow } from '#battle/world/testing'
import { BattleTime } from '#common/BattleTime'
import { RoleType } from '#common/define/Enums'
import { StatusDefine } from '#common/define/StatusDefine'
import { GlobalValue } from '#common/GlobalValue'
import { SoundMgr } from '#services/sound/SoundMgr'
import { MusicConfig } from '#tables/readers/MusicConfig'

let battle: TestBattle
let creator: Creator
let events: string[] = []

const shown = (id: number) => creator.getEntityList().filter((entity) => entity.effectComp?.typeData.id === id).length

class Probe extends BaseScript<{ tag: string; once?: boolean; ends?: boolean; removes?: boolean }> {
  override OnInitData(...args: Parameters<BaseScript<Probe['m_pParam']>['OnInitData']>): boolean {
    super.OnInitData(...args)
    events.push(`init ${this.m_pParam.tag}`)
    return this.m_pParam.once ?? false
  }

  override update(): boolean {
    if (this.m_pParam.removes) this.removeEntity()
    return this.m_pParam.ends ?? false
  }

  override destory(): void {
    events.push(`end ${this.m_pParam.tag}`)
    super.destory()
  }
}
registerScripts({ Probe, OtherProbe: Probe })

beforeEach(async () => {
  battle = await enterBattle({ quiet: true })
  creator = CombatApi.creator
  events = []
})

afterEach(async () => {
  vi.restoreAllMocks()
  await battle.leave()
})

it('the own hero has controls and camera, and takes them back when it is made anew', () => {
  const entry = battle.match.snapshot().heroList.find(({ uid }) => String(uid) === battle.hero.key)!
  expect([CombatApi.controlEntity, CombatApi.viewEntity].map((entity) => entity === battle.hero)).toEqual([true, true])
  creator.removeEntityByGroup(entry.uid)
  expect(CombatApi.viewEntity).toBeNull()
  const anew = creator.createRole(entry)
  expect([CombatApi.controlEntity, CombatApi.viewEntity, creator.createRole(entry)].map((entity) => entity === anew)).toEqual([true, true, true])
})

it('heroes in newer skins and roles than the tables have appear as what is known of their kind', () => {
  const entries = battle.match.snapshot().heroList
  const shown = [RoleType.HUMAN, RoleType.GHOST].map((type) => {
    const entry = entries.find(({ roleType }) => roleType === type)!
    creator.removeEntityByGroup(entry.uid)
    const dressed = creator.createRole({ ...entry, skinId: 999_999 })!.attributeComp
    creator.removeEntityByGroup(entry.uid)
    const played = creator.createRole({ ...entry, roleId: 9999, skinId: 999_999 })!.attributeComp
    return [
      dressed.roleTypeData.id === entry.roleId,
      dressed.roleSkinTypeData.roleID === entry.roleId,
      played.roleTypeData.type,
      played.roleSkinTypeData.roleID > 0,
    ]
  })
  expect(shown).toEqual([
    [true, true, RoleType.HUMAN, true],
    [true, true, RoleType.GHOST, true],
  ])
})

describe('scripts', () => {
  it('end once: at the attaching, by their update, when replaced, or with their entity', async () => {
    vi.spyOn(console, 'warn').mockImplementation((text) => events.push(text))
    const entity = creator.createEffect(effectRow({ loop: -1, scripts: [{ name: 'Probe', param: { tag: 'once', once: true } }] }))!
    const scripts = entity.scriptComp!
    scripts.addScript({ name: 'Probe', param: { tag: 'old', removes: true } })
    await battle.frames(1)
    scripts.addScript({ name: 'OtherProbe', param: { tag: 'other' } })
    scripts.addScript({ name: 'Probe', param: { tag: 'new', removes: true, ends: true } })
    expect(() => scripts.addScript({ name: 'nobody' })).toThrow('添加了一个不存在的脚本名字:nobody')
    const { key } = entity
    await battle.frames(1)
    expect(events).toEqual(['init once', 'end once', 'init old', 'init other', '脚本不允许重复！！Probe', 'end old', 'init new', 'end new', 'end other'])
    expect(creator.getEntity(key)).toBeUndefined()
  })
})

describe('effects', () => {
  it('wait for their delay, take their companion along and leave their successor, seen or not', async () => {
    const [synId, nextId] = [effectRow({ loop: -1 }), effectRow({ loop: -1 })]
    const id = effectRow({ delay: 200, loop: 1, posType: 0, synId, nextId })
    creator.createEffect(id, { posX: -5000, posY: -5000 })
    const counts = () => [id, synId, nextId].map(shown)
    await battle.wait(100)
    expect(counts()).toEqual([1, 0, 0])
    await battle.wait(200)
    expect(counts()).toEqual([1, 1, 0])
    await battle.wait(1200)
    expect(counts()).toEqual([0, 0, 1])
    expect(() => creator.createEffect(799_999)).toThrow('没找到ID为 799999 的特效配置!')
    expect(creator.createEffect(effectRow({ showType: 2 }))).toBeUndefined()
  })

  it('without a source are for the side and the player that their record names', () => {
    const isMade = (showType: number, record: object) => creator.createEffect(effectRow({ showType }), record) !== undefined
    const [own, other] = [battle.hero, ghostOf(battle)].map(({ camp, ownerBattleUserId }) => ({ camp, ownerBattleUserId }))
    const [OWNER, SAME_SIDE, OTHER_SIDE] = [1, 4, 5]
    expect([OWNER, SAME_SIDE, OTHER_SIDE].map((type) => [isMade(type, own), isMade(type, other)])).toEqual([
      [true, false],
      [true, false],
      [false, true],
    ])
  })

  it('of other players are heard only if they are in sight, unless their row says otherwise', async () => {
    const played = vi.spyOn(SoundMgr.instance, 'playEffect')
    const { x, y } = battle.hero.positionComp
    const heard = async (source: CoreEntity, isSeen: boolean, row: object = {}) => {
      played.mockClear()
      const entity = creator.createEffect(effectRow({ posType: 0, ...row }), { source, posX: x, posY: y })!
      if (!isSeen) entity.visibleComp.visibleBool.flag('wall')
      await battle.frames(3)
      return played.mock.calls.filter(([id]) => id === entity.effectComp?.typeData.startSound).length
    }
    const [other] = othersOf(battle)
    expect([await heard(other, true), await heard(other, false), await heard(battle.hero, false)]).toEqual([1, 0, 1])
    expect(await heard(other, false, { misc: { soundCheckVisible: 0 } })).toBe(1)
    expect(await heard(other, true, { viewRadius: 0, leftPos: [-50, -50], viewWidth: 100, viewHeight: 100 })).toBe(1)
    // An effect that follows copies its target's visibility, but not before its delay is over.
    await battle.place({ x, y }, other.ownerBattleUserId)
    other.visibleComp.addShowInScene(battle.userID, 'test')
    expect(await heard(other, true, { posType: 1, delay: 40 })).toBe(1)
  })

  it('have endless sounds for one side, which end when the player follows somebody of the other, and begin again', async () => {
    const startSound = MusicConfig.inst.dicList.find(({ loopNum }) => loopNum <= 0)!.id
    const id = effectRow({ loop: -1, posType: 0, startSound, misc: { soundPlayType: 3, soundCheckVisible: 0 } })
    const { effectComp } = creator.createEffect(id, { source: battle.hero })!
    const heard: boolean[] = []
    for (const viewer of [battle.hero, ghostOf(battle), battle.hero]) {
      CombatApi.viewEntity = viewer
      creator.reviewEffects()
      await battle.frames(3)
      heard.push(effectComp?.startAudioItem !== null)
    }
    expect(heard).toEqual([true, false, true])
  })

  it('are shown to a spectator as soon as he follows somebody who may see them, if they last', () => {
    GlobalValue.isAudience = true
    const isMade = (row: object) => creator.createEffect(effectRow({ showType: 2, ...row })) !== undefined
    expect([{ loop: -1, removeTime: 4000 }, { loop: 1 }, { loop: 9 }].map(isMade)).toEqual([false, false, true])
    const mark = creator.createEffect(effectRow({ showType: 2, loop: -1, posType: 0 }))!
    const spark = creator.createEffect(effectRow({ showType: 0, posType: 0 }), { source: mark })!
    GlobalValue.isAudience = false
    const areShown = () => [mark, spark].map(({ visibleComp }) => visibleComp.visibleBool.value)
    const before = areShown()
    CombatApi.viewEntity = ghostOf(battle)
    creator.reviewEffects()
    expect([before, areShown()]).toEqual([
      [false, false],
      [true, true],
    ])
  })

  it('stay in their loop, and play their ending when they are removed', async () => {
    const id = effectRow({ loop: 1, misc: { loopData: [100, 300] } })
    const entity = creator.createEffect(id, { source: battle.hero })
    await battle.wait(1500)
    creator.removeEntity(entity)
    await battle.wait(200)
    expect(shown(id)).toBe(1)
    await battle.wait(800)
    expect(shown(id)).toBe(0)
  })

  it('are drawn on a walking target without lag, and go with it', async () => {
    const target = creator.createEffect(effectRow({ loop: -1, posType: 0 }), { source: battle.hero })!
    const id = effectRow({ loop: -1, posType: 1 })
    const follower = creator.createEffect(id, { source: target, offsetX: 5, offsetY: 30 })!
    await battle.frames(1)
    target.positionComp.x += 100
    await battle.frames(1)
    const [at, drawn] = [target.displayComp.content, follower.displayComp.content]
    expect(at.x).toBeLessThan(target.positionComp.x)
    expect([drawn.x - at.x, drawn.y - at.y]).toEqual([expect.closeTo(5), expect.closeTo(-30)])
    creator.removeEntity(target)
    await battle.frames(1)
    expect(shown(id)).toBe(0)
  })
})

describe('statuses', () => {
  it('start again when added again, and take effect and scripts along at their end', async () => {
    const [startEffect, breakEffect] = [effectRow({ loop: -1 }), effectRow({ loop: -1 })]
    const id = statusRow({ startEffect, breakEffect, clientScriptList: [{ name: 'Probe', param: { tag: 's' } }] })
    const { statusComp: statuses } = battle.hero
    for (let i = 0; i < 2; i++) {
      statuses.addStatus(id)
      await battle.frames(1)
    }
    expect([shown(startEffect), events]).toEqual([1, ['init s', 'end s', 'init s']])
    statuses.removeStatus(id)
    await battle.frames(1)
    expect([shown(startEffect), shown(breakEffect), events.length]).toEqual([0, 1, 4])
  })

  it('keep a rule until the last one that names it ends; the client ends its own in time', async () => {
    const clientRule = [StatusDefine.STATUS_TYPE_NO_MOVE, StatusDefine.STATUS_TYPE_NO_USE_SKILL]
    const [short, long] = [100, 900].map((keepTime) => statusRow({ clientRule, keepTime, misc: { isClient: true } }))
    const { statusComp: statuses, roleMoveComp: move, skillComp: skills } = battle.hero
    const state = () => [statuses.statusList.filter(({ id }) => id >= short).length, move.moveTypeBoo.value, [...skills.skillDic.values()][0].isForbided.value]
    statuses.addStatus(short)
    statuses.addStatus(long)
    await battle.wait(600)
    expect(state()).toEqual([1, false, true])
    await battle.wait(800)
    expect(state()).toEqual([0, true, false])
  })
})

it('contacts begin, last and end, for each owner of a handler until that one leaves', async () => {
  const { collisionComp: collision, positionComp: at } = battle.hero
  const [first, second] = [new Set<string>(), new Set<string>()]
  const handlers = (['collide', 'remain', 'leave'] as const).map((kind) => {
    function handler(this: Set<string>, contacts: Contact[]): void {
      if (contacts.length > 0) this.add(kind)
    }
    for (const owner of [first, second]) collision.addCollideEventListener(kind, CombatDefine.EVENT_USER_ITEM_POINT, handler, owner)
    return handler
  })
  const item: CoreEntity = creator.createItem({ uid: 9001, cid: 802, pos: { x: at.x + 70, y: at.y } })!
  await battle.frames(2)
  expect(item.displayComp?.isLight).toBe(true)
  collision.removeCollideEventListener('leave', CombatDefine.EVENT_USER_ITEM_POINT, handlers[2], first)
  item.positionComp!.x += 20
  await battle.frames(1)
  expect([[...first], [...second], item.displayComp?.isLight]).toEqual([['collide', 'remain'], ['collide', 'remain', 'leave'], false])
})

it('in some battles items and boxes are there only while the player is a human', async () => {
  const { battleProxy } = CombatApi
  const { pos } = battle.seat.hero
  const things = [creator.createItem({ uid: 9001, cid: 802, pos })!, creator.getEntitysByType(EntityType.ItemBox)[0]]
  things[1].positionComp?.jumpTo(pos.x, pos.y)
  const areThere = async (ghostItemType: number, roleType: RoleType) => {
    battleProxy.instanceTypeData = Object.create(battleProxy.instanceTypeData, { ghostItemType: { value: ghostItemType } })
    battle.hero.roleType = roleType
    await battle.frames(3)
    return things.flatMap(({ visibleComp, collisionComp }) => [visibleComp?.visible, collisionComp?.enable])
  }
  const [yes, no] = [true, false].map((is) => [is, is, is, is])
  expect([await areThere(1, RoleType.GHOST), await areThere(1, RoleType.HUMAN), await areThere(2, RoleType.GHOST)]).toEqual([no, yes, yes])
})

it('a coffer fills by battle time, counts no stage beyond its last, and takes its obstacle along when it moves, also when it is full', async () => {
  const [coffer] = creator.getEntitysByType(EntityType.CofferBox)
  const box = coffer.boxComp!
  box.addOpenUserID(7)
  box.speed = 10
  await battle.wait(2000)
  expect(box.progress).toBeCloseTo(20, -0.5)

  const { x, y } = coffer.positionComp!
  box.changePox = { x: 1000, y: 960 }
  await battle.until(() => !box.changePox, 5000)
  expect([CombatApi.meshMap.isReachableCirc(x, y, 3, 3), CombatApi.meshMap.isReachableCirc(1000, 960, 3, 3)]).toEqual([true, false])

  box.openCount = 3
  const fullAt = BattleTime.inst.passedTime
  await battle.frames(2)
  box.openCount = 4
  expect([box.openCount, box.allOpenTime]).toEqual([3, fullAt])

  await battle.place({ x: 1000, y: 1030 })
  await battle.until(() => coffer.displayComp?.content.curretnAnimationName === 'openAll', 5000)
  box.changePox = { x, y }
  await battle.until(() => !box.changePox, 5000)
})
