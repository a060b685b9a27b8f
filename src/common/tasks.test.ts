/*
 * Checks the two schedulers of the client: `TaskQueueHelper`, which runs numbered groups one after
 * another, and `WorkFlow`, which starts tasks when those they depend on are finished. Most tests
 * push names and progress into one `log`, so a single comparison covers both what was called and
 * in which order. Tasks are finished by hand or within their own start, as both have to work.
 */
import { afterEach, describe, expect, it, vi } from 'vitest'
import { Log, LogLevel } from '#common/Log'
import { TaskQueueHelper } from '#common/TaskQueueHelper'
import { WorkFlow } from '#common/WorkFlow'
import { app } from '#platform/engine/App'
import { registerScene } from '#platform/engine/scenes'
import { headlessPorts } from '#platform/headless/index'

registerScene('empty', () => {})
app.boot(headlessPorts(), 'empty')

afterEach(() => {
  vi.restoreAllMocks()
  Log.LOGGING_LEVEL = LogLevel.OFF
})

describe('a task queue', () => {
  it('runs group after group and reports progress by weight', () => {
    const log: (string | number)[] = []
    const queue = new TaskQueueHelper(
      () => log.push('done'),
      (progress) => log.push(progress),
    )
    // Added first but run last: groups go by number, so 9 comes before 10, which a comparison as
    // text would turn round.
    queue.addTask(() => log.push('C'), 10, 'C', 1)
    queue.addTask(() => log.push('A'), 9, 'A', 1)
    queue.addTask(() => log.push('B'), 9, 'B', 3)
    queue.start()
    // The weights add up to 5. Half of B is 1.5 / 5 = 0.3, A then makes it 2.5 / 5 = 0.5, and the
    // whole of B 4 / 5 = 0.8.
    queue.setProgress('B', 0.5)
    queue.finishTask('A')
    // Finishing a task a second time neither counts its weight again nor reports progress.
    queue.finishTask('A')
    queue.finishTask('B')
    queue.finishTask('C')
    queue.finishTask('C')
    expect(log).toEqual(['A', 'B', 0.3, 0.5, 0.8, 'C', 1, 'done'])
  })

  it('tasks that finish at once are followed by the next ones at once, and an empty queue completes at once', () => {
    const log: string[] = []
    const queue = new TaskQueueHelper(() => log.push('done'))
    for (const [flag, group] of [
      ['a', 1],
      ['b', 1],
      ['c', 2],
    ] as const) {
      queue.addTask(
        () => {
          log.push(flag)
          queue.finishTask(flag)
        },
        group,
        flag,
        1,
      )
    }
    // Done before its turn, it is called all the same.
    queue.finishTask('b')
    queue.start()
    new TaskQueueHelper(() => log.push('empty')).start()
    expect(log).toEqual(['a', 'b', 'c', 'done', 'empty'])
  })

  it('a disposed queue stops, and of two tasks with the same name the first is kept', () => {
    const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
    const log: string[] = []
    const queue = new TaskQueueHelper(() => log.push('done'))
    // Disposing happens while the first group is being started, so b is not called although it
    // belongs to the same group, and finishing a later doesn't complete the queue.
    queue.addTask(() => queue.dispose(), 1, 'a', 1)
    queue.addTask(() => log.push('twice'), 1, 'a', 1)
    queue.addTask(() => log.push('b'), 1, 'b', 1)
    queue.start()
    queue.finishTask('a')
    expect([log, warn.mock.calls.length]).toEqual([[], 1])
  })
})

describe('a workflow', () => {
  // Each task is a list of name, tasks it depends on, tasks to run again, and weight. A listener
  // is called when its task starts, so `log` holds starts, not ends.
  function flow(...tasks: Parameters<WorkFlow['addTask']>[]): { work: WorkFlow; log: unknown[] } {
    // Workflows are registered by name, and creating one under a taken name gives null, so the one
    // of the preceding test has to go first.
    WorkFlow.removeWorkFlow('test')
    const work = WorkFlow.createWorkFlow('test')!
    const log: unknown[] = []
    for (const task of tasks) {
      work.addTask(...task)
      work.addTaskListener(task[0], () => log.push(task[0]))
    }
    work.addTaskListener(WorkFlow.COMPLETE, () => log.push('complete'))
    return { work, log }
  }

  it('finishing a task starts the tasks that depend on it', () => {
    const { work, log } = flow(['B', ['A'], null, 0.2], ['C', ['A'], null, 0.3], ['A', null, null, 0.5])
    const progress: number[] = []
    work.addProgressevent((value: number) => progress.push(value))
    work.start()
    // Has no effect, as A isn't finished: B appears in the log once, after A.
    work.doTask('B')
    work.updateProgress('A', 0.5)
    for (const name of ['A', 'B', 'C']) work.finish(name)
    expect(log).toEqual(['A', 'B', 'C', 'complete'])
    // Half of A's 0.5 is 0.25; finishing A, B and C gives 0.5, 0.7 and 1. The second 1 comes with
    // completion.
    expect(progress).toEqual([0.25, 0.5, 0.7, 1, 1])
  })

  it('a task can require finished tasks to run again', () => {
    const { work, log } = flow(['load'], ['show', ['load'], ['load', 'gone']])
    work.start()
    work.finish('load')
    work.finish('show')
    // load has started a second time while show still counts as finished, so finishing load again
    // completes the flow without another show. The unknown name 'gone' is passed over.
    expect([log, work.isFinish('show')]).toEqual([['load', 'show', 'load'], true])
    work.finish('load')
    expect(log).toEqual(['load', 'show', 'load', 'complete'])
  })

  it('completes once when tasks finish within their own start', () => {
    const { work, log } = flow(['A'], ['B'], ['C', ['A', 'B']])
    // These listeners come after the logging ones, so a name is logged before its task finishes
    // and sets off the next.
    for (const name of ['A', 'B', 'C']) work.addTaskListener(name, () => work.finish(name))
    work.start()
    expect(log).toEqual(['A', 'B', 'C', 'complete'])
  })

  it('completes at once when no task can start, and warns about weights above 1', () => {
    const stuck = flow(['A', ['B']], ['B', ['A']])
    stuck.work.start()
    // A and B wait for each other, so nothing is left that could start.
    expect(stuck.log).toEqual(['complete'])
    const heavy = flow(['A', null, null, 0.5], ['B', null, null, 0.6])
    expect(() => heavy.work.start()).toThrow('任务进度总值超过1')
    // Both tasks had started before the sum of 1.1 was refused, and completion wasn't reported.
    expect(heavy.log).toEqual(['A', 'B'])
  })

  it('two workflows can’t have the same name', () => {
    const { work } = flow()
    Log.LOGGING_LEVEL = LogLevel.ERROR
    const error = vi.spyOn(console, 'error').mockImplementation(() => {})
    expect([WorkFlow.createWorkFlow('test'), WorkFlow.getWorkFlow('test') === work, error.mock.calls.length]).toEqual([null, true, 1])
  })
})
