#pragma once

#include "core/defines/TournamentType.h"
#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "ui/framework/AnimatableState.h"

class Image;
class Text;
class UIGenericButton;

// A tournament that the poll has opened, whatever it costs to unlock.
class PollCard : public Component
{
    REFLECTED(PollCard);

public:
    void Show(TournamentType type);

private:
    void OnPlay();

    Handle<Image>           m_Picture;
    Handle<Image>           m_Trophy;
    Handle<Text>            m_Name;
    Handle<Text>            m_Info;
    Handle<UIGenericButton> m_Play;

    TournamentType m_Type = TournamentType::NONE;
};

// The one of today and the one of this week.
class FBPollView : public Orvel::UI::AnimatableState
{
    REFLECTED(FBPollView);

protected:
    void OnShow() override;

private:
    Handle<PollCard> m_Daily;
    Handle<PollCard> m_Weekly;
};
