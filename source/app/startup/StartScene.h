#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class GameObject;

// The start of the game before there was a GameLaunchSequence; only the scene OlderBoot uses it. Asks for permissions, checks the
// tables, asks for consent, and opens the sign-in scene.
class StartScene : public Component
{
    REFLECTED(StartScene);

protected:
    void OnStart() override;

private:
    enum class Answer { Accept, Decline, PrivacyPolicy };

    void RequestPermissions();
    void OnPermissionsCheckFinished();
    void OnPrivacyPolicy(int answer);
    void StartGame();
    void LoadSignIn();

    Handle<GameObject> m_GdprConsent;
    Handle<GameObject> m_Waiting;
};
