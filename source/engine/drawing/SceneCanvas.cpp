#include "engine/drawing/SceneCanvas.h"

#include "engine/drawing/DrawList.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/View.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/Transform.h"

REFLECT(SceneCanvas)
{
    Base<Drawable>();
    FIELD(m_Size);
    FIELD(m_FacesCamera);
}

namespace
{
// Gives canvases their place among transparent things; they bring shaders of their own.
const Material& GetOrderingMaterial()
{
    static const Material material("Sprite");
    return material;
}
}

Bounds SceneCanvas::GetBounds() const
{
    const float half = glm::length(m_Size * Vector2(GetTransform().GetScale())) / 2;
    return { GetTransform().ToWorld(Vector3(m_Size / 2.0f, 0)), Vector3(half) };
}

void SceneCanvas::Collect(const View& view, DrawList& list)
{
    if (!m_Canvas.GetIsEmpty())
        list.Add({ .material = &GetOrderingMaterial(), .distance = view.GetDistance(GetBounds().center), .canvas = this });
}

void SceneCanvas::Draw(const View& view)
{
    Matrix4 toWorld = GetTransform().GetMatrix();
    if (m_FacesCamera)
    {
        const Vector3 scale = GetTransform().GetScale();
        const Vector3 right = view.right * scale.x;
        const Vector3 up    = view.up * scale.y;
        const Vector3 place = GetTransform().GetPosition() - (right * m_Size.x + up * m_Size.y) * 0.5f;
        toWorld             = Matrix4(Vector4(right, 0), Vector4(up, 0), Vector4(view.forward, 0), Vector4(place, 1));
    }
    const Matrix4 turnedOver = glm::scale(glm::translate(Matrix4(1), Vector3(0, m_Size.y, 0)), Vector3(1, -1, 1));
    m_Canvas.Draw(view.toScreen * toWorld * turnedOver);
}
