#version 330
// Looks up one of eight textures. Only for graphics cards: software would look up all of them for each pixel.
in vec2 point;
in vec4 tint;
flat in int slot;

uniform sampler2D textures[8];

out vec4 pixel;

vec4 texel()
{
    switch (slot)
    {
        case 0: return texture(textures[0], point);
        case 1: return texture(textures[1], point);
        case 2: return texture(textures[2], point);
        case 3: return texture(textures[3], point);
        case 4: return texture(textures[4], point);
        case 5: return texture(textures[5], point);
        case 6: return texture(textures[6], point);
        default: return texture(textures[7], point);
    }
}

void main()
{
    pixel = texel() * tint;
}
