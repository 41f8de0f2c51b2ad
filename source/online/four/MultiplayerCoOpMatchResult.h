#pragma once

#include "online/results/MultiplayerMatchResult.h"

class MPTimerCard;
class ThumbToggleAnimator;

// The result of a match that two players have played together against the computer
class MultiplayerCoOpMatchResult : public MultiplayerMatchResult
{
    REFLECTED(MultiplayerCoOpMatchResult);

public:
    void UpdateView(const OnlineSummary& summary);

protected:
    void                OnClickReport() override;
    const SeatedPlayer* FindReported() const override;  // the partner

private:
    Handle<ThumbToggleAnimator>      m_UserThumbIcon;
    std::vector<Handle<MPTimerCard>> m_Partners;
};
