/** Threads for what would hold up the main one: drawing pictures and cutting fonts. */
import { availableParallelism } from 'node:os'
import { resolve } from 'node:path'
import { Worker } from 'node:worker_threads'
import type { Bitmap, Size } from './image'

/** Where a picture is drawn on a page, in pixels. */
export interface Place extends Size {
  x: number
  y: number
  /** Pixels around it that repeat its edge. */
  border: number
}

interface Drawing {
  kind: 'draw'
  svg: string
  density: number
  fontFiles: string[]
  page: Bitmap
  place: Place
}

interface Cut {
  kind: 'cut'
  from: string
  to: string
  characters: string
  targetFormat: 'woff2' | 'sfnt'
}

type Job = Drawing | Cut

interface Task {
  job: Job
  done(): void
  fail(error: Error): void
}

/** Jobs that a thread is given at a time, so that it isn't idle while the main one is busy. */
const JOBS_AT_ONCE = 4

/** Milliseconds after which threads without work end, because a development server, which draws films, runs for hours. */
const PATIENCE = 200

const threads: Worker[] = []
/** Those that can take another job. One that can take two stands here twice. */
const free: Worker[] = []
const waiting: Task[] = []
const running = new Map<number, Task>()
let lastId = 0
let ending: NodeJS.Timeout | undefined

export function runInThread(job: Job): Promise<void> {
  if (threads.length === 0) startThreads()
  return new Promise((done, fail) => {
    waiting.push({ job, done, fail })
    assignTasks()
  })
}

function startThreads(): void {
  for (let i = 0; i < availableParallelism(); i++) {
    const thread = new Worker(resolve('content/build/thread.mjs'), { execArgv: [] })
    thread.on('message', ({ id, error }: { id: number; error?: Error }) => {
      const task = running.get(id) as Task
      running.delete(id)
      free.push(thread)
      assignTasks()
      clearTimeout(ending)
      ending = setTimeout(endThreads, PATIENCE)
      if (error) task.fail(error)
      else task.done()
    })
    threads.push(thread)
  }
  for (let i = 0; i < JOBS_AT_ONCE; i++) free.push(...threads)
}

function assignTasks(): void {
  while (waiting.length > 0 && free.length > 0) {
    const task = waiting.shift() as Task
    running.set(++lastId, task)
    free.shift()?.postMessage({ id: lastId, ...task.job })
  }
}

function endThreads(): void {
  if (running.size > 0) return
  free.length = 0
  for (const thread of threads.splice(0)) thread.terminate()
}
