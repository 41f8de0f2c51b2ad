/*
 * Draws the ball so that it stays visible from afar and seems to meet the blade of the bat. A bat
 * contact stores a shift towards the blade and its time, and GetShownPlace lets that shift fade.
 * For each view, Collect enlarges a ball that would look too small and adds a dark rim and a spot
 * on the ground; OnLateFrame fits the trail to the same place and size for the main camera. The
 * object's own transform is only read, so play is not affected.
 */
#include "match/ball/BallRenderer.h"

#include "engine/drawing/Camera.h"
#include "engine/drawing/DrawList.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Strip.h"
#include "engine/drawing/TrailRenderer.h"
#include "engine/drawing/View.h"
#include "engine/physics/Collider.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "match/ball/BallContact.h"
#include "match/ball/Delivery.h"
#include "match/batting/BatsmanController.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"

REFLECT(BallRenderer)
{
    Base<MeshRenderer>();
    FIELD(m_LeastSize);
}

void BallRenderer::OnCreate()
{
    m_Trail = GetComponent<TrailRenderer>();
    MatchEvents::Get().onBallContact.Add(this, &BallRenderer::OnBallContact);
}

// The box around the bat, which decides play, is deeper than the blade: in slow motion the ball would turn in the air before it.
void BallRenderer::OnBallContact(const BallContact& contact)
{
    constexpr float HalfBlade = 0.075f;  // as a part of the box

    // Cleared before the checks, so that a contact with pad, body or stumps, or an edge, also ends
    // a shift left from an earlier hit.
    m_ToBlade                         = Zero;
    const GamePlayController* play    = GamePlayController::Instance();
    const BatsmanController*  batsmen = play ? play->GetBatsmanController() : nullptr;
    const GameObject*         striker = batsmen ? batsmen->GetOnStrikeBatsmanGameobject() : nullptr;
    if (!striker || contact.kind != BallContact::Kind::Bat || contact.GetIsEdge())
        return;
    for (const BoxCollider* box : striker->GetAllBelow<BoxCollider>())
        if (box->GetIsEnabled() && box->GetGameObject().GetName().starts_with("bat_colliders_"))
        {
            // The box runs from -0.5 to 0.5, so a contact at a depth of 0.4 is pulled in to 0.075,
            // while one already within the blade stays put.
            const Vector3 onBlade(contact.onBat.x, std::clamp(contact.onBat.y, -HalfBlade, HalfBlade), contact.onBat.z);
            m_ToBlade = box->GetTransform().ToWorld(onBlade) - contact.place;
            m_HitAt   = Clock::Get().GetGameSeconds();
        }
}

Vector3 BallRenderer::GetShownPlace() const
{
    constexpr float BackOnItsWay = 0.12f;  // seconds

    const auto since = static_cast<float>(Clock::Get().GetGameSeconds() - m_HitAt);
    // The shift shrinks evenly: 0.03 seconds after the hit three quarters of it are left, and from
    // 0.12 seconds on nothing.
    return GetTransform().GetPosition() + m_ToBlade * (1 - Clamp01(since / BackOnItsWay));
}

Bounds BallRenderer::GetBounds() const
{
    constexpr float Largest = 1;  // metres: how large the ball is drawn at most, seen from the far stand
    const Vector3   place   = GetTransform().GetPosition();
    // The box reaches from the ball down to the ground, because the spot below belongs to the
    // drawing too: at a height of 10 it spans -1 to 11.
    return { { place.x, place.y / 2, place.z }, { Largest, std::abs(place.y) / 2 + Largest, Largest } };
}

float BallRenderer::GetShownRadius(const View& view) const
{
    // The length of the matrix's second row is the vertical scale of the view, whichever way the
    // camera is turned. Radius times zoom over depth is then the size on screen, which the return
    // line keeps from falling below m_LeastSize. A flat view has no perspective, hence a depth of
    // 1.
    const float zoom  = glm::length(Vector3(view.toScreen[0][1], view.toScreen[1][1], view.toScreen[2][1]));
    const float depth = view.isFlat ? 1 : glm::dot(GetTransform().GetPosition() - view.eye, view.forward);
    return std::max(BallRadius, m_LeastSize * depth / zoom);
}

void BallRenderer::OnLateFrame()
{
    const Camera* camera = Camera::GetMain();
    if (TrailRenderer* trail = m_Trail.Get(); trail && camera)
    {
        const float radius = GetShownRadius(camera->MakeView(1, 1));
        trail->SetWidth(1.5f * radius, 0.4f * radius);
        trail->SetShift(GetShownPlace() - GetTransform().GetPosition());
    }
}

void BallRenderer::Collect(const View& view, DrawList& list)
{
    if (!GetMesh())
        return;
    // An enlarged ball is lifted, or it would roll half under the turf.
    const float radius = GetShownRadius(view);
    Vector3     center = GetShownPlace();
    center.y           = std::max(center.y, radius);
    // The factor scales the whole matrix, its last column included, so the position must be
    // written afterwards, with a w of 1.
    m_Shown            = glm::mat4_cast(GetTransform().GetRotation()) * (radius / BallRadius);
    m_Shown[3]         = Vector4(center, 1);

    AddMesh(view, list, *GetMesh(), { .toWorld = &m_Shown }, { center, Vector3(radius) }, view.hasDetail);
    AddRim(view, list, center, radius);
    AddGroundSpot(view, list, radius);
}

// A disc just behind the ball. It fades out in close-ups, where the ball is large enough by itself.
void BallRenderer::AddRim(const View& view, DrawList& list, Vector3 center, float radius) const
{
    constexpr int   Corners = 14;
    constexpr float Width = 1.15f, Darkness = 0.45f;

    // At its real size the ball has no rim; enlarged by a tenth it gets 0.4 of the full darkness,
    // and from a quarter on all of it.
    const float alpha = Darkness * Clamp01((radius / BallRadius - 1) * 4);
    if (alpha <= 0)
        return;
    const Vector3 middle = center + glm::normalize(center - view.eye) * (radius / 2);
    const Vector4 color(Vector3(0.02f, 0.03f, 0.05f) * alpha, alpha);
    const auto    getCorner = [&](int corner) {
        const float angle = 2 * Pi * static_cast<float>(corner) / Corners;
        return middle + (view.right * std::sin(angle) + view.up * std::cos(angle)) * (radius * Width);
    };
    auto vertex = list.AddSprites(GetPlainStripMaterial(), 3 * Corners, view.GetDistance(center) - radius).begin();
    // The last corner lies a full turn from the first, which closes the fan of triangles.
    for (int corner = 0; corner < Corners; ++corner)
        for (const Vector3& place : { middle, getCorner(corner), getCorner(corner + 1) })
            *vertex++ = { place, { 0.5f, 0.5f }, color };
}

// The spot lies under the ball's true place, not the shifted one, but grows with the drawn radius.
// With the camera almost straight above there is no direction to stretch it in, so none is drawn.
void BallRenderer::AddGroundSpot(const View& view, DrawList& list, float radius) const
{
    constexpr float       AboveGround = 0.016f, FadeMetres = 40, LongestStretch = 5, Darkness = 0.5f;
    static const Material softSpot("SoftSpot");

    const Vector3 ball = GetTransform().GetPosition();
    const Vector3 middle(ball.x, AboveGround, ball.z);
    const Vector3 away = Vector3(middle.x - view.eye.x, 0, middle.z - view.eye.z);
    if (glm::length(away) < radius)
        return;

    // A low camera would see the spot as a line, so it is stretched away from it.
    const float   stretch = std::clamp(0.6f * view.GetDistance(middle) / std::max(view.eye.y, 0.1f), 1.0f, LongestStretch);
    const Vector3 along   = glm::normalize(away) * (2.2f * radius);
    const Vector3 side(along.z, 0, -along.x);
    const Vector3 ahead = along * stretch;
    // A ball 10 metres up has a spot of 0.375, and from 40 metres it is gone.
    const float   alpha = Darkness * Clamp01(1 - ball.y / FadeMetres);
    list.AddSprite(softSpot, { middle - ahead - side, middle - ahead + side, middle + ahead + side, middle + ahead - side },
                   Vector4(Vector3(0.01f, 0.02f, 0.03f) * alpha, alpha), view.GetDistance(middle));
}
