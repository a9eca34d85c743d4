#version 330
// A picture as an old screen shows it: lines, a band that runs over it, blur, a dark edge. All at 0 leave it plain.
in vec2 point;
in vec4 tint;

uniform sampler2D _MainTex;
uniform float _ScanLineStrength;
uniform float _ScanLineTileAmount;
uniform float _ScanLineScrollTileAmount;
uniform float _ScanLineScrollIntensity;
uniform float _T;
uniform float _InnerBlurIntensity; // in pixels of a view 1080 high, 0 to 18
uniform float _OuterBlurIntensity;
uniform float _VignetteIntensity;
uniform float _Gray;

out vec4 pixel;

const vec2 unit = 1.0 / vec2(1920.0, 1080.0); // a pixel of that view

vec4 blurred(float radius)
{
    // The middle and crosses round it, each turned against the last one, cover a disc evenly. The wider it is in the
    // picture's own pixels, the more there are; where nothing is blurred there is none.
    float width = radius * unit.y * float(textureSize(_MainTex, 0).y);
    // Limited before it is a whole number: after that the compiler would write out all rounds, and software go through each.
    int crosses = int(ceil(clamp(width / 2.0, 0.0, 6.0)));
    int looks = 1 + 4 * crosses;
    vec2 arm = vec2(0.89, 0.45) * radius / sqrt(float(looks));
    vec2 offset = vec2(0.0);
    vec4 sum = vec4(0.0);
    for (int i = 0; i < looks; i++)
    {
        sum += textureLod(_MainTex, point + offset * unit, 0.0);
        offset = vec2(-offset.y, offset.x);
        if (i % 4 == 0)
        {
            offset = arm * sqrt(float(i + 3)); // amid its ring of the disc
            arm = mat2(0.6, 0.8, -0.8, 0.6) * arm;
        }
    }
    return sum / float(looks);
}

void main()
{
    float edge = smoothstep(0.2, 1.0, length(point - 0.5) * 1.4142);
    vec4 color = blurred(mix(_InnerBlurIntensity, _OuterBlurIntensity, edge));
    color.rgb = mix(color.rgb, vec3(dot(color.rgb, vec3(0.30, 0.59, 0.11))), _Gray);

    float line = step(0.75, fract(point.y * _ScanLineTileAmount));
    color.rgb *= 1.0 - 0.3 * _ScanLineStrength * line;
    float band = (point.y + _T) * _ScanLineScrollTileAmount;
    if (band > 0.0 && band < 1.0)
        color.rgb += color.a * _ScanLineScrollIntensity * band;
    color.rgb *= 1.0 - _VignetteIntensity * edge;
    pixel = color * tint;
}
