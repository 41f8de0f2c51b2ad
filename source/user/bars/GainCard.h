#pragma once

#include "core/sound/SoundEventID.h"
#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/scenes/Component.h"
#include "engine/time/Routine.h"
#include "ui/framework/Contract.h"

#include <deque>
#include <functional>
#include <string>

class GameObject;
class Icon;
class Text;

// Shows what the player has got on a large card, one thing after the other: the part GainCard of UI/Bars.
class GainCard : public Component, public Orvel::IBackListener
{
    REFLECTED(GainCard);

public:
    struct Gain
    {
        std::string           icon;
        int                   amount = 0;
        SoundEventID          sound{};
        std::function<void()> onShown;
    };
    Listeners<> onFinishAnimation;  // the last card has closed

    void Show(Gain gain);

    // The back key is a press, too: it doesn't leave the screen below.
    bool OverrideBack() const override { return false; }
    int  Priority() const override { return 10; }  // like the views that lie over a screen
    void OnBackEvent() override { Skip(); }

protected:
    void OnDisable() override;

private:
    Routine ShowGains();
    void    Skip();  // a press anywhere: on to the next card

    Handle<GameObject> m_Scrim;
    Handle<GameObject> m_Card;
    Handle<Icon>       m_GainIcon;
    Handle<Text>       m_GainValue;
    std::deque<Gain>   m_Gains;  // the card shows the first one
};
