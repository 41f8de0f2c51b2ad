/*
 * Runs what the player meets on opening the hub: news that is due, then a lead to an incomplete
 * eleven, then a guide that points at the next button. Begin starts the chain, and news that has
 * been shown calls it again through ShowNews, until nothing is left and m_MayGuide is set. From
 * then on OnFrame compares the guide on screen with the hint that is due, and OnWayChosen moves
 * the saved step on when its button is tapped. A ban and a second login have notices of their own,
 * which lead back out of the screen.
 */
#include "online/team/HubGuide.h"

#include "core/events/Toasts.h"
#include "core/settings/Release.h"
#include "core/timers/GlobalTimer.h"
#include "core/util/Terms.h"
#include "data/ranked/RankedDataUpdater.h"
#include "economy/packs/CardPacks.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Language.h"
#include "online/hub/OnlineDoor.h"
#include "online/leagues/LeagueViews.h"
#include "online/ranked/RankedEleven.h"
#include "online/team/MultiplayerSeasonRewardView.h"
#include "online/team/PlayerManagementView.h"
#include "online/team/RankedPlayerLevelUp.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/framework/HardwareBackButtonController.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/framework/State.h"
#include "ui/guide/GuideOverlay.h"
#include "ui/notices/SpecialCasePopup.h"
#include "ui/popup/PopupBuilder.h"
#include "user/manager/GameManager.h"
#include "user/profile/FTUEState.h"
#include "user/profile/UserProfile.h"

#include <fmt/chrono.h>

REFLECT(HubGuide)
{}

namespace
{
struct Way
{
    const char* button;
    const char* hint;
    FTUEState   due, next;
    int         reportedStep;
    bool        needsServer;
};
// A row is due while the profile stands at its first step, and a tap on its button moves the
// profile to the second. FindDueHint searches by step and OnWayChosen by button, so both should
// stay unique.
constexpr Way Ways[]{
    { "TeamSelection", "FTUE_Multiplayer_GoToTeamManagement", FTUEState::Multiplayer_GoToTeamManagement,
      FTUEState::Multiplayer_TeamManagement, 7, false },
    { "_1vs1", "FTUE_Multiplayer_TeamManagement_1V1", FTUEState::Multiplayer_1V1, FTUEState::Multiplayer_Complete, 18, true },
};

struct Hint
{
    const char* button = "";  // empty: no hint
    const char* term   = "";

    FTUEInstructionAnchor anchor = FTUEInstructionAnchor::BottomRight;  // must not cover the button
};

// Adds the address of the support, if there is one
std::string AddContact(std::string_view notice)
{
    const std::string mailbox = Release::Load().supportMailbox;
    // With a mailbox the notice is translated before the two parts are joined, because the joined
    // text is no longer a term that could be looked up.
    return mailbox.empty() ? std::string(notice)
                           : fmt::format("{} {}", Language::Get().TranslateWords(notice),
                                         WithName("PLEASE CONTACT {} FOR FURTHER INFORMATION.", mailbox));
}

// Returns a reference, so assigning to it changes the profile in memory. Saving is a separate
// call.
FTUEState& GetStep()
{
    return GameManager::Instance()->GetUserProfile().multiplayerFTUEState;
}

Hint FindDueHint()
{
    const bool isOnline = OnlineDoor::Instance().GetLine() == OnlineDoor::Line::Open;
    // A step that is due comes before any pack. If it needs the server and the line isn't open,
    // there is no hint at all, not even for a pack.
    for (const Way& way : Ways)
        if (way.due == GetStep())
            return way.needsServer && !isOnline ? Hint() : Hint{ way.button, way.hint };
    const std::optional<Gacha> pack = CardPacks::FindDue();
    if (!pack || GameManager::Instance()->GetUserProfile().isGachaFTUECompleted)
        return {};
    return { "Packs",
             CardPacks::GetState(*pack) == PackState::Ready ? "FTUE_Multiplayer_TeamManagement_Gacha_Open"
                                                            : "FTUE_Multiplayer_TeamManagement_Gacha",
             FTUEInstructionAnchor::BottomLeft };
}
}

void HubGuide::OnCreate()
{
    GuideOverlay::onGivenUp.Add(this, &HubGuide::GiveUp);
}

void HubGuide::Begin(IUIStateMachine& menu)
{
    m_Menu             = &menu;
    // Stays false on the early return below, so that no guide appears while news is on screen.
    m_MayGuide         = false;
    m_StepStartSeconds = Clock::Get().GetRealSeconds();
    // The checks below stop at the first one that shows something. When it is done, this callback
    // runs them all again and the next one gets its turn.
    const auto again   = WhileAlive(*this, [this] { ShowNews(); });
    // Earlier rewards come first, because a new season lowers the level.
    if (LeagueChangePopup::ShowIfDue(again) || LeagueRewardPopup::ShowIfDue(again) ||
        MultiplayerSeasonAnnouncement::ShowIfDue(again) || RankedPlayerLevelUp::ShowIfDue(menu, again) ||
        MultiplayerSeasonRewardView::ShowIfDue(again) || LeadToIncompleteEleven())
        return;
    // Relies on the order of the steps in the enum. The change isn't saved here, but with the next
    // step that the player takes.
    FTUEState& step = GetStep();
    if (step >= FTUEState::Multiplayer_WelcomeScreen && step < FTUEState::Multiplayer_GoToTeamManagement)
        step = FTUEState::Multiplayer_GoToTeamManagement;  // there is a team already, so that step is skipped
    m_MayGuide = true;
}

void HubGuide::ShowNews()
{
    // News may close after the player has left the screen, and the chain then ends.
    if (GetIsActiveAndEnabled() && m_Menu)
        Begin(*m_Menu.Get());
}

bool HubGuide::GetIsBanned()
{
    const RankedUserModel& model = *RankedDataUpdater::Instance().GetModel();
    // An end of 0 means a ban without end. Otherwise it lasts while the end is later than now:
    // with an end of 2000, it holds at 1999 and is over at 2000. The model must be loaded.
    return model.ban && (model.BannedTill == 0 || model.BannedTill > TimeWork::GlobalTimer::Instance().GetTimestamp());
}

void HubGuide::ShowBan(IUIStateMachine& menu)
{
    // The button of the notice uses it later, and Begin may not have run before.
    m_Menu = &menu;

    const RankedUserModel&   model = *RankedDataUpdater::Instance().GetModel();
    Orvel::UI::PopupViewData notice{ .messageType   = Orvel::UI::PopupMessageType::Error,
                                     .button1Name   = "OK",
                                     .button1Action = WhileAlive(*this, [this] { m_Menu.Get()->OnClickBack(); }) };
    notice.header = "BANNED";
    // The date is shown for a reported player whose ban has an end. After that a flag gives the
    // milder notice, and what remains is a ban without a date.
    if (model.reported && model.BannedTill != 0)
        notice.message = fmt::format("YOU HAVE BEEN BANNED FROM MULTIPLAYER TILL UTC - {:%Y-%m-%d %H:%M}. ",
                                     fmt::gmtime(static_cast<std::time_t>(model.BannedTill)));
    else if (model.flag != 0)
    {
        notice.header  = "ATTENTION";
        notice.message = AddContact("YOUR ACCOUNT IS UNDER INVESTIGATION.");
    }
    else
        notice.message = AddContact("YOU HAVE BEEN BANNED FROM MULTIPLAYER.");
    ResuableUIContainer::Show<Orvel::UI::SpecialCasePopup>()->UpdateView(std::move(notice));
}

void HubGuide::ShowSecondLogin(IUIStateMachine& menu)
{
    constexpr float SecondsToRead = 3;
    Orvel::UI::PopupBuilder::Reset()
        .SetTitle("UNABLE TO GO ONLINE")
        .SetDescription("YOU HAVE ALREADY LOGGED IN, PLEASE LOGOUT OF OTHER DEVICE AND TRY AGAIN.")
        .HideAfter(SecondsToRead)
        .Show();
    // Goes back at once, without waiting until the popup hides.
    menu.OnClickBack();
}

// Only at the first visit; after that the player knows about it. At once, so that it never closes what he has just opened.
bool HubGuide::LeadToIncompleteEleven()
{
    constexpr RankedTeamType Team = RankedTeamType::RankedDefaultTeam;
    // The exchange comes first, so the check counts as done even if no squad is selected, and
    // later calls return here.
    if (std::exchange(m_HasCheckedEleven, true) || !GetHasSelectedSquad(Team))
        return false;
    const int         captain = RankedDataUpdater::Instance().GetModel()->captains[static_cast<std::size_t>(Team)];
    // The result is the text for the player, and empty if the eleven keeps the rules.
    const std::string missing = CheckForRankedSquadCompositionRule(GetSelectedSquad(Team), captain);
    if (missing.empty())
        return false;
    Toasts::Raise(missing);
    PlayerManagementView::Open(*m_Menu.Get(), Team);
    // Ends Begin before it allows the guide, because another screen is opening.
    return true;
}

// The line to the server may open and close at any time. A guide doesn't begin over something else that the player has opened.
void HubGuide::OnFrame()
{
    // The test for the front screen applies while no guide is up. With one up it is skipped, so
    // that a hint that has changed or is no longer due can still be replaced or removed.
    if (!m_MayGuide ||
        (m_GuidedWay.empty() && !Orvel::HardwareBackButtonController::GetIsFirst(*GetComponent<Orvel::UI::State>())))
        return;
    const Hint due = FindDueHint();
    // Also the usual way out when nothing is due and nothing is shown, since both names are then
    // empty.
    if (due.button == m_GuidedWay)
        return;
    ResetFTUE();
    GuideOverlay* guide  = GuideOverlay::Find();
    // Null if no hint is due or the button isn't there. The old guide is gone by then and
    // m_GuidedWay is empty, so later frames try again.
    GameObject*   button = *due.button ? GetGameObject().FindBelow(due.button) : nullptr;
    if (!guide || !button)
        return;
    m_GuidedWay        = due.button;
    // The time reported for a step counts from the moment its guide appears.
    m_StepStartSeconds = Clock::Get().GetRealSeconds();
    guide->Show(due.term, due.anchor, *button->Get<Button>());
}

void HubGuide::OnWayChosen(const std::string& way)
{
    // Any choice takes the guide away, even if it isn't the one that was pointed at.
    ResetFTUE();
    const auto chosen = std::ranges::find(Ways, way, &Way::button);
    // Choosing a match while the team step is due changes nothing, so steps can't be skipped or
    // reported twice.
    if (chosen == std::end(Ways) || chosen->due != GetStep())
        return;
    GetStep()      = chosen->next;
    // Kept for OnDisable, which reports the last step reached if the player leaves under a guide.
    m_ReportedStep = chosen->reportedStep;
    AnalyticsEvent::Instance().FTUEEvents(fmt::format("M_Step_{}", m_ReportedStep), "Multi_FTUE", false, "",
                                          fmt::format("{}", Clock::Get().GetRealSeconds() - m_StepStartSeconds));
    if (chosen->next == FTUEState::Multiplayer_Complete)
        AnalyticsEvent::Instance().BeginOnlineSteps();
    GameManager::Instance()->SaveUserProfileData();
}

// If the guide still points somewhere, the player has closed the game instead.
void HubGuide::OnDisable()
{
    // Must come before GiveUp, which empties m_GuidedWay. A tap on a way has emptied it already,
    // so leaving through a button isn't reported here.
    if (!m_GuidedWay.empty() && m_ReportedStep > 0)
        AnalyticsEvent::Instance().FTUEEvents(fmt::format("M_Step_{}", m_ReportedStep), "Multi_FTUE", true, "", "");
    GiveUp();
}

// Until the screen is shown again
void HubGuide::GiveUp()
{
    m_MayGuide = false;
    ResetFTUE();
}

void HubGuide::ResetFTUE()
{
    // Hides the overlay if this object has put a guide there, and leaves one from elsewhere alone.
    // The name is emptied before Hide, so a call that comes back here meanwhile ends at once.
    if (std::exchange(m_GuidedWay, {}).empty())
        return;
    if (GuideOverlay* guide = GuideOverlay::Find())
        guide->Hide();
}
