#pragma once

#include "online/results/MultiplayerMatchResult.h"

// The result of a match between two teams of two, with the player's progress towards the room's reward
class Multiplayer2PVs2PMatchResult : public MultiplayerMatchResult
{
    REFLECTED(Multiplayer2PVs2PMatchResult);

public:
    void UpdateView(const OnlineSummary& summary);

protected:
    void OnHardwareBackClick() override;  // does nothing while the reward can be collected
    void OnClickReport() override;        // asks which player to report

private:
    void ShowCollect(bool isDue);  // shows the reward first, then the exit button
    void OnCollectRewards();

    Handle<GameObject> m_ObjectiveInfoRoot;
    Handle<Text>       m_ObjectiveHeader;
    Handle<Text>       m_ObjectiveRoom;  // whose matches count
    Handle<Text>       m_ObjectivePlayed;
    Handle<Text>       m_ObjectiveInfo;
    Handle<GameObject> m_CollectButton;
    Handle<GameObject> m_NextBtn;

    int m_RoomType = 0;
};
