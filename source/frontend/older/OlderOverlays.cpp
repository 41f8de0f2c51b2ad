#include "frontend/older/OlderOverlays.h"

#include "core/settings/Release.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "ui/SceneParts.h"
#include "ui/notices/CommonUIHandler.h"

REFLECT(WelcomeView)
{
    Base<AbstractAnimatableResuableUI>();
    METHOD(OnClickStart);
}

REFLECT(VersionPanelView)
{
    Base<AbstractResuableUI>();
    FIELD(m_VersionText);
}

REFLECT(RestartPopup)
{
    Base<AbstractAnimatableResuableUI>();
}

REFLECT(NoInternetPopup)
{
    Base<AbstractAnimatableResuableUI>();
}

REFLECT(NetworkPopup)
{
    FIELD(m_Message);
    METHOD(OnClickButton);
}

void WelcomeView::OnClickStart()
{
    if (const std::function<void()> onStart = m_OnStart)
        onStart();
}

void VersionPanelView::OnInitialize()
{
    m_VersionText.Get()->SetPlainText("Version:" + Release::Load().version);
}

void NoInternetPopup::OnHardwareBackClick()
{
    CommonUIHandler::Instance().ShowMessage("Back key functionality is not available here.", false);
}

void NetworkPopup::UpdateView(const std::string& message, std::function<void()> onClick)
{
    SetWords(m_Message, message);
    m_ButtonClickHandler = std::move(onClick);
    GetGameObject().SetActive(true);
}

void NetworkPopup::Hide()
{
    m_ButtonClickHandler = nullptr;
    GetGameObject().SetActive(false);
}

void NetworkPopup::OnClickButton()
{
    // A copy: the handler may hide the panel, which forgets it.
    if (const std::function<void()> onClick = m_ButtonClickHandler)
        onClick();
}
