#pragma once

#include "engine/Handle.h"
#include "modes/tournaments/TournamentPrefs.h"
#include "ui/framework/AnimatableState.h"

#include <vector>

class ChoiceRow;
class Crest;
class DropDown;
class GameObject;
class Image;
class KnockoutBracket;
class LongList;
class Text;

// The matches of a stage beside its points table, or the knockouts as a bracket.
class TournamentFixture : public Orvel::UI::AnimatableState
{
    REFLECTED(TournamentFixture);

protected:
    void OnInitialize() override;
    void OnShow() override;

private:
    void ShowTabs();
    void ShowStage();
    void ShowBracket();
    void ShowFixtures();
    void ShowStandings();
    void FillRow(GameObject& row, std::size_t place) const;

    TournamentFactory::TournamentStage GetStage() const;

    Handle<ChoiceRow>       m_Stages;  // league, super series, knockouts
    Handle<ChoiceRow>       m_Pools;
    Handle<DropDown>        m_TeamFilter;
    Handle<GameObject>      m_LeaguePanels;
    Handle<GameObject>      m_KnockOutPanel;
    Handle<KnockoutBracket> m_Bracket;
    Handle<GameObject>      m_Champion;
    Handle<Image>           m_Trophy;
    Handle<Crest>           m_WinnerCrest;
    Handle<Text>            m_Winner;
    Handle<LongList>        m_Fixtures;
    Handle<Text>            m_PointsTableText;
    Handle<Text>            m_TieHead;  // in Tests: draws
    Handle<GameObject>      m_SampleTeam;

    std::vector<std::size_t>        m_Shown;  // indices of the fixtures, in the order of the list
    std::vector<Handle<GameObject>> m_Teams;
};
