#pragma once

#include "ui/framework/AnimatableState.h"

class Toggle;

// The rooms for two against two: the higher the price, the more a win earns.
class Mode2PVs2PRoomView : public Orvel::UI::AnimatableState
{
    REFLECTED(Mode2PVs2PRoomView);

public:
    static constexpr int MaxMatchesForRewards = 100;

protected:
    void OnInitialize() override;
    void OnShow() override;

private:
    void OnClickButton(int room);

    std::vector<Handle<GameObject>> m_Rooms;
    Handle<Toggle>                  m_WithFriends;
};
