#pragma once

#include "online/results/MultiplayerMatchResult.h"

// The end of a match between two teams of two, and how far the player is on his way to the room's reward
class Multiplayer2PVs2PMatchResult : public MultiplayerMatchResult
{
    REFLECTED(Multiplayer2PVs2PMatchResult);

public:
    void UpdateView(const OnlineSummary& summary);

protected:
    void OnHardwareBackClick() override;  // the reward may still wait
    void OnClickReport() override;        // asks of whom

private:
    void ShowCollect(bool isDue);  // first the reward, then the way out
    void OnCollectRewards();

    Handle<Text>       m_UserPartners;
    Handle<Text>       m_OpponentPartners;
    Handle<GameObject> m_ObjectiveInfoRoot;
    Handle<Text>       m_ObjectiveHeader;
    Handle<Text>       m_ObjectiveInfo;
    Handle<GameObject> m_CollectButton;
    Handle<GameObject> m_NextBtn;

    int m_RoomType = 0;
};
