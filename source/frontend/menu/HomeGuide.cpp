#include "frontend/menu/HomeGuide.h"

#include "core/defines/Constants.h"
#include "data/saves/CachedData.h"
#include "economy/gifts/DailyReward.h"
#include "economy/inbox/Inbox.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UiRect.h"
#include "frontend/menu/ModeCard.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/guide/GuideOverlay.h"
#include "ui/popup/PopupBuilder.h"
#include "ui/widgets/FTUEInstructionPanel.h"
#include "user/home/ModeEntry.h"
#include "user/home/ModeGates.h"
#include "user/manager/GameManager.h"
#include "user/profile/FTUEState.h"
#include "user/profile/UserProfile.h"

#include <fmt/format.h>

REFLECT(HomeGuide)
{
    FIELD(m_Modes);
}

namespace
{
struct HomeStep
{
    std::string_view card;
    FTUEState UserProfile::* progress;
    FTUEState                due;
    FTUEState                next;  // the state after the card was pressed; the same as `due` if the mode changes it
    std::string_view         hint;
    FTUEInstructionAnchor    anchor;
    const char*              reportedStep;
    const char*              reportedGuidance;
};
constexpr HomeStep HomeSteps[] = {
    { "LEGEND", &UserProfile::currentFTUEState, FTUEState::Legend_MainMenu, FTUEState::Legend_Campaign, "FTUE_Legend_MainMenu",
      FTUEInstructionAnchor::BottomRight, "step_25", "FTUE" },
    { "TOURNAMENT", &UserProfile::currentFTUEState, FTUEState::Tournament_MainMenu, FTUEState::Tournament_Complete,
      "FTUE_Tournament_MainMenu", FTUEInstructionAnchor::BottomLeft, "Tournament_Step_1", "Tournament_FTUE" },
    { "ElvaneCorner", &UserProfile::currentFTUEState, FTUEState::ElvaneGallery_MainMenu, FTUEState::ElvaneGallery_Museum,
      "FTUE_ElvaneGallery_MainMenu", FTUEInstructionAnchor::BottomLeft, "Gallery_Step_1", "Gallery_FTUE" },
    { "Multiplayer", &UserProfile::multiplayerFTUEState, FTUEState::Multiplayer_MainMenu, FTUEState::Multiplayer_WelcomeScreen,
      "FTUE_Multiplayer_MainMenu", FTUEInstructionAnchor::BottomRight, "M_Step_1", "Multi_FTUE" },
};

constexpr const char* FirstUnlockStep       = "step_34";
constexpr float       SecondsBetweenUnlocks = 0.3f;
}

void HomeGuide::OnCreate()
{
    GuideOverlay::onGivenUp.Add(this, &HomeGuide::ResetFTUE);
}

bool HomeGuide::CheckLevelBasedUnlocking()
{
    if (!GetIsActiveAndEnabled())
        return false;
    GameManager&       game     = *GameManager::Instance();
    const UnlockedMode unlocked = UnlockNextMode(game.GetUserProfile());
    if (unlocked != UnlockedMode::None)
    {
        game.SaveUserProfileData();
        if (CachedData::Get<int>(Defines::kFTUEFirstModeUnlockPrefsKey) == 0)
        {
            ReportStep(FirstUnlockStep, "FTUE", false);
            m_IsFirstUnlock = true;
        }
        CachedData::Set(Defines::kFTUEFirstModeUnlockPrefsKey, 1);
    }
    if (unlocked != UnlockedMode::TestMatch)
        return CheckFTUE();

    Orvel::UI::PopupBuilder::Reset()
        .SetTitle("NEW MODE UNLOCKED")
        .SetDescription("CONGRATULATIONS TEST MATCH UNLOCKED")
        .SetButton("OK",
                   [guide = Handle<HomeGuide>(this)] {
                       if (guide)
                           guide.Get()->CallLater(&HomeGuide::CheckAgain, SecondsBetweenUnlocks);
                   })
        .Show();
    return true;
}

void HomeGuide::CheckAgain()
{
    // The player may be asked whether to quit: the hint would take that question's place.
    if (Orvel::UI::PopupBuilder::IsPopupShown())
        return CallLater(&HomeGuide::CheckAgain, SecondsBetweenUnlocks);
    // If the daily reward has come first, the home screen checks after it.
    if (!ResuableUIContainer::GetIsShown<DailyReward>())
        CheckLevelBasedUnlocking();
}

bool HomeGuide::CheckFTUE()
{
    GameManager& game = *GameManager::Instance();
    for (const HomeStep& step : HomeSteps)
    {
        // The hint blocks everything else, so it may only point at a card that can be opened.
        const bool  isOpen = ModeEntry::Find(step.card) && !FindModeLock(step.card, game.GetUserProfile());
        GameObject* card   = GetGameObject().FindBelow(step.card);
        if (game.GetUserProfile().*step.progress != step.due || !isOpen || !card)
            continue;

        m_GuidedCard       = step.card;
        m_StepStartSeconds = Clock::Get().GetRealSeconds();
        m_Modes.Get()->Show(UiRect::Of(*card));
        m_Modes.Get()->SetEnabled(false);
        GuideOverlay::Find()->Show(step.hint, step.anchor, *card->Get<Button>());
        // No marks during the guide
        Inbox::Instance().RefreshBadge();
        for (ModeCard* other : GetGameObject().GetAllBelow<ModeCard>(true))
            other->Refresh(game.GetUserProfile());
        return true;
    }
    return false;
}

void HomeGuide::OnCardChosen(const std::string& card)
{
    CancelCalls(&HomeGuide::CheckAgain);  // otherwise its hint would block the screen that is opening
    if (card != m_GuidedCard)
        return;
    const HomeStep& step                                     = *std::ranges::find(HomeSteps, card, &HomeStep::card);
    GameManager::Instance()->GetUserProfile().*step.progress = step.next;
    ReportStep(step.reportedStep, step.reportedGuidance, true);
    ResetFTUE();
}

void HomeGuide::ResetFTUE()
{
    CancelCalls(&HomeGuide::CheckAgain);
    if (std::exchange(m_GuidedCard, {}).empty())
        return;
    m_IsFirstUnlock = false;
    GuideOverlay::Find()->Hide();
    m_Modes.Get()->SetEnabled(true);
    Inbox::Instance().RefreshBadge();
    GameManager::Instance()->SaveUserProfileData();
}

// If the guide still points to a card, the player has closed the game instead.
void HomeGuide::OnDestroy()
{
    if (!m_GuidedCard.empty() && m_IsFirstUnlock)
        AnalyticsEvent::Instance().FTUEEvents(FirstUnlockStep, "FTUE", true, "", "");
}

void HomeGuide::ReportStep(const std::string& step, const std::string& guidance, bool isTimed) const
{
    const std::string seconds = isTimed ? fmt::format("{}", Clock::Get().GetRealSeconds() - m_StepStartSeconds) : "";
    AnalyticsEvent::Instance().FTUEEvents(step, guidance, false, "", seconds);
}
