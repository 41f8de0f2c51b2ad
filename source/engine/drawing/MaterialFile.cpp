#include "engine/drawing/MaterialFile.h"

#include "engine/reflection/Reflect.h"

REFLECT(MaterialTexture)
{
    FIELD(file);
    FIELD(scale);
    FIELD(offset);
    FIELD(isRepeating);
}

REFLECT(MaterialFile)
{
    FIELD(shader);
    FIELD(textures);
    FIELD(colors);
    FIELD(numbers);
    FIELD(vectors);
    FIELD(keywords);
    FIELD(queue);
}
