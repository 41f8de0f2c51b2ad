#pragma once

#include "ui/framework/AbstractResuableUI.h"

#include <functional>
#include <string>

// Shown while a friend hasn't answered an invitation. The player can withdraw it.
class DialogView : public AbstractAnimatableResuableUI
{
    REFLECTED(DialogView);

public:
    void SetState(const std::string& message, std::function<void()> onCancel);

protected:
    void OnHardwareBackClick() override { Cancel(); }

private:
    void Cancel();

    Handle<Text>          m_State;
    std::function<void()> m_OnCancel;
};
