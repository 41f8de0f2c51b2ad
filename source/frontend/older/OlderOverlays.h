#pragma once

#include "engine/Handle.h"
#include "ui/framework/AbstractResuableUI.h"

#include <functional>
#include <string>
#include <vector>

class GameObject;
class Text;

// A welcome message with one button, whose action the caller sets.
class WelcomeView : public AbstractAnimatableResuableUI
{
    REFLECTED(WelcomeView);

public:
    void UpdateView(std::function<void()> onStart) { m_OnStart = std::move(onStart); }

private:
    void OnClickStart();

    std::function<void()> m_OnStart;
};

// Our other games, each with a button to its store page.
class MoreGamesView : public AbstractAnimatableResuableUI
{
    REFLECTED(MoreGamesView);

protected:
    void OnInitialize() override;
    void OnHardwareBackClick() override { Close(); }

private:
    void OnMoreGameClick(int game);

    std::vector<Handle<GameObject>> m_Games;
    Handle<GameObject>              m_NoGames;
};

// The game's version, in a corner.
class VersionPanelView : public AbstractResuableUI
{
    REFLECTED(VersionPanelView);

protected:
    void OnInitialize() override;

private:
    Handle<Text> m_VersionText;
};

// A message that the match is being restarted. The caller hides it.
class RestartPopup : public AbstractAnimatableResuableUI
{
    REFLECTED(RestartPopup);
};

// A message that there is no connection. The caller hides it. The back key does nothing.
class NoInternetPopup : public AbstractAnimatableResuableUI
{
    REFLECTED(NoInternetPopup);

protected:
    void OnHardwareBackClick() override;
};

// A message with one button, as a panel of a screen. The button doesn't close it.
class NetworkPopup : public Component
{
    REFLECTED(NetworkPopup);

public:
    void UpdateView(const std::string& message, std::function<void()> onClick);
    void Hide();

private:
    void OnClickButton();

    Handle<Text>          m_Message;
    std::function<void()> m_ButtonClickHandler;
};
