#pragma once

#include "core/defines/TournamentType.h"
#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "ui/framework/AnimatableState.h"

#include <vector>

class Image;
class Text;
class UIGenericButton;

// The card of a tournament that is open because of the poll, even if it is locked otherwise.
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

// Shows the poll's tournaments of today and of this week, and the earlier ones that the player hasn't finished.
class FBPollView : public Orvel::UI::AnimatableState
{
    REFLECTED(FBPollView);

protected:
    void OnShow() override;

private:
    Handle<PollCard>              m_Daily;
    Handle<PollCard>              m_Weekly;
    Handle<PollCard>              m_SampleUnfinished;
    std::vector<Handle<PollCard>> m_Unfinished;
};
