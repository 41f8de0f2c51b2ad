#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>

class FTUEPopUp;
class NetworkPopup;

// The controller of the scene OlderViews: opens a panel with a button for each older view.
class OlderViews : public Component
{
    REFLECTED(OlderViews);

protected:
    void OnStart() override;

private:
    void ShowNextTopic();
    void HideCoach();
    void ShowWelcome();
    void ShowNetworkPopup();
    void ShowForAWhile(const std::string& overlay);
    void ShowDialog(const std::string& name);
    void ShowPart(const std::string& name);  // of the panel
    void HidePart(const std::string& name);

    static void SetPartShown(const std::string& name, bool isShown);

    Handle<FTUEPopUp>    m_Coach;
    Handle<NetworkPopup> m_NetworkPopup;
    int                  m_Topic = 0;
};
