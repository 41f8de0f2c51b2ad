/*
 * Fills two popups: one with an icon and buttons that run the caller's actions, and a plain one
 * with a title and a text. OnInitialize connects the buttons by index, and UpdateView only
 * exchanges the actions stored under the same index, so repeated updates don't add further click
 * listeners. A press closes the popup, takes its action out of the list and runs it.
 */
#include "ui/notices/SpecialCasePopup.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Text.h"
#include "ui/widgets/UIGenericButton.h"

REFLECT_ENUM(Orvel::UI::PopupMessageType, None, Warning, Error, Maintainance)

REFLECT(Orvel::UI::SpecialCasePopup)
{
    Base<AbstractAnimatableResuableUI>();
    FIELD(m_HeaderText);
    FIELD(m_MessageText);
    FIELD(m_MessageType);
    FIELD(m_Buttons);
}

REFLECT(Orvel::UI::InfoPopupView)
{
    Base<AbstractAnimatableResuableUI>();
    FIELD(m_TitleText);
    FIELD(m_MessageText);
}

namespace Orvel::UI
{
namespace
{
// By PopupMessageType
constexpr std::array MessageIcons{ "", "warn", "cross", "gear" };
}

void SpecialCasePopup::OnInitialize()
{
    // One place for each handle, even an empty one, so that an index means the same in both lists.
    m_Actions.resize(m_Buttons.size());
    for (std::size_t i = 0; i < m_Buttons.size(); ++i)
        if (const UIGenericButton* button = m_Buttons[i].Get())
            button->GetButton()->onClick.Add(*this, [this, i] { OnPressed(i); });
}

void SpecialCasePopup::OnPressed(std::size_t index)
{
    // Closes first, because the action may show it again.
    Close();
    // The exchange empties the place, so another press doesn't run the action twice. The action
    // runs from a local copy, because it may call UpdateView, which overwrites that place.
    if (const std::function<void()> action = std::exchange(m_Actions[index], {}))
        action();
}

void SpecialCasePopup::UpdateView(PopupViewData data)
{
    if (Text* header = m_HeaderText.Get())
        header->SetText(data.header);
    if (Text* message = m_MessageText.Get())
        message->SetText(data.message);
    if (Icon* icon = m_MessageType.Get())
    {
        // The number of the type is the index: Warning is 1 and gives "warn".
        icon->SetIcon(MessageIcons[static_cast<std::size_t>(data.messageType)]);
        icon->GetGameObject().SetActive(data.messageType != PopupMessageType::None);
    }

    const std::string*     names[]   = { &data.button1Name, &data.button2Name };
    std::function<void()>* actions[] = { &data.button1Action, &data.button2Action };
    // Bounded by both lists: with one button the second name and action are ignored, and a third
    // button would be left as it is.
    for (std::size_t i = 0; i < std::min(m_Buttons.size(), std::size(names)); ++i)
    {
        UIGenericButton* button = m_Buttons[i].Get();
        if (!button)
            continue;
        button->SetUIButtonType(*names[i], i == 0 ? ButtonType::BLUE : ButtonType::LIGHTBLUE);
        button->GetGameObject().SetActive(!names[i]->empty());
        m_Actions[i] = std::move(*actions[i]);
    }
}

void InfoPopupView::UpdateMessage(const std::string& title, const std::string& message)
{
    if (Text* text = m_TitleText.Get())
        text->SetText(title);
    if (Text* text = m_MessageText.Get())
        text->SetText(message);
}
}
