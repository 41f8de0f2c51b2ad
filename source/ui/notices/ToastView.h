/*
 * Declares a view that keeps one text in sight and the others in a queue.
 */
#pragma once

#include "engine/time/Tweens.h"
#include "ui/framework/AbstractResuableUI.h"

#include <deque>
#include <string>

namespace Orvel::UI
{
// A short message that disappears automatically. Further messages wait; repeated ones are dropped.
class ToastView : public AbstractResuableUI
{
    REFLECTED(ToastView);

public:
    void UpdateMessage(const std::string& message);

protected:
    void OnInitialize() override;
    void OnDispose() override;

private:
    void ShowNext();

    Handle<Text>            m_Message;
    // No longer part of m_Messages, and only meaningful while m_IsMessageShown is true.
    std::string             m_Shown;
    std::deque<std::string> m_Messages;
    bool                    m_IsMessageShown = false;
    // Spent twice on each message, once to appear and once to disappear.
    float                   m_FadeSeconds    = 0.5f;
    float                   m_StaySeconds    = 1.5f;
};
}
