#include "engine/drawing/Camera.h"

#include "engine/drawing/Device.h"
#include "engine/drawing/RenderTexture.h"
#include "engine/drawing/Renderer.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"

REFLECT_ENUM(Camera::Clearing, Sky, Color, OnlyDistances, Nothing)

REFLECT(Camera)
{
    FIELD(m_FieldOfViewDegrees);
    FIELD(m_NearMetres);
    FIELD(m_FarMetres);
    FIELD(m_FlatHalfHeight);
    FIELD(m_Order);
    FIELD(m_Viewport);
    FIELD(m_Layers);
    FIELD(m_Clearing);
    FIELD(m_Color);
    FIELD(m_Target);
    FIELD(m_FocusMetres);
    FIELD(m_BlurPixels);
}

Camera* Camera::GetMain()
{
    for (Camera* camera : Renderer::Get().GetCameras())
        if (camera->GetGameObject().GetTag() == "MainCamera")
            return camera;
    return nullptr;
}

void Camera::SetReach(float nearMetres, float farMetres)
{
    m_NearMetres = nearMetres;
    m_FarMetres  = farMetres;
}

void Camera::DrawNow()
{
    Renderer::Get().DrawNow(*this);
}

View Camera::MakeView(int width, int height, bool isUpsideDown) const
{
    const Transform& place  = GetTransform();
    const float      aspect = static_cast<float>(width) / static_cast<float>(std::max(height, 1));
    const float      angle  = std::clamp(m_FieldOfViewDegrees, 0.1f, 179.0f) * RadiansPerDegree;
    const float      flat   = m_FlatHalfHeight;

    View view;
    view.eye            = place.GetPosition();
    view.right          = place.GetRight();
    view.up             = place.GetUp();
    view.forward        = place.GetForward();
    view.layers         = m_Layers;
    view.isFlat         = flat > 0;
    view.pixelsPerMetre = static_cast<float>(height) / (2 * (view.isFlat ? flat : std::tan(angle / 2)));

    // The object's scale is no part of it.
    const Matrix4 toCamera = glm::translate(glm::mat4_cast(glm::inverse(place.GetRotation())), -view.eye);
    Matrix4       lens     = view.isFlat ? glm::ortho(-flat * aspect, flat * aspect, -flat, flat, m_NearMetres, m_FarMetres)
                                         : glm::perspective(angle, aspect, m_NearMetres, m_FarMetres);
    if (isUpsideDown)
        lens = glm::scale(Matrix4(1), Vector3(1, -1, 1)) * lens;
    view.SetToScreen(lens * toCamera);
    return view;
}

Rectangle Camera::GetArea() const
{
    const Vector2 size = m_Target ? Vector2(m_Target->GetWidth(), m_Target->GetHeight())
                                  : Vector2(Device::Get().GetWidth(), Device::Get().GetHeight());
    return { m_Viewport.x * size.x, m_Viewport.y * size.y, m_Viewport.width * size.x, m_Viewport.height * size.y };
}

Vector3 Camera::WorldToViewport(Vector3 place) const
{
    const Rectangle area = GetArea();
    const View      view = MakeView(static_cast<int>(area.width), static_cast<int>(area.height));
    const Vector4   seen = view.toScreen * Vector4(place, 1);
    const float     w    = seen.w != 0 ? seen.w : 1e-6f;
    return { seen.x / w * 0.5f + 0.5f, seen.y / w * 0.5f + 0.5f, glm::dot(place - view.eye, view.forward) };
}

Vector3 Camera::ViewportToWorld(Vector3 part) const
{
    const Rectangle area = GetArea();
    const View      view = MakeView(static_cast<int>(area.width), static_cast<int>(area.height));
    const float     half = area.height / 2 / view.pixelsPerMetre * (view.isFlat ? 1 : part.z);
    const float     side = half * area.width / std::max(area.height, 1.0f);
    return view.eye + view.forward * part.z + view.right * ((part.x * 2 - 1) * side) + view.up * ((part.y * 2 - 1) * half);
}

Vector3 Camera::WorldToScreen(Vector3 place) const
{
    const Rectangle area = GetArea();
    const Vector3   part = WorldToViewport(place);
    return { area.x + part.x * area.width, area.y + part.y * area.height, part.z };
}

Vector3 Camera::ScreenToWorld(Vector3 screen) const
{
    const Rectangle area = GetArea();
    return ViewportToWorld({ (screen.x - area.x) / area.width, (screen.y - area.y) / area.height, screen.z });
}

Ray Camera::GetRay(Vector2 screen) const
{
    const Vector3 from = ScreenToWorld({ screen, m_NearMetres });
    return { from, glm::normalize(ScreenToWorld({ screen, m_NearMetres + 1 }) - from) };
}

void Camera::OnEnable()
{
    Renderer::Get().Enlist(*this);
}

void Camera::OnDisable()
{
    Renderer::Get().Delist(*this);
}
