#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <vector>

class GameObject;
class Text;
struct TournamentPrefs;
enum class TagClass;

// A simple list of fixtures, with their winners.
class UITournamentFixtures : public Component
{
    REFLECTED(UITournamentFixtures);

public:
    void InitializeList(const TournamentPrefs& run);

private:
    Handle<GameObject> m_SampleFixture;
    Handle<GameObject> m_Content;
};

// A list of tournaments in the older menu, with the price of a ticket and the teams.
class UITournament : public Component
{
    REFLECTED(UITournament);

protected:
    void OnStart() override;

private:
    void Choose(int tag);

    TagClass                     m_List{};
    Handle<GameObject>           m_SampleTag;
    Handle<Text>                 m_ProductText;
    Handle<UITournamentFixtures> m_Fixtures;
};

// The player chooses three sides for a series. Columns with the same team are marked.
class TriSeriesTeams : public Component
{
    REFLECTED(TriSeriesTeams);

protected:
    void OnStart() override;

private:
    void ScrollUp(int list) { Scroll(list, -1); }
    void ScrollDown(int list) { Scroll(list, 1); }
    void Scroll(int list, int by);
    void UpdateTriSeriesTeams();

    std::vector<Handle<GameObject>> m_TeamPanels;

    std::vector<int> m_Teams;
    std::vector<int> m_Selected{ 3, 1, 0 };  // indices in m_Teams
};
