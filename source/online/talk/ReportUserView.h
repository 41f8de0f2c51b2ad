#pragma once

#include "ui/framework/AbstractResuableUI.h"

#include <functional>
#include <string>
#include <vector>

class Control;
class Toggle;

// The player chooses whom to report. The screen that opens it handles the choice.
class ReportUserView : public AbstractAnimatableResuableUI
{
    REFLECTED(ReportUserView);

public:
    // An empty id means that no player was chosen.
    void UpdateView(std::function<void(const std::string& user)> onSend);

    // Reports the player to the server, and shows whether that has worked.
    static void Report(const std::string& user);

protected:
    void OnHardwareBackClick() override { Close(); }

private:
    void OnSend();

    Handle<Toggle>              m_ReportToggle;  // for one player; copied for each
    std::vector<Handle<Toggle>> m_ReportToggles;

    std::string                                  m_ReportID;
    std::function<void(const std::string& user)> m_SendHandler;
};
