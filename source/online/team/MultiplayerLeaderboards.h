#pragma once

#include "ui/framework/AnimatableState.h"

#include <vector>

class Image;
class LongList;
class Text;
class Toggle;
struct LeaderBoardData;
struct PlayerData;

// The server's leaderboards: all players by their trophies, for several periods, or only friends. Also shows the league that
// the player has reached.
class MultiplayerLeaderboards : public Orvel::UI::AnimatableState
{
    REFLECTED(MultiplayerLeaderboards);

public:
    bool isComingFromPlayerProfileView = false;  // returns there afterwards

    void OnClickBack() override;

protected:
    void OnInitialize() override;
    void OnShow() override;

private:
    void Ask(int period);
    void Fill(const LeaderBoardData& board);
    void FillOwnRow(const LeaderBoardData& board);
    void FillLeague();
    void PopulateLeagues();

    std::vector<Handle<Toggle>> m_Periods;  // in the order of Leagues::Board
    Handle<LongList>            m_List;
    Handle<GameObject>          m_Own;
    Handle<GameObject>          m_Notice;
    Handle<Text>                m_NoticeText;
    Handle<Image>               m_LeagueIcon;
    Handle<Text>                m_LeagueName;
    Handle<Text>                m_NextLeague;
    int                         m_Period = 0;
};
