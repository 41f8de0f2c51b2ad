#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <cstdint>
#include <string>

class GameObject;
class IUIState;
class Text;

// A limited offer from the server. Its end is in UTC.
struct LimitedOfferRemoteData
{
    bool isActive = false;
    int  yy = 0, MM = 0, dd = 0, hh = 0, mm = 0;

    std::int64_t GetTimeRemaining(std::int64_t nowUtcTicks) const;  // 0 or less once it is over
};

std::string DescribeTimeLeft(std::int64_t seconds);  // "01D: 05m"; empty for less than a minute

namespace Orvel::UI
{
// Eight toggles along the top of an earlier main menu. They switch its screens, and follow the one that is shown.
class MainMenuStrip : public Component
{
    REFLECTED(MainMenuStrip);

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void ShowLimitedOffer();
    void StateChangeObserver(const Handle<IUIState>& state);
    void OnClickButton(const std::string& name);
    void OnClickLimitedOffer();

    Handle<GameObject>     m_LimitedOffer;
    Handle<Text>           m_TimeLeftText;
    LimitedOfferRemoteData m_LimitedOfferData;  // from the server; without a server there is no offer
};

// The footer of that menu: opens the trophies and the leaderboards, uploads the progress once in a run, explains the reward
// multiplier, and signs out.
class MainMenuFooterView : public Component
{
    REFLECTED(MainMenuFooterView);

protected:
    void OnStart() override;

private:
    void OnClickMoreGames();
    void OnClickAchievements();
    void OnClickLeaderboards();
    void OnClickSync();
    void OnClickReward();
    void OnClickSignOut();

    Handle<GameObject> m_Button_2XReward;
    float              m_RewardMultiplier = 1;  // above 1 during an event, which shows its button

    static inline bool sb_HasSyncedOnceInASession = false;
};
}
