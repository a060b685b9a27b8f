/*
 * Checks the server clock, the date helpers, the buy button's wait and the battle clock against a
 * clock that moves only when a test advances it. The process runs in Berlin time while the servers
 * count in UTC+8, so a mix-up of device and server calendar shows in the results. The app is
 * booted once with headless ports, and the tests share the singletons behind it. Each server test
 * after the first therefore sends its own server time before it reads one.
 */
import { afterEach, beforeAll, describe, expect, it, vi } from 'vitest'
import { BattleTime } from '#common/BattleTime'
import { DateUtil } from '#common/DateUtil'
import { DAY_MS } from '#common/durations'
import { GlobalValue } from '#common/GlobalValue'
import { ServerTime } from '#common/ServerTime'
import { isMarkedToday, markToday } from '#common/serverDays'
import { UserInfo } from '#models/vo/UserInfo'
import { app } from '#platform/engine/App'
import { registerScene } from '#platform/engine/scenes'
import { headlessPorts } from '#platform/headless/index'
import { CommConfig } from '#tables/readers/CommConfig'
import { RmbPurchase } from '#widgets/features/shop/RmbPurchase'

// A zone with summer time, far from the servers' own.
const zone = process.env.TZ
// Berlin is at UTC+1 in winter and UTC+2 in summer, so local dates in the tests below can meet
// days of 23 and 25 hours.
process.env.TZ = 'Europe/Berlin'

registerScene('empty', () => {})
const ports = headlessPorts({ startDate: Date.UTC(2024, 0, 4, 12) })
/**
 * 15:30 UTC is 23:30 in UTC+8, half an hour before the servers' day ends.
 */
const serverNow = Date.UTC(2024, 0, 4, 15, 30)

beforeAll(() => {
  app.boot(ports, 'empty')
  // Vitest runs a function returned from beforeAll once all tests of the file are done.
  return () => {
    process.env.TZ = zone
  }
})

describe('the server clock', () => {
  it('uses the local clock until a server has sent its time', () => {
    // Depends on running first: the tests below call init on the same instance, and from then on
    // the server's time counts.
    expect(ServerTime.instance.getTimeStamp()).toBe(ports.clock.wall())
  })

  it('gives the true time for time stamps and UTC+8 for calendars', () => {
    ServerTime.instance.init(serverNow)
    ports.clock.advance(2500)
    expect(ServerTime.instance.getTimeStamp()).toBe(serverNow + 2500)
    // 23:30:00 plus 2500 ms is shown as 23:30:02, because the pattern has no place for the
    // fraction.
    expect(DateUtil.millisecondsToDate(ServerTime.instance.getServerDateValue(), 'yyyy/MM/dd hh:mm:ss')).toBe('2024/01/04 23:30:02')
  })

  it("a mark for today ends at the servers' midnight", () => {
    GlobalValue.userInfo = new UserInfo()
    ServerTime.instance.init(serverNow)
    expect(isMarkedToday('asked')).toBe(false)
    markToday('asked')
    // 23:59 for the servers, and one more minute makes it midnight there. In Berlin it is then
    // only 17:00, so a mark tied to the device's date would still hold.
    ports.clock.advance(29 * 60_000)
    expect(isMarkedToday('asked')).toBe(true)
    ports.clock.advance(60_000)
    expect(isMarkedToday('asked')).toBe(false)
  })

  it('stays right when the device changes to summer time, and in the hours before', () => {
    // The shifted date can lie on the other side of the clock change than the true moment. At
    // 23:00Z on 27 March Berlin is still at UTC+1, but 07:00 on 28 March is already summer time;
    // an offset taken from the true moment would give 8.
    const hours = (date: string) => {
      ServerTime.instance.init(Date.parse(date))
      return ServerTime.instance.getServerDate().getHours()
    }
    expect(['2027-03-27T23:00Z', '2027-03-28T04:00Z', '2027-10-30T22:00Z', '2027-10-31T04:00Z'].map(hours)).toEqual([7, 12, 6, 12])
  })

  it('days until a date of a table follow the servers’ calendar, and seconds until a time stamp the true time', () => {
    ServerTime.instance.init(serverNow)
    // Only 30 minutes are left until 5 January, yet it counts as one day, because calendar days
    // are compared. An hour of today that has passed gives 0.
    expect(DateUtil.getDaysLeftByMilisecond(DateUtil.configToMillisecond('2024~1~5'))).toBe(1)
    expect(DateUtil.getDaysLeftByMilisecond(DateUtil.configToMillisecond('2024~1~4~1'))).toBe(0)
    expect(DateUtil.secondsLeft(serverNow / 1000 + 90)).toBe(90)
    // Days until a time stamp are rounded up, so one second over a day makes 2; a past stamp gives
    // 0.
    expect([90, 86_401, -5].map((seconds) => DateUtil.daysLeft(serverNow / 1000 + seconds))).toEqual([1, 2, 0])
  })
})

it('a button works again after the device’s clock was set back by a day', () => {
  vi.spyOn(CommConfig.inst, 'buyCD', 'get').mockReturnValue(3)
  const purchase = new RmbPurchase({} as never)
  const tap = () => purchase.acceptTap()
  // The spy still calls through while the argument is evaluated, so this is the real time plus a
  // day, frozen until the restore.
  const ahead = vi.spyOn(ports.clock, 'wall').mockReturnValue(ports.clock.wall() + DAY_MS)
  expect([tap(), tap()]).toEqual([true, false])
  ahead.mockRestore()
  // A wait measured from the wall time of the first tap would now last about another day.
  ports.clock.advance(3000)
  expect(tap()).toBe(true)
})

describe('dates', () => {
  // Fields that are too large carry over: month 13 is January of the next year, and hour 25 is
  // 01:00 on the next day. Year 99 must not become 1999, as the Date constructor would make it.
  it.each([
    ['2024~2~29', '2024-02-29 00:00:00.0'],
    ['2024~2~30', '2024-03-01 00:00:00.0'],
    ['2024~1~5~9~30', '2024-01-05 09:30:00.0'],
    ['2024~13~1~25', '2025-01-02 01:00:00.0'],
    ['99~1~1', '0099-01-01 00:00:00.0'],
  ])('of tables: %s', (text, expected) => {
    const date = DateUtil.configToDate(text)
    expect(String(date.getFullYear()).padStart(4, '0') + DateUtil.millisecondsToDate(date.getTime(), '-MM-dd hh:mm:ss.S')).toBe(expected)
  })

  it.each(['', '2024~x~1', '2024'])('a broken text of a table compares false with everything: "%s"', (text) => {
    expect(DateUtil.configToMillisecond(text)).toBeNaN()
    expect(DateUtil.getDaysDiffByMilisecond(0, DateUtil.configToMillisecond(text))).toBeNaN()
  })

  // The date is a Sunday. Only the first run of E is replaced, so the second one in "E EE" stays
  // as text.
  it.each([
    ['yyyy年M月d日 h:mm', '2024年3月3日 7:05'],
    ['yy/MM/dd H', '24/03/03 7'],
    ['E EE', '日 EE'],
    ['EE', '周日'],
    ['EEEE q', '星期日 1'],
  ])('in the pattern %s', (pattern, expected) => {
    expect(DateUtil.millisecondsToDate(new Date(2024, 2, 3, 7, 5).getTime(), pattern)).toBe(expected)
  })

  it('differ by whole days, also when a day has only 23 hours', () => {
    const evening = new Date(2024, 0, 4, 23, 59)
    const morning = new Date(2024, 0, 5, 0, 1)
    // Two minutes apart, but across midnight: 1 by the calendar, 0 when false asks for full days
    // that have passed.
    expect([DateUtil.getDaysDiff(evening, morning), DateUtil.getDaysDiff(evening, morning, false)]).toEqual([1, 0])
    expect(DateUtil.getDaysDiff(morning, evening)).toBe(-1)
    // Berlin's 31 March 2024 has 23 hours from midnight to midnight, which would be 0 days if
    // divided by 24 hours and rounded down.
    expect(DateUtil.getDaysDiff(new Date(2024, 2, 31, 12), new Date(2024, 3, 1, 12))).toBe(1)
  })
})

// The second argument limits the number of fields, and larger units are dropped, not carried: 3725
// s with 2 fields is 02:05, not 62:05. Negative times count as 0.
it.each([
  [[3725], '1:02:05'],
  [[3725, 3, 1], '01:02:05'],
  [[59.9], '00:59'],
  [[3725, 2], '02:05'],
  [[65, 1], '05'],
  [[-3], '00:00'],
] as const)('clock text of %j', (args, expected) => {
  expect(DateUtil.formatTime(...(args as [number]))).toBe(expected)
})

it('describes how long ago something was', () => {
  // Units are rounded down, so 86,399 s is still 23 hours, and anything below one second is shown
  // as 1.
  const texts = [-2, 0, 59, 90, 3600, 86_399, 90_000].map((seconds) => DateUtil.beforeTime(seconds))
  expect(texts).toEqual(['1秒前', '1秒前', '59秒前', '1分钟前', '1小时前', '23小时前', '1天前'])
})

describe('the battle clock', () => {
  afterEach(() => BattleTime.inst.dispose())

  it('counts frames of 34 ms and begins anew with each battle', () => {
    // 100 frames of 34 ms are 3400 ms, the same as the distance of the second time stamp from the
    // start.
    BattleTime.inst.frameID = 100
    BattleTime.inst.setBattleStartTime(1_000_000)
    expect([BattleTime.inst.passedTime, BattleTime.inst.changeToBattleTime(1_003_400)]).toEqual([3400, 3400])
    BattleTime.inst.dispose()
    expect(BattleTime.inst.frameID).toBe(0)
  })
})
