// Light and dark stay, the hue is that of `mainColor`, as far as its alpha says.
vec4 shade() {
  vec4 color = texture(picture, vUv) * vColor;
  float brightness = max(color.r, max(color.g, color.b));
  return vec4(mix(color.rgb, brightness * mainColor.rgb, mainColor.a), color.a);
}
