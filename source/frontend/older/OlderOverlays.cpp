/*
 * Fills small overlays and answers their clicks. WelcomeView and NetworkPopup keep a function from
 * the caller and run it when their button is pressed, while MoreGamesView and VersionPanelView
 * take their contents from the Release settings when they are initialized.
 */
#include "frontend/older/OlderOverlays.h"

#include "core/settings/Release.h"
#include "data/content/ImageDownloader.h"
#include "data/content/URLImageLoader.h"
#include "engine/device/Machine.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/SceneParts.h"
#include "ui/notices/CommonUIHandler.h"

REFLECT(WelcomeView)
{
    Base<AbstractAnimatableResuableUI>();
    METHOD(OnClickStart);
}

REFLECT(MoreGamesView)
{
    Base<AbstractAnimatableResuableUI>();
    FIELD(m_Games);
    FIELD(m_NoGames);
    METHOD(OnMoreGameClick);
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
    // Runs a copy, so a handler that sets a new action with UpdateView doesn't destroy the
    // function that is running. With no action set, the click does nothing.
    if (const std::function<void()> onStart = m_OnStart)
        onStart();
}

void MoreGamesView::OnInitialize()
{
    const std::vector<OtherGame> games = Release::Load().otherGames;
    SetShown(m_NoGames, games.empty());
    // The number of buttons is fixed by m_Games: with 5 buttons and 3 games the last two are
    // hidden, and games beyond the last button aren't shown.
    for (std::size_t i = 0; i < m_Games.size(); ++i)
    {
        SetShown(m_Games[i], i < games.size());
        if (i >= games.size())
            continue;
        const GameObject& button = *m_Games[i].Get();
        button.GetBelow<Text>(true)->SetPlainText(games[i].name);
        button.GetBelow<Orvel::UI::URLImageLoader>(true)->SetUrl(games[i].picture, ImageDownloader::GetIdOf(games[i].picture));
    }
}

void MoreGamesView::OnMoreGameClick(int game)
{
    // The index must be the position that OnInitialize used for the button; at() throws for one
    // outside the list.
    const OtherGame chosen = Release::Load().otherGames.at(static_cast<std::size_t>(game));
    AnalyticsEvent::Instance().Send("click_more_games", { chosen.name }, AnalyticsEvent::Tail::Full);
    Machine::Get().OpenAddress(chosen.storePage);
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
    // Also releases whatever the handler captured, so a hidden panel keeps nothing of the
    // caller's.
    m_ButtonClickHandler = nullptr;
    GetGameObject().SetActive(false);
}

void NetworkPopup::OnClickButton()
{
    // Calls a copy, because the handler may hide the panel, which deletes the original.
    if (const std::function<void()> onClick = m_ButtonClickHandler)
        onClick();
}
