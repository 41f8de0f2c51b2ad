/*
 * Keeps back key listeners sorted by priority and gives each press to the front one at most. The
 * list lives in a single component, which the first AddListener creates and which outlives scenes.
 * OnFrame sends a press through several checks, and one of them can use it up before the list is
 * reached. The list holds handles, which become empty when a listener is destroyed, so the methods
 * skip or erase those.
 */
#include "ui/framework/HardwareBackButtonController.h"

#include "core/context/GameContext.h"
#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Clock.h"
#include "engine/ui/Control.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/Ui.h"
#include "ui/guide/GuidedTour.h"
#include "ui/notices/CommonUIHandler.h"
#include "ui/popup/PopupBuilder.h"

REFLECT(Orvel::HardwareBackButtonController)
{}

namespace Orvel
{
void HardwareBackButtonController::AddListener(IBackListener& listener)
{
    if (!s_Instance)
    {
        GameObject& object = GameObject::Create("Hardware Back Button Controller");
        object.KeepAcrossScenes();
        s_Instance = &object.Add<HardwareBackButtonController>();
    }
    // Prevents a second entry for the same listener, and also drops empty handles.
    RemoveListener(listener);
    auto&      listeners = s_Instance.Get()->m_BackButtonListeners;
    // Finds the first listener whose priority is not higher. With priorities 10, 5, 5 in the list,
    // a new 5 goes to index 1, before both equals.
    const auto place     = std::ranges::find_if(
        listeners, [&](const Handle<IBackListener>& other) { return other && other.Get()->Priority() <= listener.Priority(); });
    listeners.insert(place, &listener);
}

void HardwareBackButtonController::RemoveListener(IBackListener& listener)
{
    if (HardwareBackButtonController* controller = s_Instance.Get())
        std::erase_if(controller->m_BackButtonListeners,
                      [&](const Handle<IBackListener>& other) { return !other || other == &listener; });
}

bool HardwareBackButtonController::GetIsFirst(const IBackListener& listener)
{
    if (!s_Instance)
        return false;
    const auto& listeners = s_Instance.Get()->m_BackButtonListeners;
    const auto  first     = std::ranges::find_if(listeners, [](const Handle<IBackListener>& other) { return bool(other); });
    return first != listeners.end() && *first == &listener;
}

bool HardwareBackButtonController::GetIsSecondPress()
{
    constexpr double DoublePressSeconds = 0.4;
    // Presses at 5.0 and 5.3 seconds give 0.3, which counts. The starting value of 1 makes this
    // false before the first press.
    return s_Instance && s_Instance.Get()->m_SecondsBetween < DoublePressSeconds;
}

void HardwareBackButtonController::Dispose()
{
    if (HardwareBackButtonController* controller = s_Instance.Get())
        std::erase_if(controller->m_BackButtonListeners, [](const Handle<IBackListener>& listener) {
            // The cast gives null for an empty handle and for a listener that isn't a component,
            // so both are removed too.
            const Component* component = dynamic_cast<const Component*>(listener.Get());
            return !component || component->GetGameObject().GetScene() != &Scenes::Get().GetKept();
        });
}

void HardwareBackButtonController::OnFrame()
{
    if (!Input::Get().GetBackWentDown())
        return;
    const double now = Clock::Get().GetRealSeconds();
    // Measured before the checks below, so presses that they use up count as well.
    m_SecondsBetween = now - std::exchange(m_LastPress, now);

    // The key first ends typing, as on a phone.
    Focus& focus = Ui::Get().focus;
    if (focus.Get() && focus.Get()->GetReadsKeys())
        return focus.EndTyping();
    // If a drop-down list is open, the key only closes that.
    if (std::ranges::any_of(GameObject::FindAll<DropDown>(), &DropDown::GetIsOpen))
        return;

    const GameContext& game = GameContext::Get();
    if (!game.GetHasGame())
        return;
    if (GuidedTour::isFTUEPlaying())
        return CommonUIHandler::Instance().ShowMessage("YOU CAN'T GO BACK AT THIS STAGE.", false);
    if (UI::PopupBuilder::isNoInternetPopupActive())
        return;

    // Afterwards the front handle is not empty, so it can be dereferenced below.
    std::erase_if(m_BackButtonListeners, [](const Handle<IBackListener>& listener) { return !listener; });
    if (m_BackButtonListeners.empty())
        return;
    IBackListener& first = *m_BackButtonListeners.front().Get();
    // A listener that overrides the key ends the press here; it is not passed on to the next one.
    if (!first.OverrideBack())
        first.OnBackEvent();
}
}
