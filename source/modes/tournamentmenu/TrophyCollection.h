#pragma once

#include "core/defines/TournamentType.h"
#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <vector>

class GameObject;
class Image;
class Text;
struct TournamentConfig;

// The trophy shelves: one trophy for each tournament, grey until it is won, and the story of the selected one.
class TrophyCollection : public Component
{
    REFLECTED(TrophyCollection);

public:
    void UpdateTrophyCollectionPanel();

private:
    struct Trophy
    {
        TournamentType     type = TournamentType::NONE;
        Handle<GameObject> object;
    };

    Trophy& AddTrophy(const TournamentConfig& cup);
    void    OnTrophyItemClicked(TournamentType type);

    Handle<GameObject> m_SampleTrophy;
    Handle<GameObject> m_International;
    Handle<GameObject> m_Domestic;
    Handle<Image>      m_TrophyIcon;
    Handle<Text>       m_TrophyHeader;
    Handle<Text>       m_TournamentName;
    Handle<Text>       m_TrophyInfo;
    Handle<Text>       m_TimesWon;
    Handle<Text>       m_RunsScored;
    Handle<Text>       m_WicketsTaken;

    std::vector<Trophy> m_Trophies;
};
