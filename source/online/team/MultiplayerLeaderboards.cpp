#include "online/team/MultiplayerLeaderboards.h"

#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/LongList.h"
#include "engine/ui/Text.h"
#include "engine/ui/text/Utf8.h"
#include "online/leagues/Leagues.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/SceneParts.h"
#include "user/bars/StoreEntry.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

#include <fmt/format.h>

REFLECT(MultiplayerLeaderboards)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_List);
    FIELD(m_Notice);
    FIELD(m_NoticeText);
}

namespace
{
// Once, as soon as the player is in a league.
void ReportFirstLeague()
{
    constexpr const char*     ReportedKey = "league/reported";
    UserProfile&              profile     = GameManager::Instance()->GetUserProfile();
    std::vector<std::string>& keys        = profile.grantedKeys;
    if (profile.bucketID < 1 || std::ranges::count(keys, ReportedKey) > 0)
        return;
    keys.emplace_back(ReportedKey);
    GameManager::Instance()->SaveUserProfileData();
    AnalyticsEvent::Instance().OnProLeagueUnlocked();
}
}

void MultiplayerLeaderboards::OnShow()
{
    AnalyticsEvent::Instance().OnProLeagueClick();
    ReportFirstLeague();
    m_List.Get()->Show(0, {});
    SetShown(m_Notice, true);
    SetWords(m_NoticeText, "FETCHING DATA...");
    Leagues::Instance().GetMultiplayerLeaderBoardData(WhileAlive(*this, [this](bool isDone) { Fill(isDone); }));
}

void MultiplayerLeaderboards::Fill(bool isDone)
{
    const std::vector<PlayerData>& users = Leagues::Instance().GetTrophyBoard().data.users;
    SetShown(m_Notice, !isDone || users.empty());
    SetWords(m_NoticeText, isDone ? "Nobody has a trophy yet." : "Boards need a server. The README tells how to run one.");
    if (!isDone)
        return;
    std::vector<std::string> best;
    for (std::size_t i = 0; i < std::min<std::size_t>(users.size(), 3); ++i)
        best.push_back(fmt::format("{}|{}", Utf8::ToUpper(users[i].Name), users[i].Trophies));
    AnalyticsEvent::Instance().MultiplayerLeaderboard(best);
    m_List.Get()->Show(static_cast<int>(users.size()), [&users](GameObject& row, int index) {
        const PlayerData& user = users[static_cast<std::size_t>(index)];
        row.FindBelow("Place")->Get<Text>()->SetPlainText(std::to_string(user.Rank));
        row.FindBelow("Player")->Get<Text>()->SetPlainText(user.Name);
        row.FindBelow("Trophies")->Get<Text>()->SetPlainText(std::to_string(user.Trophies));
    });
}

void MultiplayerLeaderboards::OnClickBack()
{
    const bool isFromProfile = std::exchange(isComingFromPlayerProfileView, false);
    OpenScreen(*this, isFromProfile ? "UIPlayerProfileView" : "MultiplayerMainMenuView");
}
