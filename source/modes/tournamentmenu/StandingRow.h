/*
 * Declares a row that copies a team's performance into its texts and leaves the ranking to the
 * caller.
 */
#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class Image;
class TeamSign;
class Text;
namespace TournamentFactory
{
struct TeamPerformance;
}

// A team's line in the points table.
class StandingRow : public Component
{
    REFLECTED(StandingRow);

public:
    // The place counts from 1 and also picks the striping, unless isUsers asks for the chosen
    // look.
    void Show(const TournamentFactory::TeamPerformance& team, int place, bool isUsers, bool isQualified);

private:
    Handle<Text>       m_Place;
    Handle<TeamSign>   m_Side;
    Handle<GameObject> m_Qualifies;
    Handle<Text>       m_Match;
    Handle<Text>       m_Won;
    Handle<Text>       m_Loss;
    Handle<Text>       m_Tie;
    Handle<Text>       m_Pts;
    Handle<Text>       m_Nrr;
};
