#pragma once

#include "engine/Handle.h"
#include "ui/framework/AnimatableState.h"

#include <vector>

class GameObject;

// Which of the league's clubs the user leads.
class AuctionTeamView : public Orvel::UI::AnimatableState
{
    REFLECTED(AuctionTeamView);

public:
    void OnClickBack() override;

protected:
    void OnShow() override;

private:
    std::vector<Handle<GameObject>> m_Tiles;
};
