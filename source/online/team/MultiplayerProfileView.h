#pragma once

#include "ui/framework/AnimatableState.h"

#include <string>

class Crest;
class Image;
class RankBadgePanel;
class Text;
class Toggle;

// The team's level, and its results and figures in online matches.
class MultiplayerProfileView : public Orvel::UI::AnimatableState
{
    REFLECTED(MultiplayerProfileView);

protected:
    void OnInitialize() override;
    void OnShow() override;

private:
    void FillPlace();
    void FillColumns();
    void FillFigures(int page);
    void EditTeam();
    void OpenLadder();
    void OnClickSignOut();
    void ShowMeritRules();

    Handle<Text>           m_TeamName;
    Handle<Crest>          m_Logo;
    Handle<RankBadgePanel> m_Rank;
    Handle<Text>           m_Level;
    Handle<Text>           m_Experience;
    Handle<Image>          m_ExperienceFill;
    Handle<Text>           m_Merits;

    std::vector<Handle<Toggle>>     m_Tabs;  // results, totals, 5 overs, 2 overs
    Handle<GameObject>              m_Results;
    std::vector<Handle<GameObject>> m_Columns;  // ranked, unranked, friendly
    Handle<GameObject>              m_Figures;
    std::vector<Handle<GameObject>> m_Tiles;  // each with a Name and a Value
};
