#pragma once

#include "ui/framework/AnimatableState.h"

class LongList;
class Text;

// All players by their trophies, as the server has them.
class MultiplayerLeaderboards : public Orvel::UI::AnimatableState
{
    REFLECTED(MultiplayerLeaderboards);

public:
    bool isComingFromPlayerProfileView = false;  // and goes back there

    void OnClickBack() override;

protected:
    void OnShow() override;

private:
    void Fill(bool isDone);

    Handle<LongList>   m_List;
    Handle<GameObject> m_Notice;
    Handle<Text>       m_NoticeText;
};
