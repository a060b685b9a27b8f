import { availableParallelism } from 'node:os'
import { resolve } from 'node:path'
import { Worker } from 'node:worker_threads'
import { withFonts } from './cutFonts'
import type { Bitmap } from './image'

const bitmaps = new Map<string, Promise<Bitmap>>()

/** Draws a picture. Packages that show the same picture share the result. */
export function rasterise(svg: string, density: number): Promise<Bitmap> {
  const key = `${density} ${svg}`
  let bitmap = bitmaps.get(key)
  if (!bitmap) {
    bitmap = draw(svg, density)
    bitmaps.set(key, bitmap)
  }
  return bitmap
}

async function draw(svg: string, density: number): Promise<Bitmap> {
  const drawing = svg.includes('<text') ? await withFonts(svg) : { svg, fontFiles: [] }
  return drawInThread({ ...drawing, density })
}

// --- threads that draw

interface Task {
  drawing: { svg: string; density: number; fontFiles: string[] }
  resolve(bitmap: Bitmap): void
  reject(error: Error): void
}

const waiting: Task[] = []
const idle: Worker[] = []
let started = 0

function drawInThread(drawing: Task['drawing']): Promise<Bitmap> {
  return new Promise((resolve, reject) => {
    waiting.push({ drawing, resolve, reject })
    assignTasks()
  })
}

function assignTasks(): void {
  while (waiting.length > 0) {
    const drawer = idle.pop() ?? startThread()
    if (!drawer) return
    const { drawing, resolve, reject } = waiting.shift() as Task
    // Only a thread that is drawing keeps the process alive.
    drawer.ref()
    drawer.removeAllListeners()
    drawer.once('error', (error) => {
      started--
      reject(error)
      assignTasks()
    })
    drawer.once('message', (bitmap: Bitmap) => {
      drawer.unref()
      idle.push(drawer)
      resolve(bitmap)
      assignTasks()
    })
    drawer.postMessage(drawing)
  }
}

/** Ends the threads and frees all pictures, because a development server runs for hours. */
export async function stopThreads(): Promise<void> {
  bitmaps.clear()
  await Promise.all(idle.splice(0).map((drawer) => drawer.terminate()))
  started = 0
}

function startThread(): Worker | undefined {
  if (started >= availableParallelism()) return undefined
  started++
  return new Worker(resolve('content/build/drawer.mjs'))
}
