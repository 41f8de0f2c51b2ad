#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "engine/time/Routine.h"

#include <string>

class Ball;
class BatsmanController;
class BowlerController;
class GamePlayController;
class Text;
struct SimulatedBallData;

// The tester bats against the computer's bowlers, who change after each over. There are no fielders, but the ball is thrown
// back as if there were some, and may run a batsman out.
class BattingPractice : public Component
{
    REFLECTED(BattingPractice);

protected:
    void OnStart() override;

private:
    void        OnBallReleased();
    void        ChangeBowler();
    Routine     Watch();
    Routine     Field();
    std::string Describe() const;
    void        Say(const std::string& title, const std::string& note) const;

    // When a fielder would have reached the ball
    const SimulatedBallData* FindFielded() const;

    Handle<GamePlayController> m_Play;
    Handle<BowlerController>   m_Bowler;
    Handle<BatsmanController>  m_Batsmen;
    Handle<Ball>               m_Ball;
    Handle<Text>               m_Title, m_Note;
    std::string                m_Delivery;  // "Out swinger, 141 km/h"
    int                        m_Who   = -1;
    int                        m_Balls = 0;
    int                        m_Runs  = 0;  // in this over
};
