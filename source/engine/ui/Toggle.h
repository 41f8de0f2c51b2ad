#pragma once

#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Control.h"

#include <vector>

class Graphic;
class ToggleGroup;

// A switch. In a group it is one of several choices, or a tab. Without an assigned group, it uses that of its parent object.
class Toggle : public Control
{
public:
    bool GetIsOn() const { return m_IsOn; }
    void SetIsOn(bool isOn);
    void SetGroup(ToggleGroup* group);

    Listeners<bool> onChanged;
    Listeners<>     onPressedAgain;  // the chosen one of a group, which stays on

protected:
    void OnEnable() override;

    void OnPressed() override;

private:
    REFLECTED(Toggle);
    friend class ToggleGroup;

    ToggleGroup* FindGroup() const;
    void         ShowState();
    void         Pop();

    bool                m_IsOn = false;
    Handle<ToggleGroup> m_Group;
    Handle<GameObject>  m_OnMark;   // visible while it is on
    Handle<GameObject>  m_OffMark;  // visible while it is off
    Handle<Graphic>     m_Label;
    Color               m_OnColor;
    Color               m_OffColor{ 0.824f, 0.839f, 0.878f, 1 };
    TweenId             m_Pop = TweenId::None;
};

// At most one of its toggles is on, including hidden ones. When another is chosen, the old one is informed first.
class ToggleGroup final : public Component
{
public:
    bool GetAllowsNone() const { return m_AllowsNone; }

    Toggle*              FindOn() const;
    std::vector<Toggle*> GetToggles() const;
    void                 SetAllOff();  // only if the group allows it

private:
    REFLECTED(ToggleGroup);
    friend class Toggle;

    void Enter(Toggle& toggle);

    void OnTurnedOn(const Toggle& toggle);

    bool                        m_AllowsNone = false;
    std::vector<Handle<Toggle>> m_Toggles;
};
