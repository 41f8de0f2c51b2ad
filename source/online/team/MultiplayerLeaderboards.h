#pragma once

#include "ui/framework/AnimatableState.h"

#include <vector>

class Image;
class LongList;
class Text;
class Toggle;
struct LeaderBoardData;
struct PlayerData;

// All players by their trophies, as the server has them: of all time or of late, or only friends. And the league that the player's
// own trophies reach.
class MultiplayerLeaderboards : public Orvel::UI::AnimatableState
{
    REFLECTED(MultiplayerLeaderboards);

public:
    bool isComingFromPlayerProfileView = false;  // and goes back there

    void OnClickBack() override;

protected:
    void OnInitialize() override;
    void OnShow() override;

private:
    void Ask(int period);
    void Fill(const LeaderBoardData& board);
    void FillOwnRow(const PlayerData& own);
    void FillLeague();
    void PopulateLeagues();

    std::vector<Handle<Toggle>> m_Periods;  // as Leagues::Board has them
    Handle<LongList>            m_List;
    Handle<GameObject>          m_Own;
    Handle<GameObject>          m_Notice;
    Handle<Text>                m_NoticeText;
    Handle<Image>               m_LeagueIcon;
    Handle<Text>                m_LeagueName;
    Handle<Text>                m_NextLeague;
    int                         m_Period = 0;
};
