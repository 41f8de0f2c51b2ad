#pragma once

#include "engine/Handle.h"
#include "match/gameplay/MatchVisibility.h"

#include <string>
#include <vector>

class Director;
class GameObject;
class GamePlayController;
class MatchInfo;
struct PlayerDetails;

// The players for one showing of a scene. Ids, or -1 for nobody.
struct CastCall
{
    int   subjectId  = -1;  // the batsman for the role "striker", or the player of the match
    int   fielderId  = -1;  // for the role "fielder1": he took the catch, or ran somebody out
    int   winnerTeam = -1;
    Sight hidden     = Sight::None;
};

// Fills the roles of a timeline: uses the actors on the field, and dresses extras for the rest. Actors without a part who would
// be in the way are hidden. The destructor undoes all this.
class CutSceneCast
{
public:
    CutSceneCast(const GamePlayController& play, Director& director, const CastCall& call);
    ~CutSceneCast();
    CutSceneCast(const CutSceneCast&)            = delete;
    CutSceneCast& operator=(const CutSceneCast&) = delete;

private:
    struct Person
    {
        std::string role;  // empty: a fielder, who can take any fielder's role
        GameObject* model;
        Sight       sight;
        int         playerId = -1;
        bool        isCast   = false;
    };

    void    FindPeople(const GamePlayController& play, const CastCall& call);
    Person* FindCaptain(const MatchInfo& match, const std::vector<std::string>& roles);
    Person* FindFor(const std::string& role);
    void    Lend(const std::string& role, Person& person);
    void    AddExtra(const std::string& role, const MatchInfo* match, const CastCall& call);
    void    Hide(const GameObject& model);

    Director&                       m_Director;
    std::vector<Person>             m_People;
    std::vector<Handle<GameObject>> m_Extras;
    std::vector<Handle<Component>>  m_HiddenRenderers;
};
