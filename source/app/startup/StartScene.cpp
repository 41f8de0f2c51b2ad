/*
 * Runs the start as a chain of delayed calls and callbacks: permissions, then the tables, then the
 * consent panel if no answer is stored. With or without the panel, the chain ends in StartGame,
 * which opens the sign-in scene after a pause.
 */
#include "app/startup/StartScene.h"

#include "app/startup/DamagedGame.h"
#include "app/startup/PermissionController.h"
#include "data/tables/GameDataReader.h"
#include "engine/WhileAlive.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/Button.h"
#include "engine/ui/Language.h"
#include "engine/ui/Ui.h"
#include "ui/SceneParts.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/notices/SpecialCasePopup.h"

REFLECT(StartScene)
{
    FIELD(m_GdprConsent);
    FIELD(m_Waiting);
    METHOD(RequestPermissions);
    METHOD(OnPrivacyPolicy);
    METHOD(LoadSignIn);
}

namespace
{
constexpr const char* AnswerKey   = "gdpr";
constexpr const char* FirstRunKey = "InitialValue";
}

void StartScene::OnStart()
{
    constexpr float SecondsToPermissions = 2;

    SetShown(m_GdprConsent, false);
    Preferences::Get().SetInt(FirstRunKey, 1);
    CallLater(&StartScene::RequestPermissions, SecondsToPermissions);
}

void StartScene::RequestPermissions()
{
    // The check may finish late, so the callback is tied to the life of this component.
    PermissionController::Instance()->CheckPermissions(WhileAlive(*this, [this] { OnPermissionsCheckFinished(); }));
}

void StartScene::OnPermissionsCheckFinished()
{
    if (!GameDataReader::Instance().LoadData())
        return ShowDamagedGame();
    // Any stored answer counts, also Decline, so the panel doesn't come back after either.
    if (Preferences::Get().GetHas(AnswerKey))
        return StartGame();
    SetShown(m_Waiting, false);
    SetShown(m_GdprConsent, true);
    Ui::Get().focus.Set(m_GdprConsent.Get()->GetBelow<Button>());
}

void StartScene::OnPrivacyPolicy(int answer)
{
    // Reading the policy (2) is no answer: nothing is stored and the panel stays. Only 0 and 1 go
    // on.
    if (static_cast<Answer>(answer) == Answer::PrivacyPolicy)
        return ResuableUIContainer::Show<Orvel::UI::InfoPopupView>()->UpdateMessage(
            "Privacy", Language::Get().Translate("PRIVACY_POLICY"));
    Preferences::Get().SetInt(AnswerKey, answer);
    // Saved before the pause, so that quitting during it doesn't bring the question back.
    Preferences::Get().SaveNow();
    SetShown(m_GdprConsent, false);
    SetShown(m_Waiting, true);
    StartGame();
}

void StartScene::StartGame()
{
    constexpr float SecondsToSignIn = 3;
    CallLater(&StartScene::LoadSignIn, SecondsToSignIn);
}

void StartScene::LoadSignIn()
{
    Scenes::Get().Load("LoginScene");
}
