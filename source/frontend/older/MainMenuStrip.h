#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <cstdint>
#include <string>

class GameObject;
class IUIState;
class Text;

// A limited offer, as the server describes it. Its end is in UTC.
struct LimitedOfferRemoteData
{
    bool isActive = false;
    int  yy = 0, MM = 0, dd = 0, hh = 0, mm = 0;

    std::int64_t GetTimeRemaining(std::int64_t nowUtcTicks) const;  // seconds; none or less once it is over
};

std::string DescribeTimeLeft(std::int64_t seconds);  // "01D: 05m"; nothing for less than a minute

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
    LimitedOfferRemoteData m_LimitedOfferData;  // the server's; without one there is none
};

// What lay along its foot: one upload of the progress a run, the reward multiplier explained, and signing out.
class MainMenuFooterView : public Component
{
    REFLECTED(MainMenuFooterView);

private:
    void OnClickMoreGames();
    void OnClickSync();
    void OnClickReward();
    void OnClickSignOut();

    static inline bool sb_HasSyncedOnceInASession = false;
};
}
