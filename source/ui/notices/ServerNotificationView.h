#pragma once

#include "engine/time/RoutineId.h"
#include "engine/time/Tweens.h"
#include "ui/framework/AbstractResuableUI.h"

#include <string>

class Image;

namespace Orvel::UI
{
// A strip with messages about downloads and servers.
class ServerNotificationView : public AbstractResuableUI
{
    REFLECTED(ServerNotificationView);

public:
    static constexpr const char* UNABLE_TO_FORFIET = "UNABLE TO FORFEIT AT THE MOMENT";
    static constexpr const char* FORFEITING_MATCH  = "FORFEITING MATCH...";
    static constexpr const char* CONCLUDING_MATCH  = "CONCLUDING MATCH...";
    static constexpr const char* OPPONENT_FOFEITED = "OPPONENT HAS FORFEITED THE MATCH";

    // Call it after Show. Dots at the end of the message are animated. An empty message hides the strip. With 0 seconds it
    // stays until it is hidden.
    void UpdateView(const std::string& message, bool blockRaycast = false, float autoHideInTime = 0, bool greyBG = false);

    // Shows a progress bar in the strip, until the next message. From 0 to 1.
    void SetProgress(float part);

protected:
    void OnHide() override;

private:
    void TypeDots();
    void StopWaiting();

    Handle<Text>  m_MessageText;
    Handle<Image> m_Backdrop;  // over the whole screen
    Handle<Image> m_Progress;
    TweenId       m_Tweener  = TweenId::None;
    RoutineId     m_AutoHide = RoutineId::None;
};
}
