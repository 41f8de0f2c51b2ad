/*
 * Presents the rooms as cards and starts a search in the one pressed. What is fixed about a room
 * is written to its card once in OnInitialize, while the progress towards its reward is refreshed
 * on each showing. The chosen room travels as the rank of the search terms, and the toggle decides
 * between inviting friends and searching for others.
 */
#include "online/four/Mode2PVs2PRoomView.h"

#include "data/ranked/RankedDataUpdater.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "online/four/RoomReward.h"
#include "online/four/TeamMatchUpView.h"
#include "online/four/TeamRooms.h"
#include "online/friends/MultiplayerFriendsPanel.h"
#include "ui/widgets/CurrencyIcons.h"
#include "user/manager/GameManager.h"
#include "user/manager/StadiumScenes.h"

#include <fmt/format.h>

REFLECT(Mode2PVs2PRoomView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_Rooms);
    FIELD(m_WithFriends);
    METHOD(OnClickButton);
}

void Mode2PVs2PRoomView::OnInitialize()
{
    // Cards and rooms are matched by index, so m_Rooms must have a card for each entry of
    // TeamRooms, in the same order. The children named below must exist on each card.
    for (std::size_t i = 0; i < TeamRooms.size(); ++i)
    {
        const TeamRoom&   room    = TeamRooms[i];
        const GameObject& card    = *m_Rooms[i].Get();
        const auto        stadium = static_cast<StadiumTags>(room.stadium);
        // The memory tier and the time of day are fixed, so the picture of a ground is the same on
        // every device.
        const std::string scene   = GetStadiumSceneName(stadium, MemoryTier::MemoryTier1, StadiumMode::Morning);
        card.FindPath("Ground")->Get<Image>()->LoadSprite("UI/Grounds/" + scene);
        card.FindPath("Name")->Get<Text>()->SetText(GameManager::Instance()->getStadiumName(stadium));
        card.FindPath("Prize/Value")->Get<Text>()->SetText(FormatAmount(room.prize));
        card.FindPath("Fee/Value")->Get<Text>()->SetText(FormatAmount(GetRoomFee(room.type)));
        card.FindPath("Objective/Header")->Get<Text>()->SetText(room.objective);
    }
}

void Mode2PVs2PRoomView::OnShow()
{
    // A reward request that got no final answer is sent again here. The call doesn't wait, so the
    // counts below are those known now.
    ResumeRoomReward();
    const RankedUserModel* team = RankedDataUpdater::Instance().GetModel();
    for (std::size_t i = 0; i < TeamRooms.size(); ++i)
        m_Rooms[i]
            .Get()
            ->FindPath("Objective/Info")
            ->Get<Text>()
            ->SetText(team ? fmt::format("{}/{} COMPLETED", team->mchPlyd2p[i], MaxMatchesForRewards) : "");
}

void Mode2PVs2PRoomView::OnClickButton(int room)
{
    // The button's number is read as a UserRoomType2Pvs2P value, and the match-up view later casts
    // the rank back the same way to find the stadium.
    if (!CheckRoomFee(static_cast<UserRoomType2Pvs2P>(room)))
        return;
    // Players who search in a room only meet others in the same room.
    const SearchTerms terms{ .type = Defines::MatchType::_2PVS2P, .rank = room };
    if (m_WithFriends.Get()->GetIsOn())
        MultiplayerFriendsPanel::Open(*GetStateMachine(), terms);
    else
        TeamMatchUpView::Open(*GetStateMachine(), terms);
}
