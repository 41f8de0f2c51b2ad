#pragma once

#include "ui/framework/AbstractResuableUI.h"

class Button;
class InputField;
class Toggle;
enum class AuthError;
enum class LoginProcessType;

// Asks for the name and password of an Ardentia account, with which the player has the same progress on other devices.
class AccountFormView : public AbstractAnimatableResuableUI
{
    REFLECTED(AccountFormView);

public:
    // `onSignedIn` is called when the player is signed in.
    static void Open(LoginProcessType process, std::function<void()> onSignedIn);
    // Asks for the password again before the account is deleted.
    static void OpenForDeletion();

protected:
    void OnInitialize() override;
    void OnShow() override;
    void OnHardwareBackClick() override;

private:
    void ShowFields(bool isDeletion);
    void OnSignIn();
    void OnCreateAccount() { Send(true); }
    void Send(bool isNew);
    void OnAnswer(bool isDone, AuthError error);
    void Delete();
    void SetIsWaiting(bool isWaiting);

    Handle<InputField>    m_NameField;
    Handle<InputField>    m_PasswordField;
    Handle<Toggle>        m_ShowPassword;
    Handle<Text>          m_HintText;
    Handle<Text>          m_ProblemText;
    Handle<Button>        m_CreateButton;
    Handle<Button>        m_SignInButton;
    LoginProcessType      m_Process{};
    std::function<void()> m_OnDone;
    bool                  m_IsWaiting  = false;
    bool                  m_IsDeletion = false;
};
