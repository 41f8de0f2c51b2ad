/*
 * Offers a guest player for the user's draft in return for watching a video.
 * CheckAndShowGetElvanePopup plans the popup, ShowPopup waits until nothing covers the buttons,
 * and a yes leads through the video to OnWatchAdSucess, which adds him. GetIsOpen is asked again
 * along the way, since the draft may have changed during a delay.
 */
#include "setup/squads/GuestStarOffer.h"

#include "core/defines/AdPlacement.h"
#include "core/defines/MatchDefines.h"
#include "data/tables/ElvaneStarData.h"
#include "data/tables/GameDataReader.h"
#include "engine/WhileAlive.h"
#include "engine/device/Machine.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Control.h"
#include "setup/options/Costs.h"
#include "setup/squads/Lineup.h"
#include "setup/squads/SquadScreen.h"
#include "setup/teams/MenuController.h"
#include "telemetry/ads/OfflineAds.h"
#include "ui/SceneParts.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/guide/GuidedTour.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

REFLECT(GuestStarOffer)
{
    FIELD(m_GetElvaneButtons);
    // CallLater and CancelCalls below use this name as a string, so a rename has to change them
    // too.
    METHOD(ShowPopup);
}

REFLECT(AddElvanePopup)
{
    Base<AbstractAnimatableResuableUI>();
}

namespace
{
constexpr float SecondsToSeeTheScreen = 0.5f;

AdPlacement GetGuestStarPlacement(const GameManager& game)
{
    // Comes before the match type, which doesn't matter in this mode.
    if (game.GetGameMode() == Defines::GameMode::SUPER_OVER)
        return AdPlacement::SuperOver_Elvane;
    return game.GetMatchType() == Defines::MatchType::TEST_MATCH ? AdPlacement::TT_Elvane : AdPlacement::QM_Elvane;
}

void SuggestHarderMatchAfterWins()
{
    if (GameManager::Instance()->GetUserProfile().userStatsManager.GetThreeConsecutiveMatchesWon())
        Machine::Get().ShowToast("Seems like you are a pro, challenge yourself by increasing difficulty!");
}
}

bool GuestStarOffer::GetIsOpen() const
{
    const GameManager&    game = *GameManager::Instance();
    const Lineup&         user = GetComponent<MenuController>()->GetDraft().user;
    // Without this data the offer is closed, which spares the callers their own check.
    const ElvaneStarData* star = GameDataReader::Instance().m_ElvaneData.get();
    return star && !user.hasGuestStar && star->IsEligibleToAddIntoTeam(game.GetGameMode(), game.GetMatchType(), user.team);
}

void GuestStarOffer::OnFrame()
{
    for (const Handle<GameObject>& button : m_GetElvaneButtons)
        SetShown(button, GetIsOpen() && !GuidedTour::isFTUEPlaying());
}

void GuestStarOffer::CheckAndShowGetElvanePopup()
{
    // The order matters: while the offer is closed the flag isn't touched, so an early call
    // doesn't use up the one prompt.
    if (GetIsOpen() && !std::exchange(m_IsPrompted, true))
        CallLater("ShowPopup", SecondsToSeeTheScreen);
}

void GuestStarOffer::Reset()
{
    // m_HasWatchedVideo stays, so RenewGuestStar can add him to the next draft without another
    // video.
    m_IsPrompted = false;
    CancelCalls("ShowPopup");
}

void GuestStarOffer::RenewGuestStar()
{
    if (m_HasWatchedVideo && GetIsOpen())
        AddGuestStar(GetComponent<MenuController>()->GetDraft().user, GameDataReader::Instance().m_ElvaneData->m_StatsData);
}

void GuestStarOffer::ShowPopup()
{
    // The player may already be on the page of the grounds.
    const auto isOnScreen = [](const Handle<GameObject>& button) { return button && button.Get()->GetIsActiveInScene(); };
    // Gives up without another try; m_IsPrompted stays set until Reset.
    if (!GetIsOpen() || std::ranges::none_of(m_GetElvaneButtons, isOnScreen))
        return;
    // If a window has opened meanwhile, or another video, the offer waits for its end.
    const auto isInSight = [](const Handle<GameObject>& button) {
        return button && button.Get()->Get<Control>()->GetIsInSight();
    };
    // Leaves at most one call waiting when it is planned again.
    CancelCalls("ShowPopup");
    if (std::ranges::none_of(m_GetElvaneButtons, isInSight))
        return CallLater("ShowPopup", SecondsToSeeTheScreen);
    if (AddElvanePopup* popup = ResuableUIContainer::Show<AddElvanePopup>())
    {
        // The popup is reused, so an earlier callback has to go first.
        popup->DeRegisterBtnPress();
        popup->RegisterBtnPress(WhileAlive(*this, [this](int button) { AddElvanePopUpCallBack(button); }));
    }
}

void GuestStarOffer::AddElvanePopUpCallBack(int button)
{
    ResuableUIContainer::Hide<AddElvanePopup>();
    // 0 declines; other buttons start the video.
    if (button == 0)
        return SuggestHarderMatchAfterWins();
    WatchVideoThen(*this, ToText(GetGuestStarPlacement(*GameManager::Instance())), [this] { OnWatchAdSucess(); });
}

void GuestStarOffer::OnWatchAdSucess()
{
    // RenewGuestStar does nothing without this flag, and the page is refreshed after it to show
    // him.
    m_HasWatchedVideo = true;
    RenewGuestStar();
    GetComponent<MenuController>()->GetStateOfType<UISquadSelection>()->Refresh();
    Machine::Get().ShowToast("Elvane opens the batting for you");
    SuggestHarderMatchAfterWins();
}
