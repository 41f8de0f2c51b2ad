#pragma once

#include "match/cast/PlayerLook.h"

#include <array>
#include <memory>

class GamePlayController;
class Texture;

// Which players of the two elevens stand on the field. Each gets his own face, name and number, and his side's kit.
class MatchCast
{
public:
    // Called while a loading screen covers the match: loads both kits and dresses the umpires. The toss may still swap the
    // sides.
    void Prepare(const GamePlayController& play);

    // Called before every ball: puts new players into the models.
    void Update(const GamePlayController& play);

    // Batsmen wear helmets against pace and caps against spin. Fielders get their headgear with their places.
    void HandOutHeadgear(const GamePlayController& play) const;

private:
    void ChangeKits(const GamePlayController& play);
    void UpdateBatsmen(const GamePlayController& play);
    void UpdateFielders(const GamePlayController& play);

    TeamLook m_Batting, m_Bowling;

    // Keeps both jerseys in memory, so that the sides can swap.
    std::array<std::shared_ptr<Texture>, 2> m_Jerseys;

    // Ids of the players in the models; 0: nobody yet
    std::array<int, 2> m_Batsmen{};
    std::array<int, 9> m_Fielders{};
    int                m_Bowler  = 0;
    int                m_Keeper  = 0;
    int                m_Innings = -1;
};
