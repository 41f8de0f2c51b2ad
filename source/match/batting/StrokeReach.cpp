#include "match/batting/StrokeReach.h"

#include "engine/animation/Clip.h"
#include "engine/animation/Limb.h"
#include "engine/scenes/GameObject.h"

#include <algorithm>
#include <string_view>

namespace
{
template <class T>
T Mix(const std::vector<T>& keys, float at, T (*mix)(const T&, const T&, float))
{
    const auto key  = std::min(static_cast<std::size_t>(at), keys.size() - 1);
    const auto next = std::min(key + 1, keys.size() - 1);
    return mix(keys[key], keys[next], at - static_cast<float>(key));
}

float Ease(float part)
{
    const float held = Clamp01(part);
    return held * held * (3 - 2 * held);
}
}

// A rising ball meets an upright bat higher on its blade, or the hands would be in front of the eyes.
Vector3 StrokeReach::GetSweetSpot(Vector3 handle, Vector3 toToe)
{
    constexpr float Usual = 0.7f, Highest = 0.48f, HandsAtWaist = 1, HandsAtChest = 1.3f;
    return toToe * Lerp(Usual, Highest, Clamp01((handle.y - HandsAtWaist) / (HandsAtChest - HandsAtWaist)) * -toToe.y);
}

Vector3 StrokeReach::FindContact(const Clip& clip, float seconds, bool isMirrored)
{
    const auto isBat = [](const ClipTrack& track) {
        return track.path.ends_with("Bat_L_J") || track.path.ends_with("Bat_R_J");
    };
    const auto bat = std::ranges::find_if(clip.tracks, isBat);
    if (bat == clip.tracks.end() || bat->positions.empty() || bat->rotations.empty())
        return Zero;

    const float   at = seconds / clip.secondsPerKey;
    const Vector3 place =
        Mix<Vector3>(bat->positions, at, [](const Vector3& a, const Vector3& b, float part) { return a + (b - a) * part; });
    const Quaternion turn = Mix<Quaternion>(
        bat->rotations, at, [](const Quaternion& a, const Quaternion& b, float part) { return glm::slerp(a, b, part); });
    const Vector3 contact = place + GetSweetSpot(place, turn * -Up);
    return isMirrored ? contact * Vector3(-1, 1, 1) : contact;
}

void StrokeReach::Begin(GameObject& model, GameObject* bat, GameObject* touchBox, float contactSeconds, Vector3 arms,
                        float beside)
{
    const auto find = [&](std::string_view name) { return Handle<GameObject>(model.FindBelow(name)); };
    m_Hips          = find("Root_J");
    m_Bat           = bat;
    m_TouchBox      = touchBox;
    m_Arms          = { Limb{ find("UpperArm_R_J"), find("ForeArm_R_J"), find("Hand_R_J") },
                        Limb{ find("UpperArm_L_J"), find("ForeArm_L_J"), find("Hand_L_J") } };
    m_Legs          = { Limb{ find("Thigh_R_J"), find("Shin_R_J"), find("Foot_R_J") },
                        Limb{ find("Thigh_L_J"), find("Shin_L_J"), find("Foot_L_J") } };

    m_ContactSeconds = contactSeconds;
    m_Way            = arms;
    m_Beside         = beside;
    m_IsActive       = true;
}

// How far the reach is applied: fully from just before the contact until a moment after it.
float StrokeReach::GetPart(float clipSeconds) const
{
    constexpr float Before = 0.05f, After = 0.06f, Back = 0.45f;
    const float     isThere = m_ContactSeconds - Before;
    if (clipSeconds < isThere)
        return Ease(clipSeconds / isThere);
    return 1 - Ease((clipSeconds - m_ContactSeconds - After) / Back);
}

// In glances and sweeps the bat turns away. A ball beside the middle must still count as an edge, so the box always turns its
// broad side to the ball.
void StrokeReach::TurnBoxToBall() const
{
    constexpr float Along = 0.9f;  // along the ball's way: a bat that points so far at the bowler shows no broad side
    GameObject*     box   = m_TouchBox.Get();
    const Vector3   toToe = -m_Bat.Get()->GetTransform().GetUp();
    if (box && std::abs(toToe.z) < Along)
        box->GetTransform().SetRotation(LookRotation(toToe, -Forward));
}

void StrokeReach::Bend(float clipSeconds) const
{
    constexpr Vector3 ByHips(0.45f, 0.35f, 0.45f);

    const float part = GetPart(clipSeconds);
    GameObject* hips = m_Hips.Get();
    GameObject* bat  = m_Bat.Get();
    if (!m_IsActive || !hips || !bat)
        return;
    TurnBoxToBall();
    const Transform&  batPlace = bat->GetTransform();
    const GameObject* box      = m_TouchBox.Get();
    const Vector3     across   = box ? box->GetTransform().GetRight() : batPlace.GetRight();
    const Vector3     way      = (m_Way - across * m_Beside) * part;

    struct Kept
    {
        const Limb* limb;
        Vector3     place;
    };
    std::array<Kept, 4> ends;
    std::size_t         count = 0;
    const auto          keep  = [&](const Limb& limb, Vector3 moved) {
        if (limb.upper && limb.lower && limb.end)
            ends[count++] = { &limb, limb.end.Get()->GetTransform().GetPosition() + moved };
    };
    for (const Limb& leg : m_Legs)
        keep(leg, Zero);
    for (const Limb& arm : m_Arms)
        keep(arm, way);

    hips->GetTransform().SetPosition(hips->GetTransform().GetPosition() + way * ByHips);
    bat->GetTransform().SetPosition(batPlace.GetPosition() + way);
    for (std::size_t i = 0; i < count; ++i)
        BendLimb(ends[i].limb->upper.Get()->GetTransform(), ends[i].limb->lower.Get()->GetTransform(),
                 ends[i].limb->end.Get()->GetTransform(), ends[i].place);
}
