#include "online/accounts/AccountManager.h"

#include "core/events/Toasts.h"
#include "core/logging/LoggerUtil.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/Scheduler.h"
#include "engine/ui/Language.h"
#include "online/accounts/AccountLinkHandler.h"
#include "online/backend/AppService.h"
#include "online/backend/Backend.h"
#include "online/cloud/CloudSave.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/popup/PopupBuilder.h"
#include "user/profile/Accounts.h"
#include "user/profile/ChallengeEnergy.h"

#include <fmt/format.h>

namespace
{
constexpr int   UnknownToken = 401, Blocked = 403;
constexpr float LongestGoodbyeSeconds = 10;  // changes that can't be sent in this time stay on this device

constexpr const char* LinkAgain = "You were signed out. To keep your progress online, link your account again.";

struct LoginRequest
{
    std::string login;
    std::string password;
};

const char* DescribeRefusal(const BackendAnswer& answer)
{
    switch (answer.status)
    {
    case 0: return "The server can't be reached. Please try again later.";
    case 400: return "A name has only letters and digits, and a password at least 8 characters.";
    case 403:
        return answer.code == static_cast<int>(AuthError::InvalidCredential) ? "Wrong name or password."
                                                                             : "This account is blocked.";
    case 409: return "That name is taken.";
    case 429:
        return answer.code == static_cast<int>(AuthError::TooManyNewAccounts)
                   ? "Too many new players share your network. Please try again in an hour."
                   : "Too many tries. Please wait a minute.";
    default: return "Something went wrong. Please try again.";
    }
}

struct LoginCode
{
    std::string code;
};

struct RenameRequest
{
    std::string name;
};

struct PasswordRequest
{
    std::string password;
};

void SetIsDeletionSent(bool isSent)
{
    const Account* user = Accounts::Instance().GetUser();
    if (!user)
        return;
    Account account        = *user;
    account.isDeletionSent = isSent;
    Accounts::Instance().Update(std::move(account));
}
}

REFLECT(LoginRequest)
{
    FIELD(login);
    FIELD(password);
}
REFLECT(LoginCode)
{
    FIELD(code);
}
REFLECT(RenameRequest)
{
    FIELD(name);
}
REFLECT(PasswordRequest)
{
    FIELD(password);
}
REFLECT_ENUM(AuthError, None, InvalidCredential, EmailAlreadyInUse, CredentialAlreadyInUse, ProviderAlreadyLinked,
             TooManyNewAccounts)
REFLECT(AccountManager)
{}

void AccountManager::Connect()
{
    const Account* user = Accounts::Instance().GetUser();
    // Several scenes may ask before a slow server has answered. A second request would give a new guest a second account.
    if (!user || m_ConnectingWith == user->token)
        return;
    m_ConnectingWith = user->token;
    // The player may have signed out before the answer comes, or signed in to another account.
    const auto take = [this, asked = user->token](const BackendAnswer& answer) {
        if (m_ConnectingWith == asked)
            m_ConnectingWith.reset();
        const Account* now = Accounts::Instance().GetUser();
        if (!now || now->token != asked)
            return OnInitializationComplete.Call(now != nullptr);
        if (answer.status == Blocked)
            Toasts::Raise(DescribeRefusal(answer));  // otherwise he would wait for the server to come back
        if (answer.status != UnknownToken || asked.empty())
            return OnInitializationComplete.Call(TakeAccount(answer));

        // The game was closed before it knew that this had succeeded.
        if (now->isDeletionSent)
            return AccountLinkHandler::Begin(AccountLinkHandler::Choice::Nothing);
        // The account was deleted, or its password was changed on another device. The progress stays on this device, for a new
        // guest account.
        if (!now->GetIsGuest())
        {
            Toasts::Raise(LinkAgain);
            CloudSave::Instance().LeaveAccount();
        }
        Accounts::Instance().Forget();
        Connect();
    };
    user->token.empty() ? Backend::Instance().Post("/accounts/guest", "{}", take)
                        : Backend::Instance().Get("/accounts/me", take);
}

bool AccountManager::TakeAccount(const BackendAnswer& answer)
{
    std::optional<Account> account = answer.Read<Account>();
    if (!account || account->id.empty())
    {
        LoggerUtil::Log("The server gave no account: " + answer.problem);
        return false;
    }
    const Account* user = Accounts::Instance().GetUser();
    // Only a new session has a token in the answer.
    if (user && account->token.empty())
        account->token = user->token;
    // A guest signs in to another account without signing out first.
    if (user && user->GetIsGuest() && !account->GetIsGuest())
        user->id == account->id ? CloudSave::Instance().LinkSetAside(account->id) : CloudSave::Instance().LeaveAccount();
    // The server has been restored from a backup that is older than the login.
    if (user && user->id == account->id && !user->GetIsGuest() && account->GetIsGuest())
        Toasts::Raise(LinkAgain);
    Accounts::Instance().Update(std::move(*account));
    return true;
}

void AccountManager::Fail(const BackendAnswer& answer)
{
    m_Problem = answer.code == static_cast<int>(AuthError::ProviderAlreadyLinked)
                    ? "Your progress is linked with another account already."
                    : DescribeRefusal(answer);
    // Only with a code can the player sign in to that account. Without one, the name is simply taken.
    const auto error   = static_cast<AuthError>(answer.code);
    const bool isTaken = m_Code.empty() && error == AuthError::CredentialAlreadyInUse;
    OnLinkAccountProcessComplete.Call(false, isTaken ? AuthError::None : error);
}

void AccountManager::Send(const std::string& login, const std::string& password, LoginProcessType process, bool isNew)
{
    m_Code.clear();
    Backend::Instance().Post(isNew ? "/accounts/register" : "/accounts/login", LoginRequest{ login, password },
                             [this, process](const BackendAnswer& answer) {
                                 const auto code = answer.Read<LoginCode>();
                                 if (!code)
                                     return Fail(answer);
                                 m_Code = code->code;
                                 Use(process);
                             });
}

void AccountManager::Use(LoginProcessType process)
{
    if (process == LoginProcessType::LinkAccount)
    {
        const auto link = [this] {
            Backend::Instance().Post("/accounts/link", LoginCode{ m_Code },
                                     [this](const BackendAnswer& answer) { OnLinked(answer); });
        };
        if (const Account* user = Accounts::Instance().GetUser(); user && !user->token.empty())
            return link();
        // The server couldn't be reached when the game started, so it doesn't know this guest yet.
        return Backend::Instance().Post("/accounts/guest", "{}", [this, link](const BackendAnswer& answer) {
            TakeAccount(answer) ? link() : Fail(answer);
        });
    }
    SignInAfterAll([](bool isSignedIn) { OnLinkAccountProcessComplete.Call(isSignedIn, AuthError::None); });
}

void AccountManager::OnLinked(const BackendAnswer& answer)
{
    if (!TakeAccount(answer))
        return Fail(answer);
    m_Code.clear();
    OnLinkAccountProcessComplete.Call(true, AuthError::None);
}

void AccountManager::SignInAfterAll(std::function<void(bool isSignedIn)> onDone)
{
    Backend::Instance().Post("/accounts/sign-in", LoginCode{ std::exchange(m_Code, {}) },
                             [this, onDone = std::move(onDone)](const BackendAnswer& answer) {
                                 const bool isSignedIn = TakeAccount(answer);
                                 m_Problem             = isSignedIn ? "" : DescribeRefusal(answer);
                                 const auto finish     = [isSignedIn, onDone] {
                                     LoginStatusChangeEvent.Call(isSignedIn);
                                     onDone(isSignedIn);
                                 };
                                 if (!isSignedIn)
                                     return finish();
                                 AppService::MigrateUserToNewFileSystem(
                                     { .UserId = Accounts::Instance().GetUser()->id },
                                     [finish](const MigrateUserResponse&, int) { finish(); });
                             });
}

void AccountManager::UpdateProfileInfo(const std::string& name)
{
    const Account* user = Accounts::Instance().GetUser();
    Backend::Instance().Post("/accounts/rename", RenameRequest{ name },
                             [this, asked = user ? user->token : ""](const BackendAnswer& answer) {
                                 // The player may have signed out, or signed in to another account.
                                 const Account* now = Accounts::Instance().GetUser();
                                 if (now && now->token == asked && TakeAccount(answer))
                                     LoggerUtil::Log("User profile updated successfully.");
                             });
}

void AccountManager::ForgetDeletedUser()
{
    ChallengeEnergy::Instance().MeetPlayer();  // the days that the player before him has bought aren't his
    CloudSave::Instance().DropSetAside();
    Accounts::Instance().Forget();
    Accounts::Instance().SignOut();
    LoginStatusChangeEvent.Call(false);
}

void AccountManager::DeleteUser(const std::string& password, Handler onDone)
{
    const auto erase = [onDone] {
        onDone({});
        AccountLinkHandler::Begin(AccountLinkHandler::Choice::Nothing);
    };
    // The server doesn't know this guest, so there is only this device.
    const Account* user = Accounts::Instance().GetUser();
    if (!user || user->token.empty())
        return erase();
    // If the answer to a deletion gets lost, the server doesn't know the token any more when it is asked again.
    const auto finish = [erase, onDone](const BackendAnswer& answer) {
        const Account* now = Accounts::Instance().GetUser();
        if (answer.GetIsDone() || (answer.status == UnknownToken && now && now->isDeletionSent))
            return erase();
        if (answer.status != 0)
            SetIsDeletionSent(false);
        else if (now && now->isDeletionSent)
            return onDone("No answer came. If the account is deleted, your progress goes at the next start.");
        onDone(DescribeRefusal(answer));
    };
    const PasswordRequest request{ password };
    Backend::Instance().Post("/accounts/reauthenticate", request, [request, finish](const BackendAnswer& answer) {
        if (!answer.GetIsDone())
            return finish(answer);
        LoggerUtil::Log("User reauthenticated successfully.");
        SetIsDeletionSent(true);
        Backend::Instance().Post("/accounts/delete", request, finish);
    });
}

void AccountManager::SignOut(std::function<void()> onDone)
{
    const auto leave = [onDone = std::move(onDone), hasLeft = std::make_shared<bool>(false)](bool isInCloud) {
        if (std::exchange(*hasLeft, true))
            return;
        CloudSave::Instance().LeaveAccount(isInCloud);
        // A guest can't sign in again, so his session stays valid on the server.
        if (Accounts::Instance().GetHasLogin())
        {
            Backend::Instance().Post("/accounts/sign-out", "{}", {});
            Accounts::Instance().Forget();
        }
        Accounts::Instance().SignOut();
        LoginStatusChangeEvent.Call(false);
        onDone();
    };
    CloudSave::Instance().UploadNow([leave](CloudSave::Outcome outcome) { leave(outcome == CloudSave::Outcome::Done); });
    Scheduler::Get().AfterReal(LongestGoodbyeSeconds, [leave] { leave(false); });
}

void AccountManager::AskToSignOut(Component& screen)
{
    constexpr float SecondsToConnect = 1;

    const Account* user = Accounts::Instance().GetUser();
    if (!user || user->token.empty())
    {
        const auto askAgain = WhileAlive(screen, [&screen] {
            if (screen.GetIsActiveAndEnabled())
                AskToSignOut(screen);
        });
        return AppService::ShowFeatureUnavailablePopup([askAgain] {
            Instance().Connect();
            Scheduler::Get().AfterReal(SecondsToConnect, askAgain);
        });
    }
    Orvel::UI::PopupBuilder::Reset()
        .SetTitle("SIGN OUT")
        .SetDescription(AddLogin("Do you want to sign out?"))
        .SetButton("Yes", &AccountManager::SignOutToLogin)
        .SetSafeButton("No")
        .Show();
}

std::string AccountManager::AddLogin(std::string text)
{
    if (const Account* user = Accounts::Instance().GetUser(); user && !user->GetIsGuest())
        text +=
            fmt::format("{}{}: {}", text.empty() ? "" : "\n", Language::Get().TranslateWords("Ardentia account"), user->login);
    return text;
}

void AccountManager::SignOutToLogin()
{
    if (const Account* user = Accounts::Instance().GetUser())
        AnalyticsEvent::Instance().userSignOut(user->GetIsGuest() ? "Guest" : "Account", user->id);
    AccountLinkHandler::Begin(AccountLinkHandler::Choice::SignOut);
}
