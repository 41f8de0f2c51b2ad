/*
 * Keeps a switch's state, its marks and label, and the rule that a group has at most one toggle
 * on. A press goes through SetIsOn, which shows the new state, lets the group turn the others off
 * and calls onChanged last. Groups find toggles in the hierarchy and through Enter, which toggles
 * call when they are enabled or assigned; FindGroup then decides which of them belong.
 */
#include "engine/ui/Toggle.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/PointerWatch.h"

namespace
{
constexpr float PopScale   = 1.06f;
constexpr float PopSeconds = 0.2f;  // for growing and shrinking
}

ToggleGroup* Toggle::FindGroup() const
{
    const GameObject* parent = GetGameObject().GetParent();
    // An assigned group comes first; otherwise only the direct parent is asked, not those further
    // up.
    return m_Group || !parent ? m_Group.Get() : parent->Get<ToggleGroup>();
}

void Toggle::SetIsOn(bool isOn)
{
    ToggleGroup* group = FindGroup();
    // In a group that needs a choice, the toggle that is on refuses to go off; OnPressed
    // recognizes that by its unchanged state.
    if (m_IsOn == isOn || (!isOn && group && !group->GetAllowsNone() && group->FindOn() == this))
        return;
    m_IsOn = isOn;
    ShowState();
    if (isOn && group)
        group->OnTurnedOn(*this);
    onChanged.Call(isOn);
}

void Toggle::OnPressed()
{
    const bool wasOn = m_IsOn;
    SetIsOn(!m_IsOn);
    PointerWatch::Get().OnMeaningChanged(*this);
    if (m_IsOn)
        Pop();
    if (m_IsOn && wasOn)
        onPressedAgain.Call();
}

void Toggle::Pop()
{
    // A second tween would take the enlarged scale as its start, and return to that.
    if (Tweens::Get().GetIsAlive(m_Pop))
        return;
    m_Pop = Tweens::Get().Start({ GetTransform(),
                                  &Transform::GetLocalScale,
                                  &Transform::SetLocalScale,
                                  GetTransform().GetLocalScale() * PopScale,
                                  PopSeconds / 2,
                                  { .loops = 2, .loop = TweenOptions::Loop::BackAndForth } });
}

void Toggle::SetGroup(ToggleGroup* group)
{

    m_Group = group;
    if (group)
        group->Enter(*this);
}

void Toggle::OnEnable()
{
    Control::OnEnable();
    if (ToggleGroup* group = FindGroup())
        group->Enter(*this);
    ShowState();
}

void Toggle::ShowState()
{
    if (GameObject* mark = m_OnMark.Get())
        mark->SetActive(m_IsOn);
    if (GameObject* mark = m_OffMark.Get())
        mark->SetActive(!m_IsOn);
    if (Graphic* label = m_Label.Get())
        label->SetColor(m_IsOn ? m_OnColor : m_OffColor);
}

Toggle* ToggleGroup::FindOn() const
{
    for (Toggle* toggle : GetToggles())
        if (toggle->GetIsOn())
            return toggle;
    return nullptr;
}

std::vector<Toggle*> ToggleGroup::GetToggles() const
{
    // Toggles that were never active haven't registered themselves.
    std::vector<Toggle*> toggles = GetGameObject().GetAllBelow<Toggle>(true);
    // Adds toggles that entered from elsewhere in the hierarchy; those below the group are in the
    // list already.
    for (const Handle<Toggle>& toggle : m_Toggles)
        if (toggle && !toggle.Get()->GetGameObject().GetIsBelow(GetGameObject()))
            toggles.push_back(toggle.Get());
    // Drops toggles of nested groups, and those that now have another group.
    std::erase_if(toggles, [this](const Toggle* toggle) { return toggle->FindGroup() != this; });
    return toggles;
}

void ToggleGroup::SetAllOff()
{
    if (m_AllowsNone)
        for (Toggle* toggle : GetToggles())
            toggle->SetIsOn(false);
}

void ToggleGroup::Enter(Toggle& toggle)
{
    // Removes empty handles too; taking out the toggle itself keeps it from being listed twice.
    std::erase_if(m_Toggles, [&](const Handle<Toggle>& other) { return !other || other == &toggle; });
    m_Toggles.emplace_back(&toggle);
    if (toggle.GetIsOn())
        OnTurnedOn(toggle);
}

void ToggleGroup::OnTurnedOn(const Toggle& toggle)
{
    for (Toggle* other : GetToggles())
        if (other != &toggle && other->m_IsOn)
        {
            // Set directly, since SetIsOn(false) would refuse if FindOn met this toggle before the
            // new one, which is on already.
            other->m_IsOn = false;
            other->ShowState();
            other->onChanged.Call(false);
        }
}

REFLECT(Toggle)
{
    Base<Control>();
    FIELD(m_IsOn);
    OPTIONAL_FIELD(m_Group);
    OPTIONAL_FIELD(m_OnMark);
    OPTIONAL_FIELD(m_OffMark);
    OPTIONAL_FIELD(m_Label);
    FIELD(m_OnColor);
    FIELD(m_OffColor);
    FIELD(onChanged);
}

REFLECT(ToggleGroup)
{
    // m_Toggles isn't listed, as Enter fills it when toggles are enabled.
    FIELD(m_AllowsNone);
}
