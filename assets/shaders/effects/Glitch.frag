#version 330
// A disturbed picture: rows shift sideways by the noise, red and blue part. All but the scale at 0 leave it plain.
in vec2 point;
in vec4 tint;

uniform sampler2D _MainTex;
uniform sampler2D _NoiseTex;
uniform float _Scale;
uniform float _UVOffsetX;
uniform float _UVOffsetY;
uniform float _ColorOffset;
uniform float _Intensity;

out vec4 pixel;

void main()
{
    // Whole rows shift: the noise isn't smoothed.
    ivec2 size = textureSize(_NoiseTex, 0);
    ivec2 row = ivec2(floor(vec2(_UVOffsetX, point.y * _Scale + _UVOffsetY) * vec2(size))) % size;
    float noise = texelFetch(_NoiseTex, row, 0).r - 0.5;
    vec2 at = point + vec2(noise * _Intensity, 0.0);
    vec2 apart = vec2(_ColorOffset * noise * 2.0, 0.0);
    vec4 red = texture(_MainTex, at - apart);
    vec4 green = texture(_MainTex, at);
    vec4 blue = texture(_MainTex, at + apart);
    pixel = vec4(red.r, green.g, blue.b, max(green.a, max(red.a, blue.a))) * tint;
}
