#include "presentation/screens/UIInningsSummary.h"

#include "core/util/Terms.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/Text.h"
#include "match/gameplay/Commands.h"
#include "match/gameplay/FinalResult.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchFlow.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchProgress.h"
#include "match/gameplay/RainRules.h"
#include "presentation/commentary/CommentaryManager.h"
#include "presentation/scoreboard/InningsCard.h"
#include "presentation/scoreboard/ScoreTexts.h"
#include "presentation/scoreboard/TeamSign.h"
#include "presentation/screens/GamePlayUIController.h"
#include "presentation/screens/MatchReports.h"
#include "ui/SceneParts.h"
#include "ui/popup/PopupBuilder.h"
#include "user/profile/InternetStatus.h"

REFLECT(UIInningsSummary)
{
    Base<MatchScreen>();
    FIELD(m_HeaderText);
    FIELD(m_ResultText);
    FIELD(m_Innings);
    FIELD(m_Next);
    FIELD(m_Syncing);
    METHOD(OnButtonClick);
}

namespace
{
// Also between the innings, because rain has changed the target.
bool GetIsAboutRain(const MatchInfo& match, Stoppage stoppage)
{
    return GamePlayController::Instance()->GetFlow().GetScoreCardEvent() == ScoreCardEvent::kRainInterruption ||
           (stoppage == Stoppage::Innings && match.currentInningsIndex == 0 && !match.laws.isTest && match.rain.isDLInEffect);
}

std::string GetResult(const MatchInfo& match)
{
    if (match.laws.isSuperOver && GetFinalResult(match).verdict == Verdict::Tied)
        return WithName("{} DRAWN SUPER OVER", GetTeamTitle(match.userTeam));
    return GetBreakText(match);
}
}

bool UIInningsSummary::GetIsFromStudio()
{
    const MatchInfo* match = FindMatch();
    return match && match->currentInningsIndex < 2 &&
           GamePlayController::Instance()->GetFlow().GetStoppage() == Stoppage::Innings;
}

void UIInningsSummary::HideNext()
{
    SetShown(m_Next, false);
    SetShown(m_Syncing, true);
}

void UIInningsSummary::Fill(MatchInfo& match)
{
    CountInternetConnection();
    SetShown(m_Next, true);
    SetShown(m_Syncing, false);
    const Stoppage stoppage    = GamePlayController::Instance()->GetFlow().GetStoppage();
    const bool     isAboutRain = GetIsAboutRain(match, stoppage);
    SetWords(m_HeaderText, GetStoppageTitle(match, isAboutRain ? Stoppage::Rain : stoppage));
    if (stoppage == Stoppage::Session && GetSessionBreak(match.sessionCount) == SessionBreak::Lunch)
        CommentaryManager::Instance().PlayLunchLine();
    else if (GetIsFromStudio())
        CommentaryManager::Instance().PlayStudioScript();
    if (stoppage >= Stoppage::Innings)
        ReportScoreCards(match);
    // Also in a Test, where the lead takes some adding up
    SetWords(m_ResultText, isAboutRain ? GetDLSSuspensionText(match) : GetResult(match));
    if (InningsCards* innings = m_Innings.Get())
        innings->Show(match);
}

void UIInningsSummary::OnButtonClick()
{
    GamePlayUIController* screens = GamePlayUIController::Instance();
    const MatchInfo*      match   = FindMatch();
    if (!screens || !match)
        return;
    CommentaryManager::Instance().StopSound();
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
