/*
 * One form for signing in, creating an account and deleting it; m_IsDeletion decides which fields
 * are shown and what the main button does. Send passes the name and password to AccountManager,
 * whose answer comes back through a shared event to OnAnswer, while Delete gets its answer in a
 * callback. m_IsWaiting is set from the request to its answer: it locks the buttons, Enter and the
 * back key, and tells OnAnswer that an answer is expected.
 */
#include "frontend/login/AccountFormView.h"

#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/Ui.h"
#include "frontend/login/ProgressQuestion.h"
#include "online/accounts/AccountLinkHandler.h"
#include "online/accounts/AccountManager.h"
#include "online/backend/Backend.h"
#include "online/cloud/CloudSave.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/SceneParts.h"
#include "ui/framework/ResuableUIContainer.h"

REFLECT(AccountFormView)
{
    Base<AbstractAnimatableResuableUI>();
    FIELD(m_NameField);
    FIELD(m_PasswordField);
    FIELD(m_ShowPassword);
    FIELD(m_HintText);
    FIELD(m_ProblemText);
    FIELD(m_CreateButton);
    FIELD(m_SignInButton);
    METHOD(OnSignIn);
    METHOD(OnCreateAccount);
    METHOD(OnHardwareBackClick);
}

// onSignedIn runs once after a successful sign-in, when the form has closed.
void AccountFormView::Open(LoginProcessType process, std::function<void()> onSignedIn)
{
    AccountFormView* form = ResuableUIContainer::Show<AccountFormView>();
    form->m_Process       = process;
    form->m_OnDone        = std::move(onSignedIn);
    form->ShowFields(false);
}

void AccountFormView::OpenForDeletion()
{
    // The process and callback of an earlier Open may remain; deletion uses neither.
    ResuableUIContainer::Show<AccountFormView>()->ShowFields(true);
}

// The sign-in button doubles as the delete button, so its label changes here and OnSignIn picks
// the action.
void AccountFormView::ShowFields(bool isDeletion)
{
    m_IsDeletion = isDeletion;
    m_NameField.Get()->GetGameObject().SetActive(!isDeletion);
    m_CreateButton.Get()->GetGameObject().SetActive(!isDeletion);
    SetWords(m_HintText, isDeletion ? "Your password, please. Everything is deleted then, for good."
                                    : "With a name and a password you find your progress on every device.");
    m_SignInButton.Get()->GetGameObject().GetBelow<Text>()->SetText(isDeletion ? "Delete" : "Sign in");
    Ui::Get().focus.Offer((isDeletion ? m_PasswordField : m_NameField).Get());  // he can write at once
}

void AccountFormView::OnInitialize()
{
    // The event belongs to AccountManager, not to one request, so OnAnswer has to sort out what
    // isn't meant for this form.
    AccountManager::OnLinkAccountProcessComplete.AddOnce(this, &AccountFormView::OnAnswer);
    // A slip in a new password that nobody saw would keep the player from his progress on other devices.
    m_ShowPassword.Get()->onChanged.Add(*this, [this](bool isShown) { m_PasswordField.Get()->SetIsSecret(!isShown); });
    // Deleting the account wants its button.
    m_PasswordField.Get()->onEntered.Add(*this, [this](const std::string&) {
        if (!m_IsWaiting && !m_IsDeletion)
            OnSignIn();
    });
}

// The form is reused, so nothing typed, shown or locked in an earlier visit may remain.
void AccountFormView::OnShow()
{
    m_NameField.Get()->SetText("");  // the next player may be somebody else
    m_PasswordField.Get()->SetText("");
    m_ShowPassword.Get()->SetIsOn(false);
    SetWords(m_ProblemText, "");
    SetIsWaiting(false);
}

// While waiting for the server, the form must stay open for its answer.
void AccountFormView::OnHardwareBackClick()
{
    if (!m_IsWaiting)
        Close();
}

void AccountFormView::SetIsWaiting(bool isWaiting)
{
    m_IsWaiting = isWaiting;
    m_CreateButton.Get()->SetIsInteractable(!isWaiting);
    m_SignInButton.Get()->SetIsInteractable(!isWaiting);
}

void AccountFormView::OnSignIn()
{
    m_IsDeletion ? Delete() : Send(false);
}

void AccountFormView::Delete()
{
    SetIsWaiting(true);
    SetWords(m_ProblemText, "Please wait");
    // The answer may come late and uses this form, hence WhileAlive. An empty problem means that
    // the account was deleted.
    AccountManager::Instance().DeleteUser(m_PasswordField.Get()->GetText(),
                                          WhileAlive(*this, [this](const std::string& problem) {
                                              SetIsWaiting(false);
                                              SetWords(m_ProblemText, problem);
                                              if (problem.empty())
                                                  return Close();
                                              // Without a connection, the next try needs the same one.
                                              if (Backend::Instance().GetIsReachable())
                                                  m_PasswordField.Get()->SetText("");
                                          }));
}

void AccountFormView::Send(bool isNew)
{
    const std::string &name = m_NameField.Get()->GetText(), &password = m_PasswordField.Get()->GetText();
    // Checked before waiting begins, so the player can go on typing.
    if (name.empty() || password.empty())
        return SetWords(m_ProblemText, "Please enter a name and a password.");
    // Must come before the request: OnAnswer drops whatever arrives while the form isn't waiting,
    // even an answer raised within the call below.
    SetIsWaiting(true);
    SetWords(m_ProblemText, m_Process == LoginProcessType::LinkAccount ? "Please wait, linking in progress..." : "Please wait");
    AccountManager& accounts = AccountManager::Instance();
    isNew ? accounts.Register(name, password, m_Process) : accounts.LogIn(name, password, m_Process);
}

// Ends in one of three ways: signed in, a question about which progress counts, or a problem that
// is shown in the form.
void AccountFormView::OnAnswer(bool isDone, AuthError error)
{
    // Sign-ins that were started elsewhere raise the same event, and a deletion has its own
    // callback.
    if (!m_IsWaiting || m_IsDeletion)
        return;
    SetIsWaiting(false);
    // With those, the name and the password were right, and the player signs in once he has chosen.
    const bool hasOtherAccount = error == AuthError::CredentialAlreadyInUse || error == AuthError::EmailAlreadyInUse;
    // An account that already exists counts as a successful authentication here, but not yet as a
    // login.
    AnalyticsEvent::Instance().OnGPGSAuth(isDone || hasOtherAccount, AccountManager::Instance().GetProblem());
    if (!hasOtherAccount)
        AnalyticsEvent::Instance().UserLogin(isDone);
    if (isDone)
    {
        Close();
        // Taken out before it is called, so it can't run twice, and a callback that opens this
        // form again can set its own.
        return std::exchange(m_OnDone, {})();
    }
    if (hasOtherAccount)
    {
        // Reading the progress is a second request, so the form is locked again until ask closes
        // it.
        SetIsWaiting(true);
        const auto ask = [this](const std::optional<ProgressSummary>& own) {
            Close();
            // The pointer leads into the parameter of ask and is valid only during this call; it
            // is null if no progress was read.
            AskWhichProgressCounts(
                own ? &*own : nullptr, [] { AccountLinkHandler::Begin(AccountLinkHandler::Choice::CloudProgress); },
                [] { AccountLinkHandler::Begin(AccountLinkHandler::Choice::DeviceProgress); }, {});
        };
        return CloudSave::Instance().ReadOwnProgress(WhileAlive(*this, ask), AccountManager::Instance().GetCode());
    }
    SetWords(m_ProblemText, AccountManager::Instance().GetProblem());
    // Without a connection, or for another name, the next try needs the same one.
    if (error != AuthError::InvalidCredential)
        return;
    // Only a wrong password or name gets here; after other problems the password stays for the
    // next try.
    m_PasswordField.Get()->SetText("");
    // After Enter in this field, the player types the next try at once.
    if (Ui::Get().focus.Get() == m_PasswordField.Get())
        m_PasswordField.Get()->Press();
}
