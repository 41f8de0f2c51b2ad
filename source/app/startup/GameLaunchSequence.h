#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class Button;
class Text;
class Toggle;

// From the login scene to the sign-in: reads the tables, asks for the player's consent once per installation, and then for the
// system's permissions.
class GameLaunchSequence : public Component
{
    REFLECTED(GameLaunchSequence);

public:
    // For the consent panel's controls
    void OnGDPRAccepted();
    void OnSignIn();  // for a player who has played on another device
    void OnQuit();
    void OnPrivacy();

protected:
    void OnStart() override;

private:
    Routine LoadGame();
    Routine AcceptAfterWaiting();
    void    ShowConsentPanel(bool isShown);
    void    OnPermissionGranted();

    Handle<Text>       m_WaitingText;
    Handle<Button>     m_AgreeButton;
    Handle<GameObject> m_SignInButton;
    Handle<Toggle>     m_StatisticsToggle;  // whether the game may collect statistics about how he plays
    Handle<GameObject> m_GDPRObject;        // the consent panel
    float              m_DotSeconds = 0.3f;
    bool               m_HasAccount = false;
};
