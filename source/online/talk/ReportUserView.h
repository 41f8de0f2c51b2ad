#pragma once

#include "ui/framework/AbstractResuableUI.h"

#include <functional>
#include <string>
#include <vector>

class Control;
class Toggle;

// Which of the other players misbehaves. The screen that opens it decides what follows.
class ReportUserView : public AbstractAnimatableResuableUI
{
    REFLECTED(ReportUserView);

public:
    // An empty id: nobody was chosen.
    void UpdateView(std::function<void(const std::string& user)> onSend);

    // Tells the server of him, and the player how that went.
    static void Report(const std::string& user);

protected:
    void OnHardwareBackClick() override { Close(); }

private:
    void OnSend();

    Handle<Toggle>              m_ReportToggle;  // of one player; the sample of them all
    std::vector<Handle<Toggle>> m_ReportToggles;

    std::string                                  m_ReportID;
    std::function<void(const std::string& user)> m_SendHandler;
};
