/**
 * The library builds code that uploads uniforms, which pages with a strict policy forbid. This does the same for what we draw with; its own replacement, for
 * everything that it can draw, would be a download of several times the size.
 */
import type { Shader, UniformData, WebGLRenderer } from 'pixi.js'
import { AbstractRenderer, GlShaderSystem, GlUniformGroupSystem, UboSystem, UniformGroup } from 'pixi.js'

type Locations = Record<string, { location: WebGLUniformLocation } | undefined>
type Upload = (gl: WebGL2RenderingContext, location: WebGLUniformLocation, value: never) => void

/** By type. Numbers come alone or as a list, and the others as a list. */
const UPLOADS: Record<string, Upload> = {
  f32: (gl, location, value: number | number[]) => (typeof value === 'number' ? gl.uniform1f(location, value) : gl.uniform1fv(location, value)),
  i32: (gl, location, value: number | number[]) => (typeof value === 'number' ? gl.uniform1i(location, value) : gl.uniform1iv(location, value)),
  'vec2<f32>': (gl, location, value) => gl.uniform2fv(location, value),
  'vec3<f32>': (gl, location, value) => gl.uniform3fv(location, value),
  'vec4<f32>': (gl, location, value) => gl.uniform4fv(location, value),
  'mat3x3<f32>': (gl, location, value: { toArray(transpose: boolean): Float32Array }) => gl.uniformMatrix3fv(location, false, value.toArray(true)),
}

function syncUniforms({ uniformStructures }: { uniformStructures: Record<string, UniformData> }, known: Locations) {
  const uploads = Object.entries(uniformStructures).flatMap(([name, { type }]) => (known[name] ? [{ name, upload: UPLOADS[type] }] : []))
  return (locations: Locations, values: Record<string, never>, { gl }: WebGLRenderer) => {
    for (const { name, upload } of uploads) upload(gl as WebGL2RenderingContext, locations[name]!.location, values[name])
  }
}

/** Textures are bound by the batchers. */
function syncShader({ shader: system }: WebGLRenderer, { groups }: Shader): void {
  for (const { resources } of Object.values(groups)) {
    for (const resource of Object.values(resources)) if (resource instanceof UniformGroup) system.updateUniformGroup(resource)
  }
}

Object.assign(AbstractRenderer.prototype, { _unsafeEvalCheck() {} })
Object.assign(UboSystem.prototype, { _systemCheck() {} })
Object.assign(GlUniformGroupSystem.prototype, { _generateUniformsSync: syncUniforms })
Object.assign(GlShaderSystem.prototype, { _generateShaderSync: () => syncShader })
