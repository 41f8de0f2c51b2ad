#pragma once

#include "engine/Handle.h"
#include "ui/framework/AnimatableState.h"

class PlayerPreview;
class Text;

// A newspaper page with the squad that the player has just chosen.
class ArdentiaNews : public Orvel::UI::AnimatableState
{
    REFLECTED(ArdentiaNews);

public:
    void OnClickBack() override;

protected:
    void OnShow() override;

private:
    void OnNext();

    Handle<Text>          m_NewsSubHeader;
    Handle<Text>          m_FirstNames;
    Handle<Text>          m_LastNames;
    Handle<PlayerPreview> m_Captain;
};
