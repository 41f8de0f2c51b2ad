#pragma once

#include "core/defines/RankedTypes.h"
#include "online/leagues/LeagueRecords.h"
#include "ui/framework/AbstractResuableUI.h"
#include "ui/framework/AnimatableState.h"

class Image;
class LongList;

// Writes the place into the PlaceMark of a leaderboard's row. The first three have a medal, and an unknown one, 0, is a dash.
void ShowPlace(const GameObject& row, int place);

// The player's group in the current league, beside the list of ranks.
class UIMPLeaugeLeaderboardView : public Orvel::UI::AnimatableState
{
    REFLECTED(UIMPLeaugeLeaderboardView);

protected:
    void OnShow() override;
    void OnUpdate() override;
    void OnClickBack() override;  // closes the explanation first

private:
    void FillStandings(const MPRankLeagueData& league);
    void FillLadder();
    void FillRow(GameObject& row, const PlayerLBLeague& player);
    void ShowInfo();
    void CloseInfo();
    void ShowTrophies();

    Handle<LongList>   m_List;
    Handle<LongList>   m_Ladder;
    Handle<GameObject> m_OwnRow;
    Handle<Image>      m_LeagueTint;
    Handle<Image>      m_LeagueIcon;
    Handle<Text>       m_LeagueName;
    Handle<Text>       m_LeagueTimer;
    Handle<GameObject> m_InfoPanel;
    Handle<Text>       m_InfoText;

    MPRankLeagueRewardData m_Rewards;  // a copy, because the server may send new leagues meanwhile
};

// The rewards for reaching a league of trophies for the first time.
class LeagueRewardPopup : public AbstractAnimatableResuableUI
{
    REFLECTED(LeagueRewardPopup);

public:
    // Gives the rewards of newly reached leagues, each once, and shows them. False if there are none.
    static bool ShowIfDue(std::function<void()> onClose);

    void SetGUI(const LeagueData& league);

protected:
    void OnHardwareBackClick() override { OnOk(); }

private:
    void OnOk();

    Handle<Text>                    m_Note;
    Handle<Text>                    m_LeagueName;
    Handle<Image>                   m_LeagueIcon;
    std::vector<Handle<GameObject>> m_Rewards;
    std::function<void()>           m_OnClose;
};

// Explains how merits are lost and regained.
class MeritRulesPopup : public AbstractAnimatableResuableUI
{
    REFLECTED(MeritRulesPopup);

protected:
    void OnShow() override;
    void OnHardwareBackClick() override { Close(); }

private:
    Handle<Text> m_Rules;
    Handle<Text> m_UsersMerits;
};

// Shows that the player's rank has changed with the end of a league.
class LeagueChangePopup : public AbstractAnimatableResuableUI
{
    REFLECTED(LeagueChangePopup);

public:
    static bool ShowIfDue(std::function<void()> onClose);

    void SetPopupDetails(MPPlayerRank oldRank, MPPlayerRank newRank, bool isPromoted);

protected:
    void OnHardwareBackClick() override { OnOk(); }

private:
    void OnOk();

    Handle<GameObject>         m_Promotion;
    Handle<GameObject>         m_Demotion;
    std::vector<Handle<Image>> m_Icons;  // the lower rank first
    std::vector<Handle<Text>>  m_Names;
    std::function<void()>      m_OnClose;
};
