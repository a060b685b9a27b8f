#include "blur.glsl"

vec4 shade() {
  return blurAlong(vec2(0., 1.));
}
