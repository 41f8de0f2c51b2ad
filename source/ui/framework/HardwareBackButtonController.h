#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "ui/framework/Contract.h"

#include <vector>

namespace Orvel
{
// Passes the back key to one listener: first a popup, then an overlay, then the screen.
class HardwareBackButtonController : public Component
{
    REFLECTED(HardwareBackButtonController);

public:
    // Of listeners with equal priority, the last one added gets the key. Adding one again makes it the last.
    static void AddListener(IBackListener& listener);
    static void RemoveListener(IBackListener& listener);

    static bool GetIsFirst(const IBackListener& listener);  // whether it would get the key: nothing lies over it

    static bool GetIsSecondPress();  // whether the last two presses followed each other like a double click

    // At the end of a scene. Listeners that outlive scenes stay.
    static void Dispose();

protected:
    void OnFrame() override;

private:
    static inline Handle<HardwareBackButtonController> s_Instance;

    std::vector<Handle<IBackListener>> m_BackButtonListeners;  // the highest priority first
    double                             m_LastPress      = -1;
    double                             m_SecondsBetween = 1;  // the last two presses
};
}
