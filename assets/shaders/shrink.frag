#version 330
// Scales solid models down to the picture's size, four points to one, and leaves their depth there.
uniform sampler2D colors;
uniform sampler2D depths;
uniform vec2 origin;

out vec4 pixel;

void main()
{
    ivec2 first = 2 * ivec2(gl_FragCoord.xy - origin);
    vec4 sum = vec4(0.0);
    float farthest = 0.0;
    int solid = 0;
    for (int i = 0; i < 4; i++)
    {
        ivec2 at = first + ivec2(i & 1, i >> 1);
        vec4 color = texelFetch(colors, at, 0);
        sum += color;
        if (color.a > 0.99)
        {
            solid++;
            farthest = max(farthest, texelFetch(depths, at, 0).r);
        }
    }
    if (sum.a == 0.0)
        discard;
    pixel = sum / 4.0;
    // Only a pixel that is mostly covered hides what is drawn behind it later; else a glow would leave a dark rim.
    gl_FragDepth = solid > 2 ? farthest : 1.0;
}
