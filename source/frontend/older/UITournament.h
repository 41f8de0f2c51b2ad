#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <vector>

class GameObject;
class Text;
struct TournamentPrefs;
enum class TagClass;

// A bare list of fixtures: who meets whom, and who has won.
class UITournamentFixtures : public Component
{
    REFLECTED(UITournamentFixtures);

public:
    void InitializeList(const TournamentPrefs& run);

private:
    Handle<GameObject> m_SampleFixture;
    Handle<GameObject> m_Content;
};

// One list of the older menu's tournaments. Each of them tells what its ticket costs in the store, and who plays.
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

// Three sides for a series. Two columns that show the same team are marked.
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
    std::vector<int> m_Selected{ 3, 1, 0 };  // places in m_Teams
};
