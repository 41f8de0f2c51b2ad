#include "modes/worldcup/TravelToStadiumView.h"

#include "engine/Log.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/time/Ease.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/UiRect.h"

REFLECT(TravelToStadiumView)
{
    FIELD(m_LandRouteStadiums);
    FIELD(m_AirRouteStadiums);
    FIELD(m_Start);
    FIELD(m_Bus);
    FIELD(m_Plane);
}

namespace
{
constexpr float UnitsPerSecond = 260;

// The traveller's parent and the towns' have the same size, so their positions can be compared.
Vector2 GetTownPlace(GameObject& town)
{
    return UiRect::Of(town).GetPosition();
}
}

void TravelToStadiumView::UpdateView(std::string stadium, std::function<void()> onComplete)
{
    constexpr const char* Capital = "London";

    m_OnComplete          = std::move(onComplete);
    const auto findOnLand = [this](const std::string& name) { return m_LandRouteStadiums.Get()->FindPath(name); };
    if (GameObject* town = findOnLand(stadium))
        return void(StartRoutine(Drive(town)));
    if (GameObject* town = m_AirRouteStadiums.Get()->FindPath(stadium))
        return void(StartRoutine(Fly(town)));

    Log::Error("Stadium name :" + stadium + " Not added to this scene! Falling back to london.");
    if (GameObject* town = findOnLand(Capital))
        StartRoutine(Drive(town));
    else
        Log::Error(std::string("Route with name ") + Capital + " is not found!");
}

// Drives to the town, through its first point if the road has a bend.
Routine TravelToStadiumView::Drive(GameObject* town)
{
    std::vector<Vector2> route{ m_Start.Get()->GetPosition() };
    if (GameObject* bend = town->FindPath("Bend"))
        route.push_back(GetTownPlace(*town) + UiRect::Of(*bend).GetPosition());
    route.push_back(GetTownPlace(*town));

    UiRect& bus = *m_Bus.Get();
    bus.GetGameObject().SetActive(true);
    for (std::size_t next = 1; next < route.size(); ++next)
    {
        const Vector2 from = route[next - 1], to = route[next];
        const float   seconds = glm::distance(from, to) / UnitsPerSecond;
        bus.GetTransform().SetLocalScale({ to.x < from.x ? -1.0f : 1.0f, 1, 1 });
        for (float driven = 0; driven < 1; driven += Clock::Get().GetUnscaledFrameSeconds() / std::max(seconds, 0.1f))
        {
            bus.SetPosition(glm::mix(from, to, driven));
            co_await NextPass();
        }
        bus.SetPosition(to);
    }
    co_await Arrive(town);
}

Routine TravelToStadiumView::Fly(GameObject* town)
{
    constexpr float NoseDegrees = 25, FlightHeight = 150, Growth = 0.3f;

    UiRect&       plane = *m_Plane.Get();
    const Vector2 from = m_Start.Get()->GetPosition(), to = GetTownPlace(*town);
    const float   seconds = glm::distance(from, to) / UnitsPerSecond;
    const float   side    = to.x < from.x ? -1.0f : 1.0f;
    plane.SetPosition(from);
    plane.GetTransform().SetLocalScale({ side, 1, 1 });
    plane.GetTransform().SetLocalRotation(FromEulerDegrees({ 0, 0, side * NoseDegrees }));
    plane.GetGameObject().SetActive(true);
    co_await FadePlane(0, 1);
    for (float flown = 0; flown < 1; flown += Clock::Get().GetUnscaledFrameSeconds() / std::max(seconds, 0.1f))
    {
        const float part = Apply(Ease::InOutCubic, flown), height = 4 * part * (1 - part);
        plane.SetPosition(glm::mix(from, to, part) + Vector2(0, FlightHeight * height));
        plane.GetTransform().SetLocalRotation(FromEulerDegrees({ 0, 0, side * Lerp(NoseDegrees, -NoseDegrees, part) }));
        const float size = 1 + Growth * (1 - std::abs(2 * flown - 1));  // largest halfway
        plane.GetTransform().SetLocalScale({ side * size, size, 1 });
        co_await NextPass();
    }
    plane.SetPosition(to);
    co_await FadePlane(1, 0);
    co_await Arrive(town);
}

Routine TravelToStadiumView::FadePlane(float from, float to)
{
    constexpr float FadeSeconds = 0.25f;

    OpacityGroup& look = *m_Plane.Get()->GetComponent<OpacityGroup>();
    for (float part = 0; part < 1; part += Clock::Get().GetUnscaledFrameSeconds() / FadeSeconds)
    {
        look.SetAlpha(Lerp(from, to, part));
        co_await NextPass();
    }
    look.SetAlpha(to);
}

Routine TravelToStadiumView::Arrive(GameObject* town)
{
    constexpr float SecondsToLookRound = 3;

    if (GameObject* mark = town->FindPath("OnArrival"))
        mark->SetActive(true);
    co_await RealSeconds(SecondsToLookRound);
    m_OnComplete();
}
