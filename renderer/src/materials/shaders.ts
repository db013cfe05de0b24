/*
 * Holds the GLSL programs of the car and the sky, each paired with a function that makes its
 * starting uniforms. The fragment texts are put together from shared chunks when the module loads,
 * and a material's defines then choose among their #ifdef branches. In the car's programs the
 * reflection is worked out first, a base colour follows, and the coat is added over it, weighed by
 * the fresnel terms. Uniform names tie everything together: a setting reaches the shader only if
 * the record and the GLSL text spell its name alike.
 */
import { Color, type CubeTexture, type IUniform, type Texture, Vector2 } from 'three';
import { debugView, emissiveRim, fragmentHead, reflection, vertexShader, wobbled } from './ShaderChunks';

/** A program's texts, and what it starts from. */
export interface ShaderDefinition {
  /**
   * three puts the declarations of position and the matrices, and the material's defines, in front
   * of this text, so they must not be declared again here.
   */
  vertexShader: string;
  /**
   * Parts behind #ifdef are left out unless the material defines the name, so another set of
   * defines means another compiled program.
   */
  fragmentShader: string;
  /** New for each material. */
  createUniforms(): Record<string, IUniform>;
}

/**
 * Must make a new Color on each call, because readColor writes into the one that is here; a shared
 * one would recolour every material at once. White leaves whatever it multiplies unchanged.
 */
const white = () => ({ value: new Color(1, 1, 1) });
const black = () => ({ value: new Color(0, 0, 0) });
const number = (value: number) => ({ value });
/**
 * The null stands until a map is set. Which maps are read depends on the defines, not on whether
 * this is filled.
 */
const cube = (): IUniform<CubeTexture | null> => ({ value: null });
const picture = (): IUniform<Texture | null> => ({ value: null });

/**
 * The opacity goes unchanged into the alpha of gl_FragColor, so it shows only on a material that
 * blends by alpha.
 */
const common = () => ({
  diffuse: { value: new Color(0xeeeeee) },
  opacity: number(1),
  emissive: black(),
  specular: black(),
});

/** The uniforms that belong together; where two sets share a name, the later one counts. */
export const Uniforms = {
  // The ripple in the factory raises time by name, so it works only on materials whose record
  // includes this set; the plastic one does not.
  wave: () => ({ time: number(0), timeSpeed: number(1) }),
  // The resulting vFresnel.x weighs the coat and vFresnel.z the layers below. With a minimum of
  // 0.2 and a range of 0 they are 0.2 and 0.8 from every angle.
  fresnel: () => ({ fresnelPower: number(1), fresnelMin: number(0), fresnelRange: number(1) }),
  // The flip is multiplied into the x of the lookup direction: 1 keeps the surroundings as they
  // are, -1 mirrors them.
  metalBase: () => ({
    metalBaseColor: white(),
    metalBaseEnvMap: cube(),
    metalBaseFlipEnvMap: number(1),
    metalBaseReflectivity: number(1),
    metalBaseNoiseScale: number(800),
    metalBaseNoiseStrength: number(1),
  }),
  cubemapDiffuse: () => ({ cubemapDiffuseEnvMap: cube(), diffuseFlipEnvMap: number(1) }),
  // At 0 only the even layer shows, at 1 only the metal one. With 0.875, layers of 40 and 80 give
  // 5 + 70 = 75.
  cubemapDiffuseMetalBaseBlend: () => ({ cubemapDiffuseMetalBaseMix: number(0.5) }),
  // The filter colour multiplies the reflection alone, so a dark one dulls the shine and leaves
  // the base colour as it was.
  topCoat: () => ({
    topCoatEnvMap: cube(),
    topCoatFilterColor: white(),
    topCoatFlipEnvMap: number(1),
    topCoatNoiseScale: number(800),
    topCoatNoiseStrength: number(1),
  }),
  /** The decal's own values of what the paint has; their names end in 2. */
  decalsMask: () => ({
    decalsMaskTexture: picture(),
    diffuse2: white(),
    metalBaseColor2: white(),
    metalBaseReflectivity2: number(1),
    metalBaseNoiseScale2: number(400),
    metalBaseNoiseStrength2: number(1),
    cubemapDiffuseMetalBaseMix2: number(0.5),
    topCoatFilterColor2: white(),
    topCoatNoiseScale2: number(300),
    topCoatNoiseStrength2: number(1),
    fresnelPower2: number(1),
    fresnelMin2: number(0),
    fresnelRange2: number(1),
  }),
};

/**
 * Serves both paint programs. Every call builds the whole record anew, so two materials never
 * share a value that one of them changes in place.
 */
const paintUniforms = () => ({
  ...common(),
  ...Uniforms.fresnel(),
  ...Uniforms.metalBase(),
  ...Uniforms.topCoat(),
  ...Uniforms.cubemapDiffuse(),
  ...Uniforms.cubemapDiffuseMetalBaseBlend(),
  ...Uniforms.wave(),
});

/**
 * Goes into both paint texts right after the common head. A uniform declared here but missing from
 * the record would stay 0 in the program without an error.
 */
const metalHead = /* glsl */ `
  uniform samplerCube metalBaseEnvMap;
  uniform vec3 metalBaseColor;
  uniform float metalBaseFlipEnvMap;
  uniform float metalBaseNoiseScale;
  uniform float metalBaseNoiseStrength;
  uniform float cubemapDiffuseMetalBaseMix;
`;

/** The car's body: an even layer, a metal one and a clear coat, each for the paint and for the decal on it. */
const carPaintWithDecals: ShaderDefinition = {
  vertexShader,
  fragmentShader: /* glsl */ `
  ${fragmentHead}
  ${metalHead}
  varying float vDecalsMask;
  varying float vDecalsProjector;
  uniform sampler2D decalsMaskTexture;
  uniform vec3 diffuse2;
  uniform vec3 metalBaseColor2;
  uniform float metalBaseNoiseScale2;
  uniform float metalBaseNoiseStrength2;
  uniform float cubemapDiffuseMetalBaseMix2;
  uniform vec3 topCoatFilterColor2;
  uniform float topCoatNoiseScale2;
  uniform float topCoatNoiseStrength2;

  void main() {
    // Only where one and the same projector covers the whole triangle: between two, the picture would be squeezed.
    float decal = 0.0;
    bool isWhole = abs(vDecalsProjector - floor(vDecalsProjector + 0.5)) < 0.001;
    if (vDecalsMask >= 0.999 && isWhole) decal = texture2D(decalsMaskTexture, vUv).r;
    ${reflection}
    vec3 direction;
    ${wobbled(
      'mix(metalBaseNoiseScale, metalBaseNoiseScale2, decal)',
      'mix(metalBaseNoiseStrength, metalBaseNoiseStrength2, decal)',
    )}
    vec3 metalSample = readCube(metalBaseEnvMap, vec3(metalBaseFlipEnvMap * direction.x, direction.yz)) * vColor;
    vec3 diffuseSample = readTexel(cubemapDiffuseEnvMap, worldNormal) * vColor;
    vec3 color = mix(
      diffuseSample * mix(diffuse, diffuse2, decal),
      metalSample * mix(metalBaseColor, metalBaseColor2, decal),
      mix(cubemapDiffuseMetalBaseMix, cubemapDiffuseMetalBaseMix2, decal)
    );
    color *= mix(vFresnel.z, vFresnel.w, decal);
    ${wobbled(
      'mix(topCoatNoiseScale, topCoatNoiseScale2, decal)',
      'mix(topCoatNoiseStrength, topCoatNoiseStrength2, decal)',
    )}
    vec3 coat = readCoat(direction);
    coat *= mix(topCoatFilterColor, topCoatFilterColor2, decal) * mix(vFresnel.x, vFresnel.y, decal) * vColor;
    color += coat;
    ${emissiveRim}
    ${debugView()}
    gl_FragColor = vec4(color, opacity);
  }
  `,
  // Each value ending in 2 is mixed with its plain partner by decal, the red of the mask picture.
  // It stays 0 where vDecalsMask is below 0.999 or the projector is no whole number, and then the
  // paint's values count alone. A red of 0.5 turns layer mixes of 0.875 and 1 into 0.9375, so soft
  // edges in the picture blend all layers together. A new value for decals needs its entry in the
  // record, its declaration and its mix.
  createUniforms: () => ({ ...paintUniforms(), ...Uniforms.decalsMask() }),
};

/** Small lacquered parts, which keep their colour when the car is painted anew. */
const carPaint: ShaderDefinition = {
  vertexShader,
  fragmentShader: /* glsl */ `
  ${fragmentHead}
  ${metalHead}

  void main() {
    ${reflection}
    vec3 color = emissive;
    vec3 direction;
    #ifdef USE_CUBEMAP_DIFFUSE
      ${wobbled('metalBaseNoiseScale', 'metalBaseNoiseStrength')}
      vec3 metalSample = readCube(metalBaseEnvMap, vec3(metalBaseFlipEnvMap * direction.x, direction.yz)) * vColor;
      vec3 diffuseSample = readTexel(cubemapDiffuseEnvMap, reflected) * vColor;
      color = mix(diffuseSample * diffuse, metalSample * metalBaseColor, cubemapDiffuseMetalBaseMix);
    #endif
    color *= vFresnel.z;
    ${wobbled('topCoatNoiseScale', 'topCoatNoiseStrength')}
    vec3 coat = readCoat(direction);
    color += coat * topCoatFilterColor * vFresnel.x * vColor;
    ${emissiveRim}
    gl_FragColor = vec4(color, opacity);
  }
  `,
  createUniforms: paintUniforms,
};

/** Everything but paint: a base colour, or the surroundings' even light, and a reflection on top. */
const plastic: ShaderDefinition = {
  vertexShader,
  fragmentShader: /* glsl */ `
  ${fragmentHead}
  uniform float diffuseFlipEnvMap;
  #ifdef USE_SPECULARMAP
    uniform sampler2D specularMap;
  #endif
  #ifdef USE_PLATE
    uniform sampler2D map;
    uniform sampler2D normalMap;
    uniform vec2 normalScale;

    /** Turns the normal by the picture of the plate's letters. */
    vec3 emboss(vec3 normal) {
      vec3 placeX = dFdx(vWorldPosition);
      vec3 placeY = dFdy(vWorldPosition);
      vec2 uvX = dFdx(vUv);
      vec2 uvY = dFdy(vUv);
      vec3 tangent = normalize(placeX * uvY.t - placeY * uvX.t);
      vec3 bitangent = normalize(placeY * uvX.s - placeX * uvY.s);
      vec3 relief = texture2D(normalMap, vUv).xyz * 2.0 - 1.0;
      relief.xy *= normalScale;
      return normalize(mat3(tangent, bitangent, normal) * relief);
    }
  #endif

  void main() {
    ${reflection}
    vec3 color = emissive * vColor;
    vec3 direction = reflected;
    #ifdef USE_CUBEMAP_DIFFUSE
      #ifdef REFRACT_DIFFUSE
        direction = refract(incoming, worldNormal, 0.8);
      #endif
      color = readTexel(cubemapDiffuseEnvMap, vec3(diffuseFlipEnvMap * direction.x, direction.yz)) * vColor * diffuse;
    #endif
    #ifdef USE_PLATE
      color *= texture2D(map, vUv).rgb;
    #endif
    ${wobbled('topCoatNoiseScale', 'topCoatNoiseStrength')}
    vec3 coat = readCoat(direction);
    coat *= topCoatFilterColor * vColor;
    #ifdef USE_FRESNEL
      coat *= vFresnel.x;
    #endif
    #ifdef USE_SPECULARMAP
      coat *= texture2D(specularMap, vUv).r;
    #endif
    color += coat;
    ${emissiveRim}
    gl_FragColor = vec4(color, opacity);
  }
  `,
  // There is no metal layer and no wave here, so settings with those names are passed over. The
  // three pictures may stay null, as they are read only under USE_SPECULARMAP or USE_PLATE. The
  // normalScale is no Color, so a given vector replaces this one and remains shared with whoever
  // passed it.
  createUniforms: () => ({
    ...common(),
    ...Uniforms.fresnel(),
    ...Uniforms.topCoat(),
    ...Uniforms.cubemapDiffuse(),
    specularMap: picture(),
    map: picture(),
    normalMap: picture(),
    normalScale: { value: new Vector2(1, 1) },
  }),
};

/** A sky seen from inside. */
const cubeGamma: ShaderDefinition = {
  vertexShader: /* glsl */ `
    varying vec3 vWorldPosition;

    void main() {
      vWorldPosition = (modelMatrix * vec4(position, 1.0)).xyz;
      gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0);
    }
  `,
  fragmentShader: /* glsl */ `
    uniform samplerCube tCube;
    uniform float tFlip;
    varying vec3 vWorldPosition;

    void main() {
      gl_FragColor = textureCube(tCube, vec3(tFlip * vWorldPosition.x, vWorldPosition.yz));
    }
  `,
  // With -1 the point (3, 1, 2) looks up (-3, 1, 2), which mirrors the picture from left to right.
  // The lookup uses the place in the world as its direction, so the sky is centred on the world's
  // origin and not on the camera.
  createUniforms: () => ({ tCube: cube(), tFlip: number(-1) }),
};

/** The car's programs by name. The plate is drawn with the plastic one. */
export const shaders = { carPaint, carPaintWithDecals, plastic, licensePlate: plastic, cubeGamma };
