/*
 * Shows the outcome of a match between two pairs, the prize line and the progress towards the
 * room's reward. UpdateView fills the screen and, when enough matches are played, offers the
 * collect button in place of the exit button. OnCollectRewards then hands the claim to
 * CollectRoomReward and reports the answer, which may come after the screen has gone.
 */
#include "online/four/Multiplayer2PVs2PMatchResult.h"

#include "core/events/Toasts.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/Text.h"
#include "online/four/Mode2PVs2PRoomView.h"
#include "online/four/RoomReward.h"
#include "online/four/TeamRooms.h"
#include "online/talk/MatchTalk.h"
#include "online/talk/ReportUserView.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/notices/FullScreenRaycastBlocker.h"
#include "ui/widgets/CurrencyIcons.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

using Orvel::UI::FullScreenRaycastBlocker;

REFLECT(Multiplayer2PVs2PMatchResult)
{
    Base<MultiplayerMatchResult>();
    FIELD(m_ObjectiveInfoRoot);
    FIELD(m_ObjectiveHeader);
    FIELD(m_ObjectiveRoom);
    FIELD(m_ObjectivePlayed);
    FIELD(m_ObjectiveInfo);
    FIELD(m_CollectButton);
    FIELD(m_NextBtn);
    METHOD(OnCollectRewards);
}

namespace
{
// The default also covers a match without any result.
std::string_view GetResultForTeam(MatchResult result)
{
    switch (result)
    {
    case MatchResult::Won: return "YOU WON";
    case MatchResult::Lose: return "YOU LOST";
    case MatchResult::Draw: return "MATCH DRAWN";
    default: return "MATCH ENDED WITH NO RESULT";
    }
}
}

void Multiplayer2PVs2PMatchResult::UpdateView(const OnlineSummary& summary)
{
    constexpr int   Needed = Mode2PVs2PRoomView::MaxMatchesForRewards;
    constexpr Color Missing{ 1, 1, 1, 1 }, Reached{ 0.118f, 1, 0, 1 };

    // The base class fills the common parts first, and the lines below then set the wording for
    // this mode.
    MultiplayerMatchResult::UpdateView(summary);
    SetResult(GetResultForTeam(summary.outcome.result));

    m_RoomType             = summary.stake.roomType;
    const int       played = summary.outcome.roomMatches;
    const TeamRoom& room   = GetTeamRoom(static_cast<UserRoomType2Pvs2P>(m_RoomType));
    // Only a win shows the prize. A draw gets the same line as a defeat.
    SetRewardLine(summary.outcome.result == MatchResult::Won ? fmt::format("PRIZE: {} MCs", FormatAmount(room.prize))
                                                             : "BETTER LUCK NEXT TIME");
    // The objective is hidden when no room was played for or the match had no result.
    SetShown(m_ObjectiveInfoRoot, m_RoomType > 0 && summary.outcome.result != MatchResult::None);
    SetWords(m_ObjectiveHeader, room.objective);
    SetWords(m_ObjectiveRoom, GameManager::Instance()->getStadiumName(static_cast<StadiumTags>(room.stadium)));
    SetWords(m_ObjectivePlayed, std::to_string(played));
    m_ObjectivePlayed.Get()->SetColor(played < Needed ? Missing : Reached);
    SetWords(m_ObjectiveInfo, fmt::format("/{} COMPLETED", Needed));
    // With 99 matches in a room the exit button shows, and from 100 on the collect button does.
    // The color of the count changes at the same point.
    ShowCollect(m_RoomType > 0 && played >= Needed);
}

void Multiplayer2PVs2PMatchResult::ShowCollect(bool isDue)
{
    // Exactly one of the two buttons is visible after this call, so a due reward is offered before
    // the way out.
    SetShown(m_CollectButton, isDue);
    SetShown(m_NextBtn, !isDue);
}

void Multiplayer2PVs2PMatchResult::OnCollectRewards()
{
    constexpr float BackdropAlpha = 0.5f;

    // The collect button goes before the request starts, so a second press can't send another one.
    // The exit button takes its place for when the blocker is lifted.
    ShowCollect(false);
    ResuableUIContainer::Show<FullScreenRaycastBlocker>()->UpdateView("PLEASE WAIT...", BackdropAlpha);
    // The handle is tested before use because the view may be destroyed before the answer arrives.
    // The room is copied, so the message doesn't need the view.
    CollectRoomReward(m_RoomType, [view = Handle<Multiplayer2PVs2PMatchResult>(this), room = m_RoomType](bool isCollected) {
        const bool areCards = room == static_cast<int>(UserRoomType2Pvs2P::RoomLords);
        // The blocker is removed on success and on failure, even if this view is gone, or the
        // player would stay locked out.
        ResuableUIContainer::Hide<FullScreenRaycastBlocker>();
        Toasts::Raise(!isCollected ? "FAILED TO COLLECT REWARD, PLEASE TRY LATER"
                      : areCards   ? "REWARDS COLLECTED!"
                                   : "REWARDS HAS BEEN COLLECTED SUCCESSFULLY");
        if (view && !isCollected)
            SetShown(view.Get()->m_CollectButton, true);  // the player can leave, and get it later
    });
}

void Multiplayer2PVs2PMatchResult::OnHardwareBackClick()
{
    // The back button never leaves this screen, whether or not a reward is due.
    Toasts::Raise("GOING TO PREVIOUS SCREEN NOT ALLOWED");
}

// Only players who have written or spoken can be reported.
void Multiplayer2PVs2PMatchResult::OnClickReport()
{
    // The chosen user is checked only after the selection, so a player who can't be reported is
    // answered with a message and nothing is sent.
    ResuableUIContainer::Show<ReportUserView>()->UpdateView([](const std::string& user) {
        if (!MatchTalk::Instance().GetHasCommunicated(user))
            return Toasts::Raise("YOU CAN NOT REPORT THIS PLAYER");
        ReportUserView::Report(user);
    });
}
