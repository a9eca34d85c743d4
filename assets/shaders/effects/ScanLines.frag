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

const vec2 view = vec2(1920.0, 1080.0);

vec4 blurred(float radius)
{
    // Points on a spiral cover a disc evenly; one is enough where nothing is blurred.
    int taps = radius < 0.25 ? 1 : 24;
    vec4 sum = vec4(0.0);
    for (int i = 0; i < taps; i++)
    {
        float turn = float(i) * 2.39996;
        vec2 offset = vec2(cos(turn), sin(turn)) * radius * sqrt((float(i) + 0.5) / float(taps));
        sum += textureLod(_MainTex, point + offset / view, 0.0);
    }
    return sum / float(taps);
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
