#pragma once

#include "engine/Handle.h"
#include "ui/framework/AbstractResuableUI.h"
#include "user/bars/GainCard.h"

// Celebrates MC and MP that the team has got, over the screen that counts them.
class TeamGainView : public AbstractResuableUI
{
    REFLECTED(TeamGainView);

public:
    static TeamGainView* Open(GainCard::Gain gain);

protected:
    void OnInitialize() override;

private:
    Handle<GainCard> m_Gains;
};
