// Grass that swings out and back. Anchor and offset are measured in the frame, not in its page, so that neighbours on the page don't come into view.
#include "light.glsl"

vec4 shade() {
  mat2 frameToPage = mat2(dFdx(vUv), dFdy(vUv)) * inverse(mat2(dFdx(vCorner), dFdy(vCorner)));
  float aboveRoots = smoothstep(0., 0.5 * abs(frameToPage[1].y) + 1e-6, maxUvY - vUv.y);
  float looseness = aboveRoots * (0.4 + distance(vCorner, swingAncor));
  vec2 shift = -uv_offset * sin(progress * 3.14159) * looseness;
  vec2 within = step(abs(vCorner + shift - 0.5), vec2(0.5001));
  vec4 color = texture(picture, progress > 0. ? vUv + frameToPage * shift : vUv);
  return bathedIn(color * vColor, lightAt(vCanvas).rgb) * (progress > 0. ? within.x * within.y : 1.);
}
