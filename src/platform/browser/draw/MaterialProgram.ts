/*
 * Turns a material's recipe into a shader, and sets the values of one material at a time before
 * drawing. The constructor makes a uniform and a GLSL declaration of each property, and the two
 * stage functions put these around the recipe's own source. Materials can share a program, because
 * `use` writes all their numbers and textures anew each time.
 */
import type { UniformData, WebGLRenderer } from 'pixi.js'
import { GlProgram, Texture as PixiTexture, Shader, UniformGroup } from 'pixi.js'
import { pixiTexture } from '#platform/browser/draw/textures'
import type { MaterialRecipe } from '#platform/engine/render/Material'
import { Material } from '#platform/engine/render/Material'
import type { Texture } from '#platform/engine/render/Texture'
import { PICTURE_VERTEX, VERTEX_FORMATS } from '#platform/engine/render/vertex'

const HEAD = '#version 300 es\nprecision highp float;\n'

/** The program of a material with one choice of its switches. The recipe's properties are declared for it. */
export class MaterialProgram {
  readonly shader: Shader
  private readonly uniforms: UniformGroup
  /**
   * `first` is the recipe's value, used as long as a material has none of its own.
   */
  private readonly numbers: { name: string; first: Float32Array }[] = []
  /** The textures' units follow that of the picture. */
  private readonly textures: string[] = []

  constructor(recipe: MaterialRecipe, source: string, switchedOn: string[]) {
    const uniforms: Record<string, UniformData> = { uTime: { type: 'f32', value: 0 } }
    const declarations = switchedOn.map((name) => `#define ${name}`)
    for (const [name, value] of Object.entries(recipe.properties ?? {})) {
      if (value === 'texture') {
        // `push` returns the new length, so the first texture gets unit 1 and unit 0 stays with
        // the picture. `use` binds by the same count.
        uniforms[name] = { type: 'i32', value: this.textures.push(name) }
        declarations.push(`uniform sampler2D ${name};`)
        continue
      }
      const first = Float32Array.from([value].flat())
      // Up to four numbers make one float or vector; more make an array of vec4. Three numbers
      // become a vec3, eight a vec4[2]. A longer list therefore needs a multiple of four.
      const width = Math.min(4, first.length)
      const size = first.length / width
      this.numbers.push({ name, first })
      uniforms[name] = width === 1 ? { type: 'f32', value } : { type: `vec${width as 2 | 3 | 4}<f32>`, value: first, size }
      declarations.push(`uniform ${glslType(width)} ${name}${size > 1 ? `[${size}]` : ''};`)
    }
    this.uniforms = new UniformGroup(uniforms)
    const glProgram = new GlProgram({ name: recipe.fragment, vertex: vertexStage(recipe), fragment: fragmentStage(recipe, declarations, source) })
    this.shader = new Shader({ glProgram, resources: {} })
  }

  /** The library uploads the uniforms of a batch's program only on its first use. */
  use(renderer: WebGLRenderer, material: Material): void {
    const { uniforms } = this.uniforms
    uniforms.uTime = Material.time
    for (const { name, first } of this.numbers) {
      const numbers = (material.engValue(name) as Float32Array | null) ?? first
      // A single number is declared as a plain float, so it is taken out of its array.
      uniforms[name] = numbers.length === 1 ? numbers[0] : numbers
    }
    // The program has to be bound first, because uniforms go to the program in use. `true` keeps
    // the library from syncing the shader's resources, which are empty; the uniform group is
    // uploaded by hand in the next line.
    renderer.shader.bind(this.shader, true)
    renderer.shader.updateUniformGroup(this.uniforms)
    for (let i = 0; i < this.textures.length; i++) {
      const texture = material.engValue(this.textures[i]) as Texture | null
      // A missing or invalid texture is replaced by plain white, so the unit doesn't keep what an
      // earlier material has bound.
      renderer.texture.bind(texture?.isValid ? pixiTexture(texture) : PixiTexture.WHITE, i + 1)
    }
  }
}

function glslType(width: number): string {
  return width === 1 ? 'float' : `vec${width}`
}

/** A line for each attribute that the recipe's vertices have beyond a plain picture's. */
function forOwn({ vertex }: MaterialRecipe, line: (name: string, type: string) => string): string {
  const own = VERTEX_FORMATS[vertex].slice(PICTURE_VERTEX.length)
  return own.map(({ name, count }) => line(name, glslType(count))).join('\n')
}

/**
 * The library counts pixels from the top, on the canvas and in textures alike. Without "centroid", a pixel on the edge
 * of a tile reads beyond the tile's picture, and a map seen from afar shows seams.
 */
function vertexStage(recipe: MaterialRecipe): string {
  // `vCorner` follows from the vertex's number and repeats every four: 0 to 3 give (0,1), (1,1),
  // (0,0) and (1,0). `vCanvas` counts from the bottom: with a height of 600, a pixel at 100 gets
  // 500. The colour is multiplied by its alpha here.
  return `${HEAD}
    uniform mat3 uProjectionMatrix, uWorldTransformMatrix;
    uniform vec4 uWorldColorAlpha;
    uniform vec2 uResolution;
    in vec2 aPosition;
    in vec2 aUV;
    in vec4 aColor;
    in vec2 aTextureIdAndRound;
    centroid out vec2 vUv, vCorner;
    out vec2 vCanvas;
    out vec4 vColor;
    out float vFlags;
    ${forOwn(recipe, (name, type) => `in ${type} a_${name};\nout ${type} ${name};`)}
    void main() {
      vec3 pixel = uWorldTransformMatrix * vec3(aPosition, 1.);
      gl_Position = vec4((uProjectionMatrix * pixel).xy, 0., 1.);
      vCanvas = vec2(pixel.x, uResolution.y - pixel.y);
      vCorner = vec2(gl_VertexID & 1, 1 - (gl_VertexID >> 1 & 1));
      vUv = aUV;
      vColor = vec4(aColor.rgb * aColor.a, aColor.a) * uWorldColorAlpha;
      vFlags = aTextureIdAndRound.x;
      ${forOwn(recipe, (name) => `${name} = a_${name};`)}
    }`
}

function fragmentStage(recipe: MaterialRecipe, declarations: string[], source: string): string {
  // The switches and properties must stand before the source that uses them, and the source has to
  // define `shade()`. The flags turn the result gray if their second bit is set, as in 2 or 3 but
  // not in 1 or 4.
  return `${HEAD}
    uniform sampler2D picture;
    uniform vec2 uResolution;
    uniform float uTime;
    centroid in vec2 vUv, vCorner;
    in vec2 vCanvas;
    in vec4 vColor;
    in float vFlags;
    out vec4 finalColor;
    ${forOwn(recipe, (name, type) => `in ${type} ${name};`)}
    ${declarations.join('\n')}
    vec4 readTarget(sampler2D target, vec2 fromBottomLeft) {
      return texture(target, vec2(fromBottomLeft.x, 1. - fromBottomLeft.y));
    }
    ${source}
    void main() {
      finalColor = shade();
      if (mod(vFlags, 4.) > 1.5) finalColor.rgb = vec3(dot(finalColor.rgb, vec3(0.3, 0.59, 0.11)));
    }`
}
