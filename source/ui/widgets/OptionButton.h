/*
 * Declares a component that tells its listeners which answer was chosen. Others subscribe with a
 * method that takes the index and the id; OnValueChanged calls them, while the two pointer methods
 * only deal with the colour.
 */
#pragma once

#include "engine/Listeners.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"
#include "engine/ui/PointerListeners.h"

#include <string>

// One of several answers. Reports its number when its toggle is switched on.
class OptionButton : public Component, public PressListener
{
    REFLECTED(OptionButton);

public:
    // Index and id are only passed on to the listeners; nothing here checks that they are unique.
    int         index = 0;
    std::string id;

    // Base is separate from Owner, so that a method inherited from a base class can be given too.
    template <class Owner, class Base>
    void AddToggleSelectedListener(Owner* owner, void (Base::*method)(int, const std::string&))
    {
        m_OnToggleSelected.Add(owner, method);
    }
    template <class Owner, class Base>
    void RemoveToggleSelectedListener(Owner* owner, void (Base::*method)(int, const std::string&))
    {
        m_OnToggleSelected.Remove(owner, method);
    }

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void OnValueChanged(bool isOn);

    Listeners<int, const std::string&> m_OnToggleSelected;
    Color                              m_Color{ 0, 0, 0, 1 };  // its normal colour
};
