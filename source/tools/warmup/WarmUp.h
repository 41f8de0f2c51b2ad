#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"

#include <string_view>

class Animator;
class Text;
struct Contact;

// The ball of the warm-up. It is bowled so that the bat meets it; after that, only physics moves it. The panel calls the public
// methods.
class WarmUp : public Component
{
    REFLECTED(WarmUp);

public:
    void OnBowl();
    void OnSpeedChanged(float kmh) { m_SpeedKmh = kmh; }
    void OnNightChanged(bool isNight);
    void OnSlowMotionChanged(bool isSlow);

protected:
    void OnStart() override;
    void OnStep() override;
    void OnFrame() override;

private:
    enum class Phase { InHand, Bowled, Hit };

    void    Release();
    void    PlayShot();
    void    OnCollisionEnter(const Contact* contact);
    void    PlaySound(std::string_view name);
    Vector3 FindContactPlace() const;

    Handle<Animator>   m_Bowler;
    Handle<Animator>   m_Batsman;
    Handle<GameObject> m_FollowingCamera;  // used after the hit
    Handle<GameObject> m_DayTime;
    Handle<GameObject> m_NightTime;
    Handle<Text>       m_TitleText;
    Handle<Text>       m_NumbersText;

    Handle<GameObject> m_Hand;
    Phase              m_Phase    = Phase::InHand;
    float              m_SpeedKmh = 105;
};
