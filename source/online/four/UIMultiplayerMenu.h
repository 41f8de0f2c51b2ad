#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>

struct MLEventData;
class Text;

// The older lobby: choose the length of a match, and see both players' names. `./play --scene UI_Multiplayer_Menu`
class UIMultiplayerMenu : public Component
{
    REFLECTED(UIMultiplayerMenu);

protected:
    void OnStart() override;
    void OnFrame() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    enum class Panel { None, Home, MatchMaking, Resume };

    void ShowPanel(Panel panel);
    void OnOvers(int overs);
    void StartMatchMaking();
    void SetUserInfo();
    void SetOpponentInfo();
    void SetDescText(const std::string& words);
    void OnYes();
    void OnNo();
    void ForgetMatch();
    void AskAgain();
    void OnBack();
    void OnMLEvent(const MLEventData& news);
    void OnFailed(bool);
    void ChangeScene();

    Handle<GameObject> m_MatchMakingRoot;
    Handle<GameObject> m_MultiplayerHomeScreen;
    Handle<GameObject> m_MatchResume;
    Handle<GameObject> m_BackBtn;
    Handle<Text>       m_DescriptionText;
    Handle<Text>       m_Player1;
    Handle<Text>       m_Player2;

    int   m_Overs           = 2;
    float m_SecondsToChange = -1;  // until the scene changes; below 0: not yet
};
