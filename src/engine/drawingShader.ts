import { GlProgram, getBatchSamplersUniformGroup, Shader, UniformGroup } from 'pixi.js'
import { colorPrograms, FIRST_COLOR_PROGRAM, MAX_COLOR_PROGRAMS } from './ColorProgram'
import { GLYPH_PROGRAM } from './Drawing'

const FACTORS_PER_MATRIX = 9

const VERTEX = `#version 300 es
in vec2 aPosition;
in vec2 aUV;
in vec4 aColor;
in vec2 aTextureIdAndRound;

uniform mat3 uProjectionMatrix;
uniform mat3 uWorldTransformMatrix;
uniform vec2 uResolution;

out vec2 vUV;
out vec4 vColor;
flat out int vTexture;
flat out int vProgram;

void main() {
  // See "packMode": the lowest bit says whether to round to pixels, the others are the program.
  int mode = int(aTextureIdAndRound.x);
  vTexture = int(aTextureIdAndRound.y);
  vProgram = mode >> 1;
  vUV = aUV;
  vColor = vec4(aColor.rgb * aColor.a, aColor.a);
  vec2 place = (uProjectionMatrix * uWorldTransformMatrix * vec3(aPosition, 1.0)).xy;
  if ((mode & 1) == 1) {
    // 0.52 instead of 0.5: if the edges of a letter lie in the middle of pixels, all corners are rounded the same way.
    vec2 pixel = floor((place * 0.5 + 0.5) * uResolution + 0.52);
    place = pixel / uResolution * 2.0 - 1.0;
  }
  gl_Position = vec4(place, 0.0, 1.0);
}`

const makeFragment = (textures: number) => `#version 300 es
precision highp float;
in vec2 vUV;
in vec4 vColor;
flat in int vTexture;
flat in int vProgram;

uniform sampler2D uTextures[${textures}];
uniform mat3 uColorPrograms[${MAX_COLOR_PROGRAMS}];

out vec4 finalColor;

vec4 readTexture() {
  switch (vTexture) {
${Array.from({ length: textures }, (_, i) => `    case ${i}: return texture(uTextures[${i}], vUV);`).join('\n')}
  }
  return vec4(0.0);
}

void main() {
  vec4 color = readTexture();
  if (vProgram == ${GLYPH_PROGRAM}) color = vec4(color.r);
  if (vProgram >= ${FIRST_COLOR_PROGRAM}) color.rgb = color.rgb * uColorPrograms[vProgram - ${FIRST_COLOR_PROGRAM}];
  finalColor = color * vColor;
}`

let shader: Shader | null = null
let programsInShader = -1

/** All drawings share one shader. A new colour program needs a new shader, since the matrices are sent only once. */
export function getDrawingShader(textures: number) {
  if (shader && programsInShader === colorPrograms.length) return shader
  programsInShader = colorPrograms.length
  shader = makeShader(textures)
  return shader
}

function makeShader(textures: number) {
  const matrices = new Float32Array(MAX_COLOR_PROGRAMS * FACTORS_PER_MATRIX)
  for (const [i, program] of colorPrograms.entries()) matrices.set(program.matrix, i * FACTORS_PER_MATRIX)
  return new Shader({
    glProgram: GlProgram.from({ name: 'drawing', vertex: VERTEX, fragment: makeFragment(textures) }),
    resources: {
      batchSamplers: getBatchSamplersUniformGroup(textures),
      colorPrograms: new UniformGroup(
        { uColorPrograms: { value: matrices, type: 'mat3x3<f32>', size: MAX_COLOR_PROGRAMS } },
        { isStatic: true },
      ),
    },
  })
}
