/*
 * Describes two popups and the data for the first. A caller fills a PopupViewData and passes it to
 * UpdateView, which moves the actions into m_Actions, where they wait for a press.
 */
#pragma once

#include "ui/framework/AbstractResuableUI.h"

#include <functional>
#include <string>
#include <vector>

class Icon;
class UIGenericButton;

namespace Orvel::UI
{
// The order matters, since the values are indexes into the list of icons. A new value needs an
// icon at the same place.
enum class PopupMessageType { None, Warning, Error, Maintainance };

struct PopupViewData
{
    std::string           header;
    std::string           message;
    PopupMessageType      messageType = PopupMessageType::None;
    std::string           button1Name;  // empty: the button is hidden
    // May be empty; a press then only closes the popup.
    std::function<void()> button1Action;
    std::string           button2Name;
    std::function<void()> button2Action;
};

// A warning with an icon and up to two buttons.
class SpecialCasePopup : public AbstractAnimatableResuableUI
{
    REFLECTED(SpecialCasePopup);

public:
    // Takes the data by value, because the actions are moved out of it.
    void UpdateView(PopupViewData data);

protected:
    void OnInitialize() override;

private:
    void OnPressed(std::size_t index);

    Handle<Text>                         m_HeaderText;
    Handle<Text>                         m_MessageText;
    Handle<Icon>                         m_MessageType;
    std::vector<Handle<UIGenericButton>> m_Buttons;
    // Gets the length of m_Buttons in OnInitialize, so UpdateView must not run before that.
    std::vector<std::function<void()>>   m_Actions;
};

// A title, a text, and a button that closes it.
class InfoPopupView : public AbstractAnimatableResuableUI
{
    REFLECTED(InfoPopupView);

public:
    void UpdateMessage(const std::string& title, const std::string& message);

protected:
    void OnHardwareBackClick() override { Close(); }

private:
    Handle<Text> m_TitleText;
    Handle<Text> m_MessageText;
};
}
