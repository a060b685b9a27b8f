// For things above all lamps, which always have the colour of the environment.
vec4 shade() {
  return texture(picture, vUv) * vColor * vec4(environmentColor.rgb, 1.);
}
