#include "presentation/screens/UIStrategicTimeOut.h"

#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "match/gameplay/MatchInfo.h"
#include "presentation/scoreboard/ScoreTexts.h"
#include "presentation/scoreboard/TeamSign.h"
#include "presentation/screens/GamePlayUIController.h"
#include "presentation/stadium/BigScreen.h"
#include "presentation/stadium/Stadium.h"
#include "telemetry/ads/AdPolicy.h"
#include "ui/SceneParts.h"

REFLECT(UIStrategicTimeOut)
{
    Base<MatchScreen>();
    FIELD(m_Standing);
    FIELD(m_Dial);
    FIELD(m_Count);
}

void UIStrategicTimeOut::Fill(MatchInfo& match)
{
    const InningsData& innings = match.GetInnings();
    SetWords(m_Standing,
             GetTeamTitle(innings.teamId_Batting) + "  " + ToScore(innings) + "  (" + ToOvers(innings.TeamBallsFaced) + ")");
    SetShown(m_Dial, false);
    if (Stadium* stadium = Stadium::Instance(); stadium && stadium->GetBigScreen())
    {
        stadium->GetBigScreen()->ShowNotice(BigScreen::Notice::TimeOut);
        stadium->ShowSideScreenCam();
    }
    isAdClosed = false;
    StartRoutine(Run());
}

Routine UIStrategicTimeOut::Run()
{
    constexpr float OpeningSeconds = 1.5f;
    constexpr int   CountedSeconds = 3;
    co_await RealSeconds(OpeningSeconds);
    AdPolicy::ShowInterstitialAds(ADTriggerLocation::StrategicTimeout, WhileAlive(*this, [this] { isAdClosed = true; }));
    co_await Until([this] { return isAdClosed; });
    SetShown(m_Dial, true);
    for (int left = CountedSeconds; left > 0; --left)
    {
        SetWords(m_Count, std::to_string(left));
        co_await RealSeconds(1);
    }
    if (Stadium* stadium = Stadium::Instance(); stadium && stadium->GetBigScreen())
    {
        stadium->HideSideScreenCam();
        stadium->GetBigScreen()->HideNotice();
    }
    GamePlayUIController::Instance()->Continue();
}
