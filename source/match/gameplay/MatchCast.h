#pragma once

#include "match/cast/PlayerLook.h"

#include <array>
#include <memory>

class GamePlayController;
class Texture;

// Who of the two elevens stands where on the field. Everybody there wears his own face, name and number, and his side's kit.
class MatchCast
{
public:
    // While a loading screen covers the match: reads both kits and dresses the umpires. The toss may still swap the sides.
    void Prepare(const GamePlayController& play);

    // Before every ball: a player who has come in since steps into his model.
    void Update(const GamePlayController& play);

    // Batsmen wear helmets against pace and caps against spin. Fielders get theirs with their places.
    void HandOutHeadgear(const GamePlayController& play) const;

private:
    void ChangeKits(const GamePlayController& play);
    void UpdateBatsmen(const GamePlayController& play);
    void UpdateFielders(const GamePlayController& play);

    TeamLook m_Batting, m_Bowling;

    // Both jerseys stay in memory while the sides swap.
    std::array<std::shared_ptr<Texture>, 2> m_Jerseys;

    // By their ids; 0: nobody yet
    std::array<int, 2> m_Batsmen{};
    std::array<int, 9> m_Fielders{};
    int                m_Bowler  = 0;
    int                m_Keeper  = 0;
    int                m_Innings = -1;
};
