#include "blur.glsl"

vec4 shade() {
  return blurAlong(vec2(1., 0.));
}
