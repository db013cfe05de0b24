import { getUrlParameter } from '../util/url-parameters';

/**
 * The steps that the car's shader programs are composed of. All light comes from cube maps: the scene has no
 * lamps. A cube's texel holds its colour, and in its alpha a multiplier from 1 (opaque) to 256.
 */

/** Reads a cube map; `readCube` blends four texels, since blending before decoding would be wrong. */
const readCubes = /* glsl */ `
  vec3 readTexel(samplerCube cube, vec3 direction) {
    vec4 texel = textureCube(cube, direction);
    #ifdef USE_FAKE_HDRI
      texel.rgb *= (1.0 - texel.a) * 255.0 + 1.0;
    #endif
    return texel.rgb;
  }

  vec3 readCube(samplerCube cube, vec3 direction) {
    float size = float(textureSize(cube, 0).x);
    vec3 extent = abs(direction);
    float major = max(extent.x, max(extent.y, extent.z));
    vec3 onFace = direction / major;
    vec3 place = (onFace * 0.5 + 0.5) * size - 0.5;
    vec3 share = fract(place);
    vec3 corner = (floor(place) + 0.5) * 2.0 / size - 1.0;
    vec3 across;
    vec3 along;
    if (extent.x == major) {
      corner.x = onFace.x;
      across = vec3(0.0, 1.0, 0.0);
      along = vec3(0.0, 0.0, 1.0);
    } else if (extent.y == major) {
      corner.y = onFace.y;
      across = vec3(1.0, 0.0, 0.0);
      along = vec3(0.0, 0.0, 1.0);
    } else {
      corner.z = onFace.z;
      across = vec3(1.0, 0.0, 0.0);
      along = vec3(0.0, 1.0, 0.0);
    }
    vec3 right = across * 2.0 / size;
    vec3 up = along * 2.0 / size;
    float shareAcross = dot(share, across);
    return mix(
      mix(readTexel(cube, corner), readTexel(cube, corner + right), shareAcross),
      mix(readTexel(cube, corner + up), readTexel(cube, corner + right + up), shareAcross),
      dot(share, along)
    );
  }
`;

/**
 * The reflection in the top coat. A bent edge mirrors a whole room within a pixel, and thin lights in it would break
 * into dots: there a pixel looks several times along the way that its rays spread. Bright looks count less, since one
 * light must not outshine the rest.
 */
const readCoat = /* glsl */ `
  const int COAT_LOOKS = 8;

  vec3 readCoat(vec3 direction) {
    vec3 flip = vec3(topCoatFlipEnvMap, 1.0, 1.0);
    vec3 across = dFdx(direction);
    vec3 down = dFdy(direction);
    vec3 spread = dot(across, across) > dot(down, down) ? across : down;
    float texel = 2.0 / float(textureSize(topCoatEnvMap, 0).x);
    if (dot(spread, spread) < texel * texel) return readCube(topCoatEnvMap, flip * direction);
    vec3 sum = vec3(0.0);
    float weights = 0.0;
    for (int i = 0; i < COAT_LOOKS; i++) {
      float share = (float(i) + 0.5) / float(COAT_LOOKS) - 0.5;
      vec3 look = readCube(topCoatEnvMap, flip * (direction + share * spread));
      float weight = 1.0 / (1.0 + max(look.r, max(look.g, look.b)));
      sum += weight * look;
      weights += weight;
    }
    return sum / weights;
  }
`;

/** Flakes and roughness: reflections are looked up a little beside their place. */
const simplexNoise = /* glsl */ `
  #ifdef USE_NOISE
    vec3 mod289(vec3 x) { return x - floor(x * 0.00346020761246) * 289.0; }
    vec4 mod289(vec4 x) { return x - floor(x * 0.00346020761246) * 289.0; }
    vec4 permute(vec4 x) { return mod289((x * 34.0 + 1.0) * x); }

    float simplexNoise(vec3 v) {
      vec3 cell = floor(v + dot(v, vec3(1.0 / 3.0)));
      vec3 x0 = v - cell + dot(cell, vec3(1.0 / 6.0));
      vec3 g = step(x0.yzx, x0.xyz);
      vec3 l = 1.0 - g;
      vec3 i1 = min(g, l.zxy);
      vec3 i2 = max(g, l.zxy);
      vec3 x1 = x0 - i1 + 1.0 / 6.0;
      vec3 x2 = x0 - i2 + 1.0 / 3.0;
      vec3 x3 = x0 - 0.5;
      cell = mod289(cell);
      vec4 hash = permute(permute(permute(
        cell.z + vec4(0.0, i1.z, i2.z, 1.0)) +
        cell.y + vec4(0.0, i1.y, i2.y, 1.0)) +
        cell.x + vec4(0.0, i1.x, i2.x, 1.0));
      vec4 j = hash - 49.0 * floor(hash / 49.0);
      vec4 column = floor(j / 7.0);
      vec4 row = floor(j - 7.0 * column);
      vec4 x = column * (2.0 / 7.0) + 0.5 / 7.0 - 1.0;
      vec4 y = row * (2.0 / 7.0) + 0.5 / 7.0 - 1.0;
      vec4 h = 1.0 - abs(x) - abs(y);
      vec4 b0 = vec4(x.xy, y.xy);
      vec4 b1 = vec4(x.zw, y.zw);
      vec4 s0 = floor(b0) * 2.0 + 1.0;
      vec4 s1 = floor(b1) * 2.0 + 1.0;
      vec4 sh = -step(h, vec4(0.0));
      vec4 a0 = b0.xzyw + s0.xzyw * sh.xxyy;
      vec4 a1 = b1.xzyw + s1.xzyw * sh.zzww;
      vec3 p0 = vec3(a0.xy, h.x);
      vec3 p1 = vec3(a0.zw, h.y);
      vec3 p2 = vec3(a1.xy, h.z);
      vec3 p3 = vec3(a1.zw, h.w);
      vec4 r = 1.79284291400159 - 0.85373472095314 * vec4(dot(p0, p0), dot(p1, p1), dot(p2, p2), dot(p3, p3));
      vec4 m = max(0.6 - vec4(dot(x0, x0), dot(x1, x1), dot(x2, x2), dot(x3, x3)), 0.0);
      m *= m;
      return 42.0 * dot(m * m, vec4(dot(p0 * r.x, x0), dot(p1 * r.y, x1), dot(p2 * r.z, x2), dot(p3 * r.w, x3)));
    }

    vec3 wobble(vec3 place, float scale, float strength) {
      return vec3(simplexNoise(place * scale), simplexNoise(place * scale + 300.0), 0.0) * strength;
    }
  #endif
`;

/** The vertex stage of every program. Meshes without colours count as white. */
export const vertexShader = /* glsl */ `
  varying vec3 vNormal;
  varying vec3 vWorldPosition;
  varying vec3 vColor;
  varying vec2 vUv;
  varying vec4 vFresnel;
  uniform float fresnelPower;
  uniform float fresnelMin;
  uniform float fresnelRange;
  #ifdef USE_DECALSMASK
    attribute float decalsMask;
    attribute float decalsProjector;
    varying float vDecalsMask;
    varying float vDecalsProjector;
    uniform float fresnelPower2;
    uniform float fresnelMin2;
    uniform float fresnelRange2;
  #endif
  #ifdef USE_WAVE
    uniform float time;
    uniform float timeSpeed;
  #endif

  void main() {
    vec3 place = position;
    #ifdef USE_WAVE
      place += normal * (3.0 * sin(time * timeSpeed + 0.1 * place.x + 0.1 * place.y) + 3.0);
    #endif
    vWorldPosition = (modelMatrix * vec4(position, 1.0)).xyz;
    vNormal = normalize(normalMatrix * normal);
    vUv = uv;
    vColor = vec3(1.0);
    #ifdef USE_COLOR
      vColor = color;
    #endif
    vFresnel = vec4(0.0);
    #ifdef USE_FRESNEL
      vec3 toEye = normalize(cameraPosition - vWorldPosition);
      float grazing = 1.0 - abs(dot(normalize(mat3(modelMatrix) * normal), toEye));
      vFresnel.x = pow(grazing, fresnelPower) * fresnelRange + fresnelMin;
      #ifdef USE_DECALSMASK
        vFresnel.y = pow(grazing, fresnelPower2) * fresnelRange2 + fresnelMin2;
      #endif
      #ifdef USE_FRESNEL_INVERSE
        vFresnel.zw = 1.0 - clamp(vFresnel.xy, 0.0, 1.0);
      #endif
    #endif
    #ifdef USE_DECALSMASK
      vDecalsMask = decalsMask;
      vDecalsProjector = decalsProjector;
    #endif
    gl_Position = projectionMatrix * modelViewMatrix * vec4(place, 1.0);
  }
`;

/** What every fragment stage begins with. */
export const fragmentHead = /* glsl */ `
  varying vec3 vNormal;
  varying vec3 vWorldPosition;
  varying vec3 vColor;
  varying vec2 vUv;
  varying vec4 vFresnel;
  uniform vec3 diffuse;
  uniform vec3 emissive;
  uniform float opacity;
  uniform vec3 topCoatFilterColor;
  uniform float topCoatFlipEnvMap;
  uniform float topCoatNoiseScale;
  uniform float topCoatNoiseStrength;
  uniform samplerCube topCoatEnvMap;
  uniform samplerCube cubemapDiffuseEnvMap;
  ${readCubes}
  ${readCoat}
  ${simplexNoise}
`;

/** The surface's normal in the world, and where the eye's ray goes from there. */
export const reflection = /* glsl */ `
    vec3 normal = normalize(vNormal);
    #ifdef DOUBLE_SIDED
      if (!gl_FrontFacing) normal = -normal;
    #endif
    vec3 incoming = normalize(vWorldPosition - cameraPosition);
    vec3 worldNormal = normalize((vec4(normal, 0.0) * viewMatrix).xyz);
    #ifdef USE_PLATE
      worldNormal = emboss(worldNormal);
    #endif
    vec3 reflected = reflect(incoming, worldNormal);
`;

/** Lookup direction of a layer: with noise it wobbles, the less the flatter the view. */
export const wobbled = (scale: string, strength: string): string => /* glsl */ `
    direction = reflected;
    #ifdef USE_NOISE
      #ifdef USE_FRESNEL
        direction += (1.0 - vFresnel.x) * wobble(vWorldPosition, ${scale}, ${strength});
      #else
        direction += wobble(vWorldPosition, ${scale}, ${strength});
      #endif
    #endif
`;

export const emissiveRim = /* glsl */ `
    #ifdef USE_FRESNEL
      color += emissive * 5.0 * vFresnel.x * vFresnel.x;
    #endif
`;

const inverseFresnel = 'mix(vFresnel.z, vFresnel.w, decal)';

/** Parts of the paint, one at a time, for developers who tune it; by the number in the page's address. */
const DEBUG_VIEWS = [
  'vColor',
  'vec3(vFresnel.x)',
  'vec3(vFresnel.y)',
  'vec3(vFresnel.z)',
  'vec3(vFresnel.w)',
  'metalSample * 0.5',
  'diffuseSample * 0.5',
  'readTexel(topCoatEnvMap, vec3(topCoatFlipEnvMap * reflected.x, reflected.yz))',
  'coat',
  'diffuseSample * diffuse * 0.5',
  'metalSample * metalBaseColor',
  `diffuseSample * diffuse * 0.5 * ${inverseFresnel}`,
  `metalSample * metalBaseColor * ${inverseFresnel}`,
];

export function debugView(): string {
  const view = DEBUG_VIEWS[Number(getUrlParameter('debugCarPaint') ?? Number.NaN)];
  return view ? `color = ${view};` : '';
}
