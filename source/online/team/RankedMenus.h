#pragma once

#include "data/ranked/RankedUserModel.h"
#include "ui/framework/AnimatableState.h"
#include "user/bars/StoreEntry.h"

#include <string>
#include <vector>

class Image;
class RankedProgressView;
class Text;

// All kinds of matches for one against one.
class OneVsOneView : public Orvel::UI::AnimatableState
{
    REFLECTED(OneVsOneView);

protected:
    void OnShow() override;

private:
    void OnUnranked();
    void OnRanked();
    void OnPlayWithFriends();
    void Open(const std::string& screen) { OpenScreen(*this, screen); }

    Handle<Text> m_UnrankedFee;
    Handle<Text> m_FriendsFee;
};

// The four kinds of team that can be made from the player's cards.
class RankedMainMenuView : public Orvel::UI::AnimatableState
{
    REFLECTED(RankedMainMenuView);

protected:
    void OnShow() override;

private:
    void OnClickPlay(int team);
    void OnClickManager();
    void Open(const std::string& screen) { OpenScreen(*this, screen); }
    void ShowBar(std::size_t bar, int progress, int most);

    std::vector<Handle<Image>> m_RankedXPProgressBars;  // one for each kind except the last
    std::vector<Handle<Text>>  m_RankedXPTexts;
    Handle<Text>               m_LeagueTitle;  // for the national eleven
    bool                       m_HasOfferedDuplicates = false;
};

// One kind of team: play, or change its eleven first.
class RankedPlayMenuView : public Orvel::UI::AnimatableState
{
    REFLECTED(RankedPlayMenuView);

public:
    static void Open(IUIStateMachine& menu, RankedTeamType team);

protected:
    void OnShow() override;

private:
    void Play();
    void ManageYourTeam();

    Handle<Text>               m_ModeText;
    Handle<Text>               m_Captain;
    Handle<Text>               m_Rating;
    Handle<RankedProgressView> m_Progress;
    RankedTeamType             m_Team = RankedTeamType::RankedDefaultTeam;
};
