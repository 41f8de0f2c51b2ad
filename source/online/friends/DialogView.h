#pragma once

#include "ui/framework/AbstractResuableUI.h"

#include <functional>
#include <string>

// While a friend makes up his mind. The player can take the invitation back.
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
