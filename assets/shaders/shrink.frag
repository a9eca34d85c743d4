#version 330
// Scales solid models down to the picture's size, four points to one, and leaves their depth there.
uniform sampler2D colors;
uniform sampler2D depths;
uniform vec2 origin;

out vec4 pixel;

void main()
{
    ivec2 first = 2 * ivec2(gl_FragCoord.xy - origin);
    // Where the four meet, one look gives their mean. Most pixels end here.
    pixel = textureLod(colors, vec2(first + 1) / vec2(textureSize(colors, 0)), 0.0);
    if (pixel.a == 0.0)
        discard;

    float farthest = 0.0;
    int solid = 0;
    for (int i = 0; i < 4; i++)
    {
        ivec2 at = first + ivec2(i & 1, i >> 1);
        if (texelFetch(colors, at, 0).a > 0.99)
        {
            solid++;
            farthest = max(farthest, texelFetch(depths, at, 0).r);
        }
    }
    // Only a pixel that is mostly covered hides what is drawn behind it later; else a glow would leave a dark rim.
    gl_FragDepth = solid > 2 ? farthest : 1.0;
}
