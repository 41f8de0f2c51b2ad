#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>

class Animator;
class Ball;
class InputField;
class LineRenderer;
class Text;
struct BatsmanShotData;
struct BowlerDeliveryConfigurationKV;

// Bowls balls to a batsman who plays the shot that the tester has chosen. The panel calls the public methods.
class BallPreview : public Component
{
    REFLECTED(BallPreview);

public:
    void OnBowl();

protected:
    void OnStart() override;
    void OnStep() override;
    void OnFrame() override;

private:
    void ReadBall(const std::string& words);
    void ReadShot(const std::string& words);
    void Release();
    void PlayShot();

    static std::string GetResult(Ball& ball);

    Handle<Ball>         m_Ball;
    Handle<Animator>     m_Bowler;
    Handle<Animator>     m_Batsman;
    Handle<InputField>   m_Delivery;
    Handle<InputField>   m_Shot;
    Handle<Text>         m_NumbersText;
    Handle<Text>         m_ResultText;
    Handle<LineRenderer> m_Way;

    const BowlerDeliveryConfigurationKV* m_Row     = nullptr;
    const BatsmanShotData*               m_Played  = nullptr;  // null: the batsman leaves the ball
    float                                m_Length  = 5;
    float                                m_Line    = -0.2f;
    float                                m_IsEarly = 0;  // how many seconds too early
};
