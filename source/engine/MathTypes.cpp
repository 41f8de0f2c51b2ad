/*
 * Registers the fields of the math types by name for reflection.
 */
#include "engine/Math.h"
#include "engine/reflection/Reflect.h"

REFLECT(Vector2)
{
    FIELD(x);
    FIELD(y);
}

REFLECT(Vector3)
{
    FIELD(x);
    FIELD(y);
    FIELD(z);
}

REFLECT(Vector4)
{
    FIELD(x);
    FIELD(y);
    FIELD(z);
    FIELD(w);
}

REFLECT(Quaternion)
{
    FIELD(x);
    FIELD(y);
    FIELD(z);
    FIELD(w);
}

REFLECT(Color)
{
    // Color gives its names as text, because the short r, g, b and a differ from its members'
    // names.
    Field("r", &Color::red);
    Field("g", &Color::green);
    Field("b", &Color::blue);
    Field("a", &Color::alpha);
}

REFLECT(Rectangle)
{
    FIELD(x);
    FIELD(y);
    FIELD(width);
    FIELD(height);
}
