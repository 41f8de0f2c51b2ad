#include "presentation/stadium/CrowdMood.h"

#include "engine/drawing/Drawable.h"
#include "engine/drawing/Material.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "match/gameplay/GamePlayController.h"

#include <algorithm>

REFLECT(CrowdMood)
{
    Base<Component>();
}

namespace
{
float GetWantedJoy(const BallOutcome& ball)
{
    constexpr float Quiet = 0.12f, ForRuns = 0.35f, ForFour = 0.8f;
    if (ball.outEvent != BattingStatus::kNone || ball.GetIsSix())
        return 1;
    return ball.isBoundary ? ForFour : ball.runs > 0 ? ForRuns : Quiet;
}
}

void CrowdMood::OnFrame()
{
    constexpr float SecondsToLeap = 0.4f, SecondsToSitDown = 6;

    GamePlayController* play  = GamePlayController::Instance();
    Drawable*           crowd = GetComponent<Drawable>();
    if (!play || !crowd)
        return;
    const float wanted = GetWantedJoy(play->GetBallOutcome());
    const float step   = Clock::Get().GetFrameSeconds() / (wanted > m_Joy ? SecondsToLeap : SecondsToSitDown);
    m_Joy              = std::clamp(wanted, m_Joy - step, m_Joy + step);
    if (Material* look = crowd->GetMaterial())
        look->SetNumber("_Joy", m_Joy);
}
