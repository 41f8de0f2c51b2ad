#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class GameObject;

// The boot before GameLaunchSequence: permissions, a check that the game is whole, consent, and then the sign-in scene.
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
