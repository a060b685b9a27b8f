import { availableParallelism } from 'node:os'
import { resolve } from 'node:path'
import { Worker } from 'node:worker_threads'
import { withFonts } from './cutFonts'
import type { Bitmap } from './image'

const drawn = new Map<string, Promise<Bitmap>>()

/** Draws a picture once, however many packages show it. */
export function rasterise(svg: string, density: number): Promise<Bitmap> {
  const key = `${density} ${svg}`
  let bitmap = drawn.get(key)
  if (!bitmap) {
    bitmap = draw(svg, density)
    drawn.set(key, bitmap)
  }
  return bitmap
}

async function draw(svg: string, density: number): Promise<Bitmap> {
  const drawing = svg.includes('<text') ? await withFonts(svg) : { svg, fontFiles: [] }
  return askDrawer({ ...drawing, density })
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

function askDrawer(drawing: Task['drawing']): Promise<Bitmap> {
  return new Promise((resolve, reject) => {
    waiting.push({ drawing, resolve, reject })
    handOut()
  })
}

function handOut(): void {
  while (waiting.length > 0) {
    const drawer = idle.pop() ?? startDrawer()
    if (!drawer) return
    const { drawing, resolve, reject } = waiting.shift() as Task
    // Only a thread that is at work keeps the process alive.
    drawer.ref()
    drawer.removeAllListeners()
    drawer.once('error', (error) => {
      started--
      reject(error)
      handOut()
    })
    drawer.once('message', (bitmap: Bitmap) => {
      drawer.unref()
      idle.push(drawer)
      resolve(bitmap)
      handOut()
    })
    drawer.postMessage(drawing)
  }
}

/** Gives the threads and all pictures back: a development server goes on for hours. */
export async function endDrawing(): Promise<void> {
  drawn.clear()
  await Promise.all(idle.splice(0).map((drawer) => drawer.terminate()))
  started = 0
}

function startDrawer(): Worker | undefined {
  if (started >= availableParallelism()) return undefined
  started++
  return new Worker(resolve('content/build/drawer.mjs'))
}
