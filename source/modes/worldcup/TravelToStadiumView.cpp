#include "modes/worldcup/TravelToStadiumView.h"

#include "engine/Log.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/time/Ease.h"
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

    Log::Warning("The map has no stadium \"" + stadium + "\": the team stays in the capital.");
    if (GameObject* town = findOnLand(Capital))
        StartRoutine(Drive(town));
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
    plane.GetGameObject().SetActive(true);
    for (float flown = 0; flown < 1; flown += Clock::Get().GetUnscaledFrameSeconds() / std::max(seconds, 0.1f))
    {
        const float part = Apply(Ease::InOutCubic, flown), height = std::sin(part * Pi);
        plane.SetPosition(glm::mix(from, to, part) + Vector2(0, FlightHeight * height));
        plane.GetTransform().SetLocalRotation(FromEulerDegrees({ 0, 0, side * Lerp(NoseDegrees, -NoseDegrees, part) }));
        const float size = 1 + Growth * height;
        plane.GetTransform().SetLocalScale({ side * size, size, 1 });
        co_await NextPass();
    }
    plane.SetPosition(to);
    co_await Arrive(town);
}

Routine TravelToStadiumView::Arrive(GameObject* town)
{
    constexpr float SecondsToLookRound = 3;

    if (GameObject* mark = town->FindPath("OnArrival"))
        mark->SetActive(true);
    co_await RealSeconds(SecondsToLookRound);
    m_OnComplete();
}
