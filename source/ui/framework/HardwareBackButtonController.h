#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "ui/framework/Contract.h"

#include <vector>

namespace Orvel
{
// Hands the back key to one listener: a popup before the overlay below it, an overlay before its screen.
class HardwareBackButtonController : public Component
{
    REFLECTED(HardwareBackButtonController);

public:
    // Of equal priority, the one added last comes first. Adding again moves it there.
    static void AddListener(IBackListener& listener);
    static void RemoveListener(IBackListener& listener);

    // When a scene ends. What lives on across scenes goes on listening.
    static void Dispose();

protected:
    void OnFrame() override;

private:
    static inline Handle<HardwareBackButtonController> s_Instance;

    std::vector<Handle<IBackListener>> m_BackButtonListeners;  // the highest priority first
};
}
