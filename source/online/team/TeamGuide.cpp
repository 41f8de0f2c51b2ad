#include "online/team/TeamGuide.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/guide/GuideOverlay.h"
#include "ui/guide/HighlightBox.h"
#include "ui/widgets/TapAndHoldButton.h"
#include "user/manager/GameManager.h"
#include "user/profile/FTUEState.h"
#include "user/profile/UserProfile.h"

#include <fmt/format.h>

REFLECT(TeamGuide)
{}

namespace
{
using enum FTUEInstructionAnchor;
using Event = PlayerManagementView::Event;

constexpr std::string_view FirstCard = "Card1", Popup = "", Rules = "RulesPanel/Box", Eleven = "Eleven";

struct TeamStep
{
    Event                 end;     // what the player should do
    std::string_view      target;  // the path of its button
    const char*           hint;
    FTUEInstructionAnchor anchor;
    int                   reportedStep;  // sent to the analytics when it begins; 0: none
};
// In their order; the last one stands alone
constexpr TeamStep TeamSteps[]{
    { Event::RulesClosed, "RulesPanel/Box/Close", "FTUE_Multiplayer_TeamManagement_Rules", BottomRight, 0 },
    { Event::PlayerOpened, FirstCard, "FTUE_Multiplayer_TeamManagement_PlayerInfo", BottomRight, 8 },
    { Event::PlayerClosed, Popup, "", BottomRight, 9 },
    { Event::PlayerAdded, FirstCard, "FTUE_Multiplayer_TeamManagement_AddPLayer", BottomRight, 10 },
    { Event::PlayerRemoved, FirstCard, "FTUE_Multiplayer_TeamManagement_RemovePlayer", BottomRight, 11 },
    { Event::AutoSelected, "Tools/AutoSelect", "FTUE_Multiplayer_TeamManagement_AutoSelect", BottomLeft, 12 },
    { Event::PlayerSelected, "Eleven/P1", "FTUE_Multiplayer_TeamManagement_SelectPlayerToAddRemoveCaptain", BottomRight, 13 },
    { Event::CaptainAppointed, "Foot/Actions/Buttons/CaptainButton", "FTUE_Multiplayer_TeamManagement_AddRemoveCaptain",
      BottomRight, 14 },
    { Event::WentBack, "Heading/BackBtn", "FTUE_Multiplayer_TeamManagement_BackButton", BottomRight, 15 },
    { Event::RenewalChosen, "Foot/Summary/RenewElevenButton", "FTUE_Multiplayer_TeamManagement_Renew_Contracts", BottomLeft,
      17 },
};
constexpr int RenewalStep = static_cast<int>(std::size(TeamSteps)) - 1;

// Above the blocker, or back below it
void Lift(GameObject& part, bool isLifted)
{
    if (isLifted)
        Extensions::AddCanvasComponent(part);
    else
        Extensions::RemoveCanvasComponent(part);
}
}

void TeamGuide::OnCreate()
{
    GetComponent<PlayerManagementView>()->onEvent.Add(this, &TeamGuide::OnEvent);
    GuideOverlay::onGivenUp.Add(this, &TeamGuide::ResetFTUE);
}

// The game was closed during a step.
void TeamGuide::OnDestroy()
{
    if (m_Step > 0)
        AnalyticsEvent::Instance().FTUEEvents(fmt::format("M_Step_{}", TeamSteps[m_Step].reportedStep), "Multi_FTUE", true, "",
                                              "");
}

void TeamGuide::OnEvent(Event event)
{
    if (event == Event::Shown)
        Begin();
    else if (event == Event::Hidden)
        ResetFTUE();
    else if (m_Step >= 0 && TeamSteps[m_Step].end == event)
        EndStep();
    else if (event == Event::RenewalOffered && m_Step < 0 &&
             !GameManager::Instance()->GetUserProfile().isRenewContractsFTUECompleted)
        ShowStep(RenewalStep);
}

// A new player chooses the first eleven himself, so it begins empty. Nothing is saved before the last step: if he closes the
// game or accepts an invitation, he starts again, and can still play with the suggested eleven. Only this team's screen has the
// button that selects it for him.
void TeamGuide::Begin()
{
    PlayerManagementView& screen = *GetComponent<PlayerManagementView>();
    if (GameManager::Instance()->GetUserProfile().multiplayerFTUEState != FTUEState::Multiplayer_TeamManagement ||
        screen.GetTeamType() != RankedTeamType::RankedDefaultTeam || !GuideOverlay::Find())
        return;
    screen.ChooseAnew();
    ShowStep(0);
}

void TeamGuide::ShowStep(int step)
{
    GuideOverlay* guide = GuideOverlay::Find();
    if (!guide)
        return;
    m_Step             = step;
    const TeamStep& to = TeamSteps[step];
    GetGameObject().FindPath("List")->Get<ScrollView>()->SetEnabled(false);
    Lift(*GetGameObject().FindPath(Rules), to.end == Event::RulesClosed);  // to be read
    // To be watched, while players come and go
    Lift(*GetGameObject().FindPath(Eleven),
         to.end == Event::PlayerAdded || to.end == Event::PlayerRemoved || to.end == Event::AutoSelected);
    if (to.target == Popup)
        guide->StepAside();  // it covers everything, and has a hint of its own
    else if (to.target == FirstCard)
        StartRoutine(PointAtFirstCard());
    else
    {
        // He is to become captain, so it can't be the one who is.
        const bool isSecond = to.end == Event::PlayerSelected && GetComponent<PlayerManagementView>()->GetIsCaptain(0);
        guide->Show(to.hint, to.anchor, *GetGameObject().FindPath(isSecond ? "Eleven/P2" : to.target)->Get<Button>());
    }
    if (to.reportedStep != 0)
        ReportStep(to.reportedStep, step != RenewalStep);
    m_StepStartSeconds = Clock::Get().GetRealSeconds();
}

// Waits, because the list may still be filling.
Routine TeamGuide::PointAtFirstCard()
{
    co_await NextPass();
    GameObject*   card  = GetGameObject().FindBelow(FirstCard);
    GuideOverlay* guide = GuideOverlay::Find();
    if (!card || !guide || m_Step < 0)
        co_return;
    const TeamStep&   step    = TeamSteps[m_Step];
    TapAndHoldButton& hold    = *card->Get<TapAndHoldButton>();
    hold.isSingleClickAllowed = step.end == Event::PlayerOpened;
    hold.isLongClickAllowed   = !hold.isSingleClickAllowed;
    guide->Show(step.hint, step.anchor, *card->Get<Button>());
}

void TeamGuide::EndStep()
{
    UserProfile& profile = GameManager::Instance()->GetUserProfile();
    switch (TeamSteps[m_Step].end)
    {
    case Event::WentBack:
        ReportStep(TeamSteps[m_Step].reportedStep + 1, false);
        profile.multiplayerFTUEState = FTUEState::Multiplayer_1V1;
        return ResetFTUE();
    case Event::RenewalChosen: profile.isRenewContractsFTUECompleted = true; return ResetFTUE();
    default: return ShowStep(m_Step + 1);
    }
}

void TeamGuide::ResetFTUE()
{
    if (std::exchange(m_Step, -1) < 0)
        return;
    for (const std::string_view part : { Rules, Eleven })
        Lift(*GetGameObject().FindPath(part), false);
    if (const GameObject* card = GetGameObject().FindBelow(FirstCard))
        card->Get<TapAndHoldButton>()->isSingleClickAllowed = card->Get<TapAndHoldButton>()->isLongClickAllowed = true;
    GetGameObject().FindPath("List")->Get<ScrollView>()->SetEnabled(true);
    if (GuideOverlay* guide = GuideOverlay::Find())
        guide->Hide();
    GameManager::Instance()->SaveUserProfileData();
}

void TeamGuide::ReportStep(int number, bool isTimed) const
{
    const std::string seconds = isTimed ? fmt::format("{}", Clock::Get().GetRealSeconds() - m_StepStartSeconds) : "";
    AnalyticsEvent::Instance().FTUEEvents(fmt::format("M_Step_{}", number), "Multi_FTUE", false, "", seconds);
}
