#pragma once

#include "engine/Handle.h"
#include "modes/auction/AuctionFloor.h"
#include "ui/framework/AnimatableState.h"

class GameObject;
class Text;

// The players of the current pool with their ratings and prices. Each new pool starts here. Between two players the user can
// open the list, and skip the pool.
class PlayerList : public Orvel::UI::AnimatableState
{
    REFLECTED(PlayerList);

public:
    void OnClickBack() override;

protected:
    void OnShow() override;
    void OnUpdate() override;

private:
    void Refresh();
    void PoolNext();
    void OnSkipPool();

    Handle<Text>       m_PoolNameText;
    Handle<GameObject> m_PlayerSample;
    Handle<GameObject> m_SkipPoolButton;
    Handle<GameObject> m_NextButton;
    Handle<GameObject> m_LoadingPanel;

    AuctionFloor::Stage m_ShownStage = AuctionFloor::Stage::Waiting;
    std::size_t         m_ShownCount = 0;
};
