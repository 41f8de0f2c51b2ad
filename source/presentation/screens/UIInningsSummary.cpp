#include "presentation/screens/UIInningsSummary.h"
#include "presentation/commentary/CommentaryManager.h"

#include "engine/reflection/Reflect.h"
#include "engine/ui/Text.h"
#include "match/gameplay/Commands.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchFlow.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchProgress.h"
#include "match/gameplay/RainRules.h"
#include "presentation/scoreboard/InningsCard.h"
#include "presentation/scoreboard/ScoreTexts.h"
#include "presentation/screens/GamePlayUIController.h"
#include "ui/SceneParts.h"
#include "ui/popup/PopupBuilder.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

REFLECT(UIInningsSummary)
{
    Base<MatchScreen>();
    FIELD(m_HeaderText);
    FIELD(m_ResultText);
    FIELD(m_Innings);
    METHOD(OnButtonClick);
}

namespace
{
// "DAY 2: TEA". Under lights the sessions end later.
std::string GetSessionTitle(int session)
{
    constexpr std::array DayBreaks{ "LUNCH", "TEA", "STUMPS" };
    constexpr std::array NightBreaks{ "TEA", "DINNER", "STUMPS" };
    const GameManager*   game = GameManager::Instance();
    const bool           isNight =
        game && game->matchSettings && game->matchSettings->stadiumMode == static_cast<int>(StadiumMode::Night);
    const auto slot = static_cast<std::size_t>(session % Defines::testSessionsInADay);
    return fmt::format("DAY {}: {}", session / Defines::testSessionsInADay + 1, (isNight ? NightBreaks : DayBreaks)[slot]);
}

std::string GetTitle(const MatchInfo& match, Stoppage stoppage)
{
    switch (stoppage)
    {
    case Stoppage::Match: return match.laws.isTest ? "END OF TEST MATCH" : "END OF MATCH";
    case Stoppage::Rain: return "RAIN INTERRUPTION";
    case Stoppage::Session: return GetSessionTitle(match.sessionCount);
    default: return "END OF " + GetInningsTitle(match, match.currentInningsIndex);
    }
}

std::string GetLine(const MatchInfo& match, Stoppage stoppage)
{
    return stoppage == Stoppage::Rain ? GetDLSSuspensionText(match) : GetStandingText(match);
}
}

void UIInningsSummary::Fill(MatchInfo& match)
{
    const Stoppage stoppage = GamePlayController::Instance()->GetFlow().GetStoppage();
    SetWords(m_HeaderText, GetTitle(match, stoppage));
    if (GetTitle(match, stoppage).ends_with("LUNCH"))
        CommentaryManager::Instance().PlayLunchLine();
    SetWords(m_ResultText, GetLine(match, stoppage));
    if (InningsCards* innings = m_Innings.Get())
        innings->Show(match);
}

void UIInningsSummary::OnButtonClick()
{
    GamePlayUIController* screens = GamePlayUIController::Instance();
    const MatchInfo*      match   = FindMatch();
    if (!screens || !match)
        return;
    if (GetStoppage(*match) == Stoppage::Innings && CanEnforceFollowOn(*match))
        AskForFollowOn(!match->GetIsUserBatting());
    else
        screens->Continue();
}

void UIInningsSummary::AskForFollowOn(bool isUserAsked)
{
    using Orvel::UI::PopupBuilder;
    const auto goOn = [](bool isFollowOn) {
        return [isFollowOn] {
            GamePlayController::Instance()->GetCommands().Push(FollowOnCommand{ isFollowOn });
            GamePlayUIController::Instance()->Continue();
        };
    };
    if (isUserAsked)
        PopupBuilder::Reset()
            .SetTitle("ENFORCE FOLLOW-ON")
            .SetDescription("WOULD YOU LIKE TO ENFORCE FOLLOW-ON ?")
            .SetButton("YES", goOn(true))
            .SetButton("NO", goOn(false))
            .Show();
    else
        PopupBuilder::Reset()
            .SetTitle("FOLLOW-ON")
            .SetDescription("YOU HAVE BEEN ENFORCED FOLLOW-ON BY OPPONENT TEAM.")
            .SetButton("OK", goOn(true))
            .Show();
}
