#include "online/team/PlayerManagementView.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/time/Routine.h"
#include "engine/ui/Button.h"
#include "engine/ui/LongList.h"
#include "engine/ui/ScrollView.h"
#include "online/team/SquadCard.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/guide/GuideOverlay.h"
#include "ui/widgets/TapAndHoldButton.h"
#include "ui/widgets/UIGenericButton.h"
#include "user/manager/GameManager.h"
#include "user/profile/FTUEState.h"
#include "user/profile/UserProfile.h"

#include <fmt/format.h>

namespace
{
using enum FTUEInstructionAnchor;

struct Hint
{
    const char*           term;
    FTUEInstructionAnchor anchor;
    int                   reportedStep;  // sent to the analytics when it appears; 0: none
};
// By GuideStep
constexpr Hint Hints[]{
    { "FTUE_Multiplayer_TeamManagement_Rules", BottomLeft, 0 },
    { "FTUE_Multiplayer_TeamManagement_PlayerInfo", BottomRight, 8 },
    { nullptr, BottomRight, 9 },
    { "FTUE_Multiplayer_TeamManagement_AddPLayer", BottomRight, 10 },
    { "FTUE_Multiplayer_TeamManagement_RemovePlayer", BottomRight, 11 },
    { "FTUE_Multiplayer_TeamManagement_AutoSelect", BottomLeft, 12 },
    { "FTUE_Multiplayer_TeamManagement_SelectPlayerToAddRemoveCaptain", BottomRight, 13 },
    { "FTUE_Multiplayer_TeamManagement_AddRemoveCaptain", BottomLeft, 14 },
    { "FTUE_Multiplayer_TeamManagement_BackButton", BottomRight, 15 },
    { "FTUE_Multiplayer_TeamManagement_Renew_Contracts", BottomLeft, 17 },
};
}

// A new player chooses the first eleven himself, so it begins empty. Nothing is saved until he leaves: if he closes the game
// before, he starts again, and can still play with the suggested eleven.
void PlayerManagementView::CheckFTUE()
{
    m_Guide = GuideStep::None;
    if (GameManager::Instance()->GetUserProfile().multiplayerFTUEState != FTUEState::Multiplayer_TeamManagement ||
        !GuideOverlay::Find())
        return;
    m_Eleven.clear();
    OpenRules();
    UpdateFTUEState(GuideStep::Rules);
}

void PlayerManagementView::UpdateFTUEState(GuideStep step)
{
    GuideOverlay* guide = GuideOverlay::Find();
    if (!guide)
        return;
    m_Guide                                = step;
    GameManager::Instance()->isFTUEPlaying = true;
    const Hint& hint                       = Hints[static_cast<std::size_t>(step)];
    const auto  pointAt                    = [&](Control* target) { guide->Show(hint.term, hint.anchor, *target); };
    m_List.Get()->GetComponent<ScrollView>()->SetEnabled(false);
    switch (step)
    {
    case GuideStep::None: break;
    case GuideStep::Rules: pointAt(m_RulesClose.Get()); break;
    case GuideStep::PlayerInfo:
    case GuideStep::AddPlayer:
    case GuideStep::RemovePlayer: StartRoutine(PointAtFirstCard()); break;
    case GuideStep::PlayerInfoOpen: guide->Hide(); break;  // that popup covers everything, and shows the hint itself
    case GuideStep::AutoSelect: pointAt(m_AutoSelect.Get()); break;
    case GuideStep::SelectPlayer:
        pointAt(&m_ElevenCards[!m_Eleven.empty() && m_Eleven.front()->ID == GetCaptain() ? 1 : 0].Get()->GetButton());
        break;
    case GuideStep::Captain: pointAt(m_CaptainButton.Get()); break;
    case GuideStep::Back: pointAt(backBtn.Get()); break;
    case GuideStep::RenewContracts: pointAt(m_RenewElevenButton.Get()->GetButton()); break;
    }
    if (hint.reportedStep != 0)
        ReportStep(hint.reportedStep, step != GuideStep::RenewContracts);
    m_StepStartSeconds = Clock::Get().GetRealSeconds();
}

void PlayerManagementView::EndStep(GuideStep step)
{
    if (m_Guide == step)
        UpdateFTUEState(static_cast<GuideStep>(static_cast<int>(step) + 1));
}

// Waits, because the list may still be filling.
Routine PlayerManagementView::PointAtFirstCard()
{
    co_await NextPass();
    SquadCard*    card  = FindFirstCard();
    GuideOverlay* guide = GuideOverlay::Find();
    if (!card || !guide || m_Guide == GuideStep::None)
        co_return;
    const Hint& hint                     = Hints[static_cast<std::size_t>(m_Guide)];
    card->GetHold().isSingleClickAllowed = m_Guide == GuideStep::PlayerInfo;
    card->GetHold().isLongClickAllowed   = m_Guide != GuideStep::PlayerInfo;
    guide->Show(hint.term, hint.anchor, card->GetCard().GetButton());
}

void PlayerManagementView::ResetFTUE()
{
    if (std::exchange(m_Guide, GuideStep::None) == GuideStep::None)
        return;
    GameManager& game = *GameManager::Instance();
    if (SquadCard* card = FindFirstCard())
    {
        card->GetHold().isSingleClickAllowed = true;
        card->GetHold().isLongClickAllowed   = true;
    }
    m_List.Get()->GetComponent<ScrollView>()->SetEnabled(true);
    if (GuideOverlay* guide = GuideOverlay::Find())
        guide->Hide();
    game.isFTUEPlaying = false;
    game.SaveUserProfileData();
}

void PlayerManagementView::ReportStep(int number, bool isTimed)
{
    const std::string seconds = isTimed ? fmt::format("{:.1f}", Clock::Get().GetRealSeconds() - m_StepStartSeconds) : "";
    AnalyticsEvent::Instance().FTUEEvents(fmt::format("M_Step_{}", number), "Multi_FTUE", false, "", seconds);
}

void PlayerManagementView::ReportCutStep()
{
    const int step = m_Guide == GuideStep::None ? 0 : Hints[static_cast<std::size_t>(m_Guide)].reportedStep;
    if (step != 0)
        AnalyticsEvent::Instance().FTUEEvents(fmt::format("M_Step_{}", step), "Multi_FTUE", true, "", "");
}
