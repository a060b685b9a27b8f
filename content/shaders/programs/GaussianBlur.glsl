// Blurs in both directions in one pass, so over a shorter distance. Each sample lies between four pixels.
#include "blur.glsl"

vec4 shade() {
  vec4 sum = vec4(0.);
  float weights = 0.;
  for (float y = -8.5; y < 9.; y += 2.) {
    for (float x = -8.5; x < 9.; x += 2.) {
      float weight = bell(length(vec2(x, y)), 4.);
      sum += weight * texture(picture, vUv + vec2(x, y) / size);
      weights += weight;
    }
  }
  return sum / weights * vColor;
}
