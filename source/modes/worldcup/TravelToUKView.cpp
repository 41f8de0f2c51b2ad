#include "modes/worldcup/TravelToUKView.h"

#include "core/scenes/SceneLoader.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/Clock.h"
#include "engine/time/Ease.h"
#include "engine/ui/UiRect.h"
#include "modes/tournamentmenu/RotateGlobe.h"
#include "modes/tournaments/Tournaments.h"
#include "modes/worldcup/StoryCast.h"
#include "presentation/scoreboard/TeamSign.h"

REFLECT(TravelToUKView)
{
    FIELD(m_Globe);
    FIELD(m_Plane);
    FIELD(m_Team);
    METHOD(OnAnimationEnded);
}

namespace
{
constexpr int Host = 1;  // the id of England, the host
}

void TravelToUKView::OnStart()
{
    PrepareStory();
    const TournamentPrefs* run  = Tournaments::Instance().GetRun();
    const int              team = run ? run->userTeam : Host;
    m_Team.Get()->Show(team);
    StartRoutine(Fly(team));
}

// The plane stays above the middle of the screen while the globe turns below it. It climbs during the first half.
Routine TravelToUKView::Fly(int team)
{
    constexpr float   SecondsAtHome = 0.8f, FlightSeconds = 4.5f, SecondsThere = 1;
    constexpr Vector2 FarAway{ -2.2f, 0.2f };  // where the host's team starts, or it wouldn't fly at all

    const Vector2 from = team == Host ? FarAway : GetCountryTarget(team), to = GetCountryTarget(Host);
    m_Globe.Get()->rotateGlobeTo(from);
    co_await RealSeconds(SecondsAtHome);
    for (float flown = 0; flown < 1; flown += Clock::Get().GetUnscaledFrameSeconds() / FlightSeconds)
    {
        m_Globe.Get()->rotateGlobeTo(glm::mix(from, to, Apply(Ease::InOutSine, flown)));
        const float height = std::sin(flown * Pi);
        m_Plane.Get()->GetTransform().SetLocalScale(Vector3(1 + 0.5f * height));
        m_Plane.Get()->SetPosition({ 0, 40 + 90 * height });
        co_await NextPass();
    }
    co_await RealSeconds(SecondsThere);
    OnAnimationEnded();
}

void TravelToUKView::OnAnimationEnded()
{
    if (std::exchange(m_HasEnded, true))
        return;
    Tournaments::Instance().isLastGameSeen = true;
    Orvel::UI::SceneLoader::Instance().LoadScene("UI_TournamentMenuScene", Orvel::UI::LoadingScreenType::Clouds);
}
